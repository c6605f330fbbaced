/*
 * Sets up the shared reservation form for service type `3`, which goes into the request. The logic
 * is inherited; the result shows for 1500 ms, and then the form closes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FORM_PARTS } from '../form/order-form-page';
import { ReservationFormPage, type ReservationKind } from './reservation-form-page';

@Component({
  selector: 'page-cleaning-application',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FORM_PARTS],
  templateUrl: './reservation-form.html',
  styleUrl: '../form/form.scss',
})
export class CleaningApplicationPage extends ReservationFormPage {
  protected readonly kind: ReservationKind = {
    service_type: '3',
    title: 'SERVE.DEPTH_CULTURE_APPOINTMENT',
    heading: 'SERVE.APPOINTMENT_CULTURE',
    resultTime: 1500,
  };
}
