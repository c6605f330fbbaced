import { Directive, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ServiceReply } from '../../../core/records/service-order';
import { SoftKeyboard } from '../../../platform/screen/soft-keyboard';
import { type OrderForm, OrderWrites } from '../../../services/after-sales/order-writes';
import { type ServiceParams, outcomeOf } from '../../../services/after-sales/service-order-client';
import { CommonService } from '../../../services/common.service';
import { Session } from '../../../services/session/session';
import { StorageService } from '../../../services/storage.service';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { AskingPage } from './asking-page';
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
export abstract class OrderFormPage extends AskingPage {
  protected readonly backTopic = 'repair';

  protected readonly commonService = inject(CommonService);
  protected readonly pickers = inject(WheelPickers);
  protected readonly user = inject(Session).user;
  /** Only the setting counts here: with "auto" the words of success are Chinese on every phone. */
  protected readonly isSetToEnglish = inject(StorageService).get('translate') === 'en_US';
  private readonly orders = inject(OrderWrites);
  private readonly keyboard = inject(SoftKeyboard);

  protected readonly name = signal('');
  protected readonly telephone = signal(this.user?.phoneNo ?? '');
  protected readonly region = new RegionPicker();
  protected readonly address = signal('');
  /** False from the moment an order goes out. Only one that is lost may be sent again. */
  protected readonly comfirmButton = signal(true);
  private isMade = false;

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    this.pickers.cancelAll();
  }

  /** Nothing is given up while the indicator covers the form, and an order that is made need not be. */
  protected override async back(): Promise<void> {
    if (this.element.inert) return;
    await (this.isMade ? this.closePage() : super.back());
  }

  protected async chooseRegion(): Promise<void> {
    const wasLost = this.region.isEmpty;
    if (wasLost) await this.whileReading(this.region.loadAgain());
    if (!wasLost || (this.isOnTop && !this.leaving)) await this.region.open();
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
    form: OrderForm,
    fault: string | undefined,
    params: ServiceParams,
  ): Promise<ServiceReply | undefined> {
    if (!this.comfirmButton()) return undefined;
    void this.keyboard.close();
    if (fault) return void this.commonService.showToast(this.text(fault));
    this.comfirmButton.set(false);
    const region = this.region.chosen()?.names ?? [];
    const isGivenUp = () => this.leaving === 'given up';
    const reply = await this.whileLoading(this.orders.make(form, params, region, isGivenUp));
    this.comfirmButton.set(!reply);
    this.isMade = !!reply && outcomeOf(reply) === 'done';
    return reply;
  }
}
