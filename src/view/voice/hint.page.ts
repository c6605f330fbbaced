/*
 * Shows a numbered list of spoken examples and limits in a dialog that closes by its cross. Each
 * number yields both the figure in front of a line and the key of its translated text. The text is
 * then cut into pieces, between which the template allows a line break.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { DialogCrossComponent } from '../../core/overlays/dialog/dialog-cross.component';

/** What can be said, and what voice control cannot do. Opened as a dialog. */
@Component({
  selector: 'page-hint',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent, TranslatePipe],
  template: `
    <div id="hint" class="dialog-box">
      <div id="hint-title">
        <app-dialog-cross (closed)="dismiss()" />
      </div>
      <h2 id="hint-sub-title">{{ 'VOICE.HELP_TIL' | translate }}</h2>
      <ol id="hint-content" tabindex="0" aria-labelledby="hint-sub-title">
        @for (line of lines; track line) {
          <li>
            <span class="number">{{ line }}、</span>
            <span>
              @for (piece of piecesOf('VOICE.HELP_' + line | translate); track $index) {
                <ng-container>{{ piece }}</ng-container><wbr />
              }
            </span>
          </li>
        }
      </ol>
    </div>
  `,
  styleUrls: ['../../core/overlays/dialog/dialog-box.scss'],
  styles: `
    .dialog-box {
      padding: 20px 0 0;
    }
    ol {
      display: grid;
      gap: var(--space-parts);
      overflow: auto;
      margin: var(--space-edge) 0 0;
      padding: 0 20px var(--space-groups);
      outline-offset: -2px;
      mask-image: linear-gradient(black calc(100% - var(--space-groups)), transparent);
      text-align: start;
    }
    li {
      display: grid;
      grid-template-columns: 26px minmax(0, 1fr);
      overflow-wrap: anywhere;
      text-wrap: pretty;
    }
    /* The last two are no examples but limits. */
    .number,
    li:nth-last-child(-n + 2) {
      color: var(--text-quiet);
    }
    .number {
      white-space: nowrap;
    }
  `,
})
export class HintPage extends BaseComponent {
  protected readonly lines = [1, 2, 3, 4, 5, 6, 7];

  /** A row of choices may break after each slash, which a browser does not do by itself. */
  protected piecesOf(text: string): string[] {
    // The lookbehind matches the empty place after a slash, so no character is lost: 'on/off/auto'
    // becomes 'on/', 'off/' and 'auto'. A text without a slash stays one piece.
    return text.split(/(?<=\/)/);
  }

  protected dismiss(): void {
    void this.closePage();
  }
}
