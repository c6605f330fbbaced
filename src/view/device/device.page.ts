import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { SmartScene } from '../../core/records/home';
import type { HomeListItem } from '../../core/records/session';
import { sameId } from '../../core/ids';
import { settings } from '../../core/settings';
import { TABS, Tabs } from '../../core/tabs';
import type { BoxCard, DeviceCard, IuCard, PlcCard } from '../../services/dashboard/device-card';
import { BY_KIND, BY_ROOM, HomeStore, type View } from '../../services/dashboard/home-store';

import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PictureComponent } from '../../ui/picture/picture.component';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { CardSlidesComponent } from './card-slides/card-slides.component';
import { floorButton } from './floor-button';
import { SceneStripComponent } from './scene-strip/scene-strip.component';
import { WeatherComponent } from './weather/weather.component';

/** The entries of the add menu, by the number that `state` takes while a finger is on them. */
export const ADD_ENTRIES = { device: 1, member: 2, scene: 3, family: 4 } as const;
type AddEntry = (typeof ADD_ENTRIES)[keyof typeof ADD_ENTRIES];

/** The home at a glance: its weather, scenes and devices, and the way to everything else. */
@Component({
  selector: 'page-device',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardSlidesComponent,
    IonSpinner,
    NgTemplateOutlet,
    NothingComponent,
    PictureComponent,
    SceneStripComponent,
    SegmentsComponent,
    TranslatePipe,
    WeatherComponent,
  ],
  providers: [HomeStore],
  templateUrl: './device.page.html',
  styleUrl: './device.page.scss',
  host: { class: 'cooling', '(document:click)': 'closeMenus()' },
})
export class DevicePage extends BaseComponent {
  protected readonly store = inject(HomeStore);
  private readonly tabs = inject(Tabs);

  protected readonly showAddList = signal(false);
  protected readonly showFlyList = signal(false);
  /** The entry of the add menu under the finger, or 0. */
  protected readonly state = signal<AddEntry | 0>(0);

  protected readonly entries = ADD_ENTRIES;
  /** In the order of their titles. */
  protected readonly views: readonly View[] = [BY_ROOM, BY_KIND];
  /** Stays the same while only the cards change, so that the strip rests. */
  protected readonly tabNames = computed(
    () => this.store.slides().map(({ name }) => name || this.text('FAMILY_DETAIL.ALL')),
    { equal: (one, other) => one.join('\n') === other.join('\n') },
  );

  /** Cities of their own are named by their district only. */
  protected readonly place = computed(() => {
    if (this.store.flag() === 0) return `${settings.defaultPlace.city} ${settings.defaultPlace.district}`;
    const { city, area, isMunicipality } = this.store.place();
    return [isMunicipality ? '' : city, area].filter(Boolean).join(' ');
  });

  protected readonly floor = computed(() =>
    floorButton({
      flag: this.store.flag(),
      view: this.store.checkTitle(),
      haveRoom: this.store.haveRoom(),
      slide: this.store.slideIndex(),
    }),
  );
  /** There is nothing here yet but the button that changes it. */
  protected readonly isBare = computed(() => this.store.flag() === 3 && !this.store.haveRoom());

  // What lies over the page. The openers keep their tap to themselves; any other tap closes both.

  protected AddList(tap: Event): void {
    tap.stopPropagation();
    this.showAddList.update((isOpen) => !isOpen);
    this.showFlyList.set(false);
  }

  protected showFamilyList(tap: Event): void {
    tap.stopPropagation();
    this.showFlyList.update((isOpen) => !isOpen);
    this.showAddList.set(false);
  }

  protected closeMenus(): void {
    this.showAddList.set(false);
    this.showFlyList.set(false);
  }

  /** A finger touches an entry of the add menu, or leaves it without a tap (0). */
  protected touchEntry(_entry: AddEntry | 0): void {}

  // Homes

  protected change(_home: HomeListItem): void {}
  protected isCurrentHome(home: HomeListItem): boolean {
    return sameId(home.homeId, this.store.homeDetail()?.homeId);
  }

  protected openHome(): void {}
  protected toFamilyAdd(): void {}
  protected toScan(): void {}
  protected toMemberAdd(): void {}

  // Devices and rooms

  protected toDeviceControl(_card: DeviceCard): void {}
  /** Switches an indoor unit or a socket from its card. */
  protected preControlAir(_card: IuCard | PlcCard): void {}
  protected toBindList(): void {}
  /** Searches the indoor units of the first gateway again. */
  protected toCurrentNbStep3(): void {}
  protected toRoomManage(): void {}
  protected toRoomAdd(): void {}
  protected toVirtual(): void {}

  // Scenes

  /** Runs a scene of the strip, or switches its timer. */
  protected showRunConfirm(_scene: SmartScene): void {}
  /** Switches a linkage scene of an air monitor. */
  protected updateBoxSmart(_scene: SmartScene, _monitor: BoxCard): void {}
  protected addScene(): void {}

  protected toSceneList(): void {
    this.tabs.select(TABS.scenes);
  }

  // Moving between the devices

  protected chooseTitle(view: View): void {
    this.store.checkTitle.set(view);
  }

  /** A tab was tapped. */
  protected clickToSlide(index: number): void {
    this.store.showSlide(index);
  }

  /** A finger is on the cards: nothing may move under it. */
  protected clearTimerTouch(): void {}

  /** The finger left the cards on this slide. A cancelled touch counts, too. */
  protected touchEnd(index: number): void {
    this.store.showSlide(index);
  }
}
