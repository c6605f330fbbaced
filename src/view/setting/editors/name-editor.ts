import { Directive, inject, type WritableSignal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { UserRecord } from '../../../services/account/user-record';
import { CommonService } from '../../../services/common.service';

/** What the pages of the nickname and of the real name share: one field that is tested, sent and left. */
@Directive()
export abstract class NameEditor extends BaseComponent {
  protected abstract readonly field: 'userName' | 'realName';
  /** The key of the page's title. */
  protected abstract readonly title: string;
  protected abstract readonly maxLength: number;
  protected abstract readonly name: WritableSignal<string>;
  protected abstract readonly faultOf: (name: string) => string | undefined;
  protected readonly saving = new Busy();
  private readonly userRecord = inject(UserRecord);
  private readonly commonService = inject(CommonService);

  protected async upload(): Promise<void> {
    const fault = this.faultOf(this.name());
    if (fault) return this.commonService.showToast(this.text(fault));
    await this.saving.run(async () => {
      if (await this.userRecord.change({ [this.field]: this.name() })) await this.closePage();
    });
  }
}
