import { Directive, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { ServiceReply } from '../../../core/records/service-order';
import { StaticVariable } from '../../../core/static-variable';
import { SoftKeyboard } from '../../../platform/soft-keyboard';
import { ServiceOrderClient, type ServiceParams } from '../../../services/after-sales/service-order-client';
import { CommonService } from '../../../services/common.service';
import type { ServiceUrlKey } from '../../../services/requests/servicer-uls';
import { Session } from '../../../services/session/session';
import { StorageService } from '../../../services/storage.service';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { ChoiceRowComponent } from './choice-row.component';
import { RegionPicker } from './region-picker';

export const FORM_PARTS = [
  ChoiceRowComponent,
  FormFieldComponent,
  PageHeaderComponent,
  ScrollEndsTypingDirective,
  TranslatePipe,
];

/** What the forms that make an order share: the customer, one request at a time, and the question before leaving. */
@Directive()
export abstract class OrderFormPage extends BaseComponent {
  /** The key of the question whether to give the form up. */
  protected abstract readonly leaveQuestion: string;

  protected readonly commonService = inject(CommonService);
  protected readonly pickers = inject(WheelPickers);
  protected readonly user = inject(Session).user;
  /** Only the setting counts here: with "auto" the words of success are Chinese on every phone. */
  protected readonly isSetToEnglish = inject(StorageService).get('translate') === 'en_US';
  private readonly client = inject(ServiceOrderClient);
  private readonly keyboard = inject(SoftKeyboard);

  protected readonly name = signal('');
  protected readonly telephone = signal(this.user?.phoneNo ?? '');
  protected readonly region = new RegionPicker();
  protected readonly address = signal('');
  /** False from the moment an order goes out. Only one that is lost may be sent again. */
  protected readonly comfirmButton = signal(true);

  private stopHearingBackKey?: () => void;
  private isAsking = false;

  ionViewWillEnter(): void {
    this.stopHearingBackKey = this.subscribe('repair', () => void this.back());
  }

  ionViewWillLeave(): void {
    this.stopHearingBackKey?.();
    this.pickers.cancelAll();
  }

  protected async back(): Promise<void> {
    if (this.isAsking || StaticVariable.POP_TO_LOGIN) return;
    this.isAsking = true;
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.OK') };
    const givesUp = await this.showConfirm(this.text(this.leaveQuestion), buttons);
    this.isAsking = false;
    if (givesUp && !StaticVariable.POP_TO_LOGIN) await this.closePage();
  }

  protected customer() {
    return {
      customer_name: this.name(),
      telephone: this.telephone(),
      region: this.region.chosen()?.ids,
      address: this.address(),
    };
  }

  /** Sends the order unless the form has a fault. Without a reply nothing comes back, and the user has been told. */
  protected async send(
    key: ServiceUrlKey,
    fault: string | undefined,
    params: ServiceParams,
  ): Promise<ServiceReply | undefined> {
    if (!this.comfirmButton()) return undefined;
    void this.keyboard.close();
    if (fault) return void this.commonService.showToast(this.text(fault));
    this.comfirmButton.set(false);
    const reply = await this.whileLoading(this.client.submit(key, params));
    this.comfirmButton.set(!reply);
    return reply;
  }
}
