/*
 * Gives the shared name editor what is particular to the real name: its record field, its title, a
 * limit of 16 and its own check for faults. The present name comes in as an input and is copied
 * into a signal that can be edited.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { faultOfRealName } from '../../../services/account/profile';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { NameEditor } from './name-editor';

/** Changes the name that after-sales service calls the user by. */
@Component({
  selector: 'page-revise-realname',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './name-editor.html',
  styleUrl: '../form.scss',
})
export class ReviseRealnamePage extends NameEditor {
  readonly realName = input<string>();
  protected readonly field = 'realName';
  protected readonly title = 'REVISE_NAME.TITLE2';
  protected readonly maxLength = 16;
  /**
   * An unset real name starts as an empty text, so the signal holds a string in either case. A new
   * input value replaces an edited one.
   */
  protected readonly name = linkedSignal(() => this.realName() ?? '');
  protected readonly faultOf = faultOfRealName;
}
