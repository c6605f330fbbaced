import { Directive, type OnInit, inject, signal } from '@angular/core';
import { Toasts } from '../../../core/overlays/toasts';
import type { ServiceType } from '../../../core/records/service-order';
import {
  type ReservationForm,
  reservationFault,
  reservationRequest,
} from '../../../services/after-sales/order-forms';
import { outcomeOf, outcomeText } from '../../../services/after-sales/service-order-client';
import { OrderFormPage } from '../form/order-form-page';

/** All that the three forms differ in. Texts are given by their keys. */
export interface ReservationKind {
  service_type: ServiceType;
  title: string;
  heading: string;
  /** How long the server's answer shows before the form closes. */
  resultTime: number;
  addressKeepsKeyboard?: boolean;
}

/** Books a visit for the signed-in number. Whatever the server answers, the form says it and closes. */
@Directive()
export abstract class ReservationFormPage extends OrderFormPage implements OnInit {
  protected abstract readonly kind: ReservationKind;
  protected readonly leaveQuestion = 'SERVE.NO_YES_APPLICATION';
  protected readonly otherRequire = signal('');
  private readonly toasts = inject(Toasts);

  ngOnInit(): void {
    void this.whileReading(this.region.load());
  }

  protected async confirmRepair(): Promise<void> {
    const { service_type, resultTime } = this.kind;
    const form: ReservationForm = { ...this.customer(), service_type, other_require: this.otherRequire() };
    const reply = await this.send('BESPEAK_SERVICE_DATA', reservationFault(form), reservationRequest(form));
    if (!reply) return;
    const words = this.text(outcomeText(reply, 'COMMON.SUCCESSFUL_APPOINTMENT', 'COMMON.FAILED_VALIDATION'));
    const isChinese = outcomeOf(reply) === 'done' && !this.isSetToEnglish;
    void this.toasts.showBox(isChinese ? '预约成功' : words, resultTime);
    this.timers.after(resultTime, () => void this.closePage());
  }
}
