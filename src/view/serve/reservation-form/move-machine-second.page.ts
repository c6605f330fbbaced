/*
 * Sets up the shared reservation form for service type `1`. Its result stays for 3000 ms before
 * the form closes, and it alone of the three forms sets `addressKeepsKeyboard`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FORM_PARTS } from '../form/order-form-page';
import { ReservationFormPage, type ReservationKind } from './reservation-form-page';

@Component({
  selector: 'page-move-machine-second',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FORM_PARTS],
  templateUrl: './reservation-form.html',
  styleUrl: '../form/form.scss',
})
export class MoveMachineSecondPage extends ReservationFormPage {
  protected readonly kind: ReservationKind = {
    service_type: '1',
    title: 'SERVE.MOVE_MACHINE',
    heading: 'SERVE.MOVE_MACHINE',
    resultTime: 3000,
    addressKeepsKeyboard: true,
  };
}
