import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { sameId } from '../../core/ids';
import type { SmartScene } from '../../core/records/home';
import type { HomeListItem } from '../../core/records/session';
import { settings } from '../../core/settings';
import { StaticVariable } from '../../core/static-variable';
import { AddEntries } from '../../services/dashboard/add-entries';
import { Dashboard } from '../../services/dashboard/dashboard';
import { DevicePages } from '../../services/dashboard/device-pages';
import { BY_KIND, BY_ROOM, HomeFlag, HomeStore, type View } from '../../services/dashboard/home-store';
import { dashboardServices } from '../../services/dashboard/providers';
import { PushRegistration } from '../../services/dashboard/push-registration';
import { QuickControl } from '../../services/dashboard/quick-control';
import { SceneActions } from '../../services/dashboard/scene-actions';
import type { StripScene } from '../../services/dashboard/scene-strip';
import type { BoxCard, DeviceCard, IuCard, PlcCard } from '../../services/home/device-card';
import { HomeCreation } from '../../services/home/home-creation';
import { RoomService } from '../../services/rooms/room.service';
import { CardActions } from '../../ui/device-card/card-actions';
import { MenuComponent } from '../../ui/menu/menu.component';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { CardSlidesComponent } from './card-slides/card-slides.component';
import { floorButton } from './floor-button';
import './pictures';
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
    MenuComponent,
    NgTemplateOutlet,
    NothingComponent,
    PictureComponent,
    SceneStripComponent,
    SegmentsComponent,
    TranslatePipe,
    WeatherComponent,
  ],
  providers: [dashboardServices, { provide: CardActions, useExisting: forwardRef(() => DevicePage) }],
  templateUrl: './device.page.html',
  styleUrl: './device.page.scss',
  host: { class: 'cooling' },
})
export class DevicePage extends BaseComponent implements CardActions {
  protected readonly store = inject(HomeStore);
  protected readonly HomeFlag = HomeFlag;
  private readonly dashboard = inject(Dashboard);
  private readonly devicePages = inject(DevicePages);
  private readonly quickControl = inject(QuickControl);
  readonly switching = this.quickControl.switching;
  protected readonly sceneActions = inject(SceneActions);
  protected readonly addEntries = inject(AddEntries);
  private readonly homeCreation = inject(HomeCreation);
  private readonly roomService = inject(RoomService);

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
    if (this.store.flag() === HomeFlag.NO_HOME)
      return `${settings.defaultPlace.city} ${settings.defaultPlace.district}`;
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
  protected readonly isBare = computed(() => this.store.flag() === HomeFlag.BARE && !this.store.haveRoom());

  constructor() {
    super();
    void inject(PushRegistration).initJpush();
  }

  ionViewWillEnter(): void {
    StaticVariable.CURRENT_PAGE = 'devicePage';
    this.state.set(0);
    this.dashboard.enter();
  }

  ionViewWillLeave(): void {
    this.devicePages.forget();
    this.dashboard.leave();
  }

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
    this.state.set(0);
  }

  /** A finger touches an entry of the add menu, or leaves it without a tap (0). */
  protected touchEntry(entry: AddEntry | 0): void {
    const isIdle = entry === ADD_ENTRIES.scene && !this.store.deviceList().length;
    this.state.set(isIdle ? 0 : entry);
  }

  // Homes

  protected isCurrentHome(home: HomeListItem): boolean {
    return sameId(home.homeId, StaticVariable.currentHomeId);
  }

  protected change(home: HomeListItem): void {
    this.devicePages.forget();
    this.dashboard.change(home);
  }

  protected openHome(): void {
    void this.pages.push('FamilyPage', { homeId: StaticVariable.currentHomeId });
  }

  protected toFamilyAdd(): void {
    void this.homeCreation.toFamilyAdd('dashboard');
  }

  /** Joins a home. */
  protected toScan(): void {
    void this.addEntries.toScan();
  }

  protected toMemberAdd(): void {
    void this.addEntries.toMemberAdd();
  }

  // Devices and rooms

  toDeviceControl(card: DeviceCard): void {
    void this.devicePages.toDeviceControl(card);
  }

  /** Switches an indoor unit or a socket from its card. */
  preControlAir(card: IuCard | PlcCard): void {
    void this.quickControl.preControlAir(card);
  }

  protected toBindList(): void {
    void this.addEntries.toBindList();
  }

  /** Searches the indoor units of the first gateway again. */
  protected toCurrentNbStep3(): void {
    void this.addEntries.toCurrentNbStep3();
  }

  protected toRoomManage(): void {
    void this.pages.push('RoomPage', { fromPage: 'devicePage' });
  }

  protected async toRoomAdd(): Promise<void> {
    if (!(await this.addEntries.hasHome())) return;
    const roomName = await this.roomService.askRoomName(this.store.rooms());
    if (roomName) await this.roomService.addRoom(roomName);
  }

  protected toVirtual(): void {
    void this.pages.push('VirtualPage', { flag: this.store.flag() });
  }

  // Scenes

  /** Runs a scene of the strip, or switches its timer. */
  protected showRunConfirm(scene: StripScene): void {
    void this.sceneActions.showRunConfirm(scene);
  }

  /** Switches a linkage scene of an air monitor. */
  updateBoxSmart(scene: SmartScene, monitor: BoxCard): void {
    void this.sceneActions.updateBoxSmart(scene, monitor);
  }

  protected addScene(): void {
    void this.addEntries.addScene();
  }

  protected toSceneList(): void {
    this.sceneActions.toSceneList();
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
  protected clearTimerTouch(): void {
    this.dashboard.clearTimerTouch();
  }

  /** The finger left the cards on this slide. A cancelled touch counts, too. */
  protected touchEnd(index: number): void {
    this.store.showSlide(index);
    this.dashboard.touchEnd();
  }
}
