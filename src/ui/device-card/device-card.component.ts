/*
 * Shows one device as a card and passes taps on its controls to the `CardActions` that the
 * surrounding page provides. Everything drawn is derived from the inputs through computed values,
 * so a new card object refreshes the look. The card changes no state itself: a tap goes out as a
 * command, and `switching` tells it whose command is under way.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SmartScene } from '../../core/records/home';
import { type DeviceCard, cardKey, cardName } from '../../services/home/device-card';
import { DevicePictureComponent } from '../picture/device-picture.component';
import '../picture/mode-pictures';
import { PictureComponent } from '../../core/picture/picture.component';
import '../picture/scene-pictures';
import { CardActions } from './card-actions';
import { LINKAGE_PICTURES, lookInRoom, lookOf } from './card-look';

/**
 * A device of the home. The whole card is the way to its page; what can be switched here never opens it. A control
 * between its tags stands at its right.
 */
@Component({
  selector: 'app-device-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, PictureComponent, TranslatePipe],
  templateUrl: './device-card.component.html',
  styleUrl: './device-card.component.scss',
  host: {
    role: 'article',
    class: 'card',
    '[class.offline]': 'isOffline()',
    '[class.in-room]': 'inRoom()',
    '[attr.aria-label]': 'name()',
  },
})
export class DeviceCardComponent {
  readonly card = input.required<DeviceCard>();
  readonly isFirstSlide = input(true);
  readonly inRoom = input(false);
  readonly hasSwitch = input(true);

  /**
   * Required: without a provider for it further up, creating the card fails.
   */
  protected readonly actions = inject(CardActions);

  protected readonly name = computed(() => cardName(this.card()) ?? '');
  /**
   * In a room `isFirstSlide` has no effect, as `lookInRoom` builds on the look of the first slide.
   */
  protected readonly look = computed(() =>
    this.inRoom() ? lookInRoom(this.card()) : lookOf(this.card(), this.isFirstSlide()),
  );
  /** Nobody knows it of a pillow. */
  protected readonly isOffline = computed(() => {
    const card = this.card();
    return card.deviceType2 !== 'sbr' && !!card.offline;
  });
  protected readonly scenes = computed(() => {
    const card = this.card();
    return card.deviceType2 === 'box' ? card.smartList : [];
  });
  protected readonly isWorking = computed(() => this.actions.switching() === cardKey(this.card()));
  /**
   * True on the cards that wait while another one's command runs; the working card itself is
   * excluded.
   */
  protected readonly isResting = computed(() => !this.isWorking() && !!this.actions.switching());
  protected readonly linkagePictures = LINKAGE_PICTURES;

  protected tapSwitch(): void {
    const card = this.card();
    // The check also narrows the type to the two kinds of card that `preControlAir` accepts.
    if (card.deviceType2 === 'iu' || card.deviceType2 === 'plc') this.actions.preControlAir(card);
  }

  protected tapScene(scene: SmartScene): void {
    const card = this.card();
    // The page may leave this action out, and then the tap does nothing.
    if (card.deviceType2 === 'box') this.actions.updateBoxSmart?.(scene, card);
  }
}
