/*
 * Offers the two choices as a radio group and marks the one that matches the value passed in. A
 * tap sends the choice to the user record, and the page closes itself once the record reports
 * success. While the sending lasts, the group is marked busy and its rows are dimmed.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { sameId } from '../../../core/ids';
import { UserRecord } from '../../../services/account/user-record';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/** Changes how the user is addressed. A tap on a row sends it. */
@Component({
  selector: 'page-revise-sex',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'REVISE_SEX.TITLE' | translate" />
    <main>
      <div
        class="group card rows"
        role="radiogroup"
        [attr.aria-label]="'REVISE_SEX.TITLE' | translate"
        [attr.aria-busy]="saving.isOn()"
      >
        @for (choice of choices; track choice.sex) {
          @let isCurrent = sameId(choice.sex, sex());
          <button
            type="button"
            class="row"
            role="radio"
            [attr.aria-checked]="isCurrent"
            (click)="upload(choice.sex)"
          >
            <span class="name">{{ choice.label | translate }}</span>
            @if (isCurrent) {
              <app-picture name="icon_ok" />
            }
          </button>
        }
      </div>
    </main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    app-picture {
      color: var(--text-accent);
    }
    [aria-busy='true'] .row {
      opacity: 0.6;
    }
  `,
})
export class ReviseSexPage extends BaseComponent {
  /**
   * A tap does not write to this, so the mark stays on the old choice while the new one is being
   * sent.
   */
  readonly sex = input<string>();
  /**
   * The constant assertion keeps the values as the literals '1' and '2', the only ones that upload
   * accepts.
   */
  protected readonly choices = [
    { sex: '1', label: 'REVISE_SEX.MAN' },
    { sex: '2', label: 'REVISE_SEX.WOMAN' },
  ] as const;
  /**
   * A template reaches only members of its class, so the imported function needs a field here.
   */
  protected readonly sameId = sameId;
  protected readonly saving = new Busy();
  private readonly userRecord = inject(UserRecord);

  protected upload(sex: '1' | '2'): Promise<void> {
    return this.saving.run(async () => {
      // Without success the page stays open, and the user can tap again.
      if (await this.userRecord.change({ sex })) await this.closePage();
    });
  }
}
