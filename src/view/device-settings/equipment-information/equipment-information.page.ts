import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Equipment } from '../../../services/device-settings/equipment';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { equipmentCards } from './equipment-cards';

/** The numbers and versions of the devices in all homes, and the way to new firmware. */
@Component({
  selector: 'page-equipment-information',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DevicePictureComponent,
    NotLoadedComponent,
    NothingComponent,
    PageHeaderComponent,
    SegmentsComponent,
    TranslatePipe,
  ],
  providers: [Equipment],
  templateUrl: './equipment-information.page.html',
  styleUrl: './equipment-information.page.scss',
})
export class EquipmentInformationPage extends BaseComponent {
  protected readonly equipment = inject(Equipment);
  private readonly homes = computed(() => this.equipment.homes() ?? []);

  /** Also when no list came, as in the demonstration. */
  protected readonly hasAsked = signal(false);
  /** 0 for all homes. */
  protected readonly tab = signal(0);
  /** Stays the same while only the cards change, so that the strip rests. */
  protected readonly tabs = computed(
    () => [
      this.text('CONTROLLER_INFO.ALL'),
      ...this.homes().map(({ homeName }) => homeName),
      ...(this.equipment.hasMore() ? ['...'] : []),
    ],
    { equal: (one, other) => one.join('\n') === other.join('\n') },
  );
  protected readonly cards = computed(() =>
    equipmentCards(this.tab() ? [this.homes()[this.tab() - 1]] : this.homes()),
  );

  constructor() {
    super();
    void this.load().then(() => this.hasAsked.set(true));
  }

  protected readonly load = () => this.equipment.getAllIuModuleList();

  /** "..." only says that there are more homes. */
  protected changeHome(position: number, strip: SegmentsComponent, list: HTMLElement): void {
    if (position === this.tab()) return;
    if (position > this.homes().length) return strip.selected.set(this.tab());
    this.tab.set(position);
    list.scrollTop = 0;
  }
}
