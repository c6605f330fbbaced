/*
 * Turns one card into what its template shows and passes taps on to the injected `CardActions`.
 * Name, look, offline mark and scenes are all derived from the `card` input, so a new card
 * refreshes them together. The component switches nothing itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SmartScene } from '../../../core/records/home';
import { type DeviceCard, cardName } from '../../../services/home/device-card';
import { PictureComponent } from '../../../ui/picture/picture.component';
import '../pictures';
import { CardActions } from './card-actions';
import { LINKAGE_PICTURES, lookOf } from './card-look';

/** A device of the home. The whole card is the way to its page; what can be switched here never opens it. */
@Component({
  selector: 'app-device-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  templateUrl: './device-card.component.html',
  styleUrl: './device-card.component.scss',
  host: { role: 'article', class: 'card', '[class.offline]': 'isOffline()', '[attr.aria-label]': 'name()' },
})
export class DeviceCardComponent {
  readonly card = input.required<DeviceCard>();
  readonly isFirstSlide = input(true);

  protected readonly actions = inject(CardActions);

  protected readonly name = computed(() => cardName(this.card()));
  /**
   * Depends on the slide as well as the card, so the same device can look different on the first
   * slide.
   */
  protected readonly look = computed(() => lookOf(this.card(), this.isFirstSlide()));
  /** Nobody knows it of a pillow. */
  protected readonly isOffline = computed(() => {
    const card = this.card();
    return card.deviceType2 !== 'sbr' && !!card.offline;
  });
  /**
   * Only a 'box' card has linkage scenes; the others yield an empty list, so the template can loop
   * without asking for the kind.
   */
  protected readonly scenes = computed(() => {
    const card = this.card();
    return card.deviceType2 === 'box' ? card.smartList : [];
  });
  protected readonly linkagePictures = LINKAGE_PICTURES;

  protected tapSwitch(): void {
    const card = this.card();
    // The check also narrows the type to what `preControlAir` accepts; a tap on another kind does
    // nothing.
    if (card.deviceType2 === 'iu' || card.deviceType2 === 'plc') this.actions.preControlAir(card);
  }

  protected tapScene(scene: SmartScene): void {
    const card = this.card();
    if (card.deviceType2 === 'box') this.actions.updateBoxSmart(scene, card);
  }
}
