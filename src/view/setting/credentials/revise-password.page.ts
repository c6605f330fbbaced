import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { Credentials, mayBePassword } from '../../../services/account/credentials';
import { isPassword } from '../../../services/session/rules';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** Replaces the password. The user then has to sign in again. */
@Component({
  selector: 'page-revise-password',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './revise-password.page.html',
  styleUrl: '../form.scss',
})
export class RevisePasswordPage extends BaseComponent {
  private readonly credentials = inject(Credentials);

  protected readonly oldPwd = signal('');
  protected readonly newPwd = signal('');
  protected readonly againPwd = signal('');
  protected readonly wrongOld = signal('');
  protected readonly wrongNew = signal('');
  protected readonly wrongAgain = signal('');
  protected readonly saving = new Busy();

  protected async register(): Promise<void> {
    if (!mayBePassword(this.oldPwd())) return this.wrongOld.set(this.text('REGISTER.INPUT_PWD'));
    if (!isPassword(this.newPwd())) {
      this.wrongOld.set('');
      return this.wrongNew.set(this.text('LOGIN.PWD_MIN'));
    }
    if (this.againPwd() !== this.newPwd()) {
      this.wrongOld.set('');
      this.wrongNew.set('');
      return this.wrongAgain.set(this.text('REGISTER.PWD_COMPARE'));
    }
    await this.saving.run(async () => {
      const code = await this.whileLoading(this.credentials.changePassword(this.oldPwd(), this.newPwd()));
      if (code === '202') this.wrongOld.set(this.credentials.refusalOfPassword());
    });
  }
}
