import arrowDown from '@mdi/svg/svg/arrow-down.svg' with { loader: 'text' };
import arrowUp from '@mdi/svg/svg/arrow-up.svg' with { loader: 'text' };
import starOutline from '@mdi/svg/svg/star-outline.svg' with { loader: 'text' };
import star from '@mdi/svg/svg/star.svg' with { loader: 'text' };
import trashCanOutline from '@mdi/svg/svg/trash-can-outline.svg' with { loader: 'text' };
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SceneType } from '../../../core/codes/scene-types';
import { sameId } from '../../../core/ids';
import {
  RunType,
  type SceneEntry,
  hasStar,
  hasSwitch,
  isFavourite,
  isUsersOwn,
  showRunType,
  timeLabels,
} from '../../../services/scenes/list/scene-entries';
import { isOn } from '../../../services/scenes/scene-codes';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { TYPE_PICTURES } from '../../../ui/picture/scene-pictures';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';

addPictures({
  icon_move_up: arrowUp,
  icon_move_down: arrowDown,
  icon_star: starOutline,
  icon_star_selected: star,
  trash: trashCanOutline,
});

/** One scene of the list. It shows what it is given and reports taps. */
@Component({
  selector: 'app-list-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, ToggleComponent, TranslatePipe],
  templateUrl: './list-card.component.html',
  styleUrl: './list-card.component.scss',
  host: { class: 'card', role: 'listitem', '[class.editing]': 'isEdit()' },
})
export class ListCardComponent {
  readonly scene = input.required<SceneEntry>();
  readonly isEdit = input(false);
  readonly isFirst = input(false);
  readonly isLast = input(false);
  /** The id of the scene that the app works on. The buttons of all others rest. */
  readonly working = input<SceneEntry['smartId']>();
  readonly open = output<void>();
  readonly run = output<void>();
  readonly switch = output<void>();
  readonly move = output<-1 | 1>();
  readonly star = output<void>();
  readonly remove = output<void>();

  protected readonly isWorking = computed(() => sameId(this.working(), this.scene().smartId));
  protected readonly isResting = computed(() => !this.isWorking() && !!this.working());
  protected readonly look = computed(() => {
    const scene = this.scene();
    const runType = showRunType(scene);
    return {
      picture: TYPE_PICTURES[scene.type],
      timing: scene.type === SceneType.TIMED ? timeLabels(scene.timeRule) : undefined,
      hasButton: runType === RunType.BUTTON || runType === RunType.GREY_BUTTON,
      isUnfinished: runType === RunType.GREY_BUTTON || runType === RunType.UNFINISHED,
      hasSwitch: hasSwitch(scene),
      isOpen: isOn(scene.openFlg),
      hasStar: hasStar(scene),
      isFavourite: isFavourite(scene),
      canBeDeleted: isUsersOwn(scene),
    };
  });
}
