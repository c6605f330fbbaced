/*
 * Gives the shared name editor what is particular to the nickname: the record field, the title,
 * the length limit and the check for faults. The opener passes the present nickname in, and the
 * editor works on a writable copy of it.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { faultOfNickname } from '../../../services/account/profile';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { NameEditor } from './name-editor';

/** Changes the nickname, which the members of a home see. */
@Component({
  selector: 'page-revise-name',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './name-editor.html',
  styleUrl: '../form.scss',
})
export class ReviseNamePage extends NameEditor {
  readonly userName = input<string>();
  protected readonly field = 'userName';
  protected readonly title = 'REVISE_NAME.TITLE';
  protected readonly maxLength = 20;
  /**
   * Can be written without touching the input, and starts afresh when the input changes. A missing
   * nickname becomes an empty text.
   */
  protected readonly name = linkedSignal(() => this.userName() ?? '');
  protected readonly faultOf = faultOfNickname;
}
