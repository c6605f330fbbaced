/*
 * Shows a button for each favourite scene and a last one for more. The component runs nothing
 * itself: it emits the tapped scene, and the parent reports progress back through working. That id
 * marks one button as busy and the others as disabled for assistive technology, though their
 * clicks still emit.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { sameId } from '../../../core/ids';
import { SCENE_PICTURES } from '../../../services/control/control.service';
import type { StripScene } from '../../../services/dashboard/scene-strip';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../pictures';

/**
 * The entries after the spread win over equal keys in SCENE_PICTURES. A type with no entry gives
 * undefined, and its button then shows the name alone.
 */
const PICTURES: Partial<Record<string, string>> = {
  ...SCENE_PICTURES,
  '6': 'icon_scene_timed',
  '7': 'icon_scene_auto',
  C: 'icon_scene_sunlight',
};

/** The favourite scenes, one tap each, and the way to all others. */
@Component({
  selector: 'app-scene-strip',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    @for (scene of scenes(); track scene.smartId) {
      @let isWorking = isSame(scene.smartId, working());
      <button
        type="button"
        [attr.aria-busy]="isWorking || null"
        [attr.aria-disabled]="(working() && !isWorking) || null"
        (click)="run.emit(scene)"
      >
        @if (pictures[scene.type]; as picture) {
          <app-picture [name]="picture" />
        }
        <span>{{ scene.smartName }}</span>
      </button>
    }
    <button type="button" class="more" (click)="more.emit()">
      <app-picture name="icon_scene_more" />
      <span>{{ 'DEVICE.MORE' | translate }}</span>
    </button>
  `,
  styleUrl: './scene-strip.component.scss',
})
export class SceneStripComponent {
  readonly scenes = input.required<readonly StripScene[]>();
  /** The id of the scene that the app works on. All others rest. */
  readonly working = input<StripScene['smartId']>();
  readonly run = output<StripScene>();
  readonly more = output<void>();

  /**
   * Templates reach only members of the class, so the module's table and the comparison function
   * are exposed as fields.
   */
  protected readonly pictures = PICTURES;
  protected readonly isSame = sameId;
}
