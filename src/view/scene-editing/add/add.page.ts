/*
 * Shows a button for each kind of scene and opens the editor for the one tapped. The list, the
 * template and `addsecen` share the kind numbers: a number chosen here travels on as `secen_mode`.
 * The automatic kind is drawn as still to come and answers with a message instead of opening the
 * editor.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { SmartScene } from '../../../core/records/home';
import { CommonService } from '../../../services/common.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import '../pictures';

/**
 * Named because the list, the look of the tile and the answer to a tap must agree on the same
 * kind.
 */
const AUTOMATIC = 3;

/**
 * Kept `as const` so that each `kind` is a literal number; as a plain number it would not fit the
 * parameter of `addsecen`.
 */
const KINDS = [
  { kind: 1, title: 'SERVE.MANUAL', line: 'SERVE.ADD_MANUAL_2', picture: 'icon_shoudong' },
  { kind: 2, title: 'TIMER.TIMER_TITLE', line: 'SERVE.ADD_TIME_INTELLIGENCE_2', picture: 'icon_dingshi' },
  {
    kind: AUTOMATIC,
    title: 'CONTROL.AUTOMATIC',
    line: 'SERVE.ADD_AUTO_INTELLIGENCE',
    picture: 'icon_zidong',
  },
] as const;

/** Which kind of scene the new one is to be. */
@Component({
  selector: 'page-add',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.NEW_INTELLIGENT' | translate" [backText]="'CANCEL' | translate" />
    <main>
      @for (tile of kinds; track tile.kind) {
        @let isToCome = tile.kind === automatic;
        <button type="button" class="card" [class.to-come]="isToCome" (click)="addsecen(tile.kind)">
          <span>
            <strong>{{ tile.title | translate }}</strong>
            {{ tile.line | translate }}
          </span>
          <app-device-picture [name]="tile.picture" [offline]="isToCome" />
        </button>
      }
    </main>
    <div class="footer">
      <button type="button" class="text-button" (click)="gotoDemonstrationIntelligencePage()">
        {{ 'SCENE.HOW_ADD_SCENE' | translate }}
      </button>
    </div>
  `,
  styleUrl: './add.page.scss',
})
export class AddPage extends BaseComponent {
  /** Only handed on: a new scene may not repeat the name of one of these. */
  readonly smartList = input<SmartScene[]>();

  private readonly commonService = inject(CommonService);
  /**
   * A template reaches just the members of its class, so the two constants are repeated as fields.
   */
  protected readonly kinds = KINDS;
  protected readonly automatic = AUTOMATIC;

  protected addsecen(kind: 1 | 2 | 3): void {
    // The tile looks inactive but its button is not disabled, so the tap arrives here and gets an
    // answer.
    if (kind === AUTOMATIC) return this.commonService.showToast(this.text('SCENE.FUNCTION_NO_OPEN'));
    const smartList = this.smartList();
    // Without a list the parameter is left out altogether instead of being passed as undefined. An
    // empty list is passed on, since an empty array counts as true.
    void this.pages.push('AddSecenPage', { secen_mode: kind, ...(smartList && { smartList }) });
  }

  protected gotoDemonstrationIntelligencePage(): void {
    void this.pages.push('DemonstrationIntelligencePage', { tip: 'intelligent' });
  }
}
