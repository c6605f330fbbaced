/*
 * Shows a dialog of ready names and hands the choice back through the overlay. Either way it
 * closes with a `QuickName`, whose type tells a choice from a dismissal.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Overlay } from '../../../core/overlays/overlays';
import { QuickNamesComponent } from './quick-names.component';

export interface QuickName {
  /** "1": a name was chosen. */
  type: '0' | '1';
  name: string;
}

/** Offers names for one of several indoor units. A tap anywhere but on a name closes it. */
@Component({
  selector: 'page-modal-quick-naming',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [QuickNamesComponent, TranslatePipe],
  host: { '(click)': 'closeModal()' },
  template: `
    @let title = 'BINDING.SELECT_QUICK_NAMING' | translate;
    <div class="dialog-box" role="dialog" aria-modal="true" [attr.aria-label]="title">
      <h2>{{ title }}</h2>
      <p>{{ iuNo() }}</p>
      <app-quick-names (chosen)="quickNaming($event)" />
    </div>
  `,
  styleUrl: '../../../core/overlays/dialog/dialog-box.scss',
  styles: `
    app-quick-names {
      overflow: auto;
      margin-top: var(--space-edge);
    }
  `,
})
export class ModalQuickNamingPage {
  readonly iuNo = input('');
  private readonly overlay = inject<Overlay<QuickName>>(Overlay);

  /**
   * The name buttons stop their click from rising to the host; otherwise `closeModal` would run
   * for the same tap as well.
   */
  protected quickNaming(name: string): void {
    void this.overlay.close({ type: '1', name });
  }

  /**
   * The caller renames a unit only on type '1', so this answer leaves the name as it was.
   */
  protected closeModal(): void {
    void this.overlay.close({ type: '0', name: '' });
  }
}
