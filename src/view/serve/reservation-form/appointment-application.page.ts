/*
 * Supplies the fixed settings for booking service type `2`: its headings as translation keys, and
 * 1500 ms for the result to show before the form closes. The form logic is inherited from
 * `ReservationFormPage`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FORM_PARTS } from '../form/order-form-page';
import { ReservationFormPage, type ReservationKind } from './reservation-form-page';

@Component({
  selector: 'page-appointment-application',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FORM_PARTS],
  templateUrl: './reservation-form.html',
  styleUrl: '../form/form.scss',
})
export class AppointmentApplicationPage extends ReservationFormPage {
  protected readonly kind: ReservationKind = {
    service_type: '2',
    title: 'SERVE.STANDARD_CULTURE_APPOINTMENT',
    heading: 'SERVE.APPOINTMENT_CULTURE',
    resultTime: 1500,
  };
}
