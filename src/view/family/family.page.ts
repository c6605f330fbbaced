/*
 * Lists the user's homes, opens one of them, and leads to creating or joining another. The list is
 * loaded on each entering and again when a home changes while the page is on top. What was
 * received is kept whole, and the visible list is derived from it without the homes that were
 * left. Going back makes the home from the input current again, if it is still among them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { isPresent, sameId } from '../../core/ids';
import type { HomeListItem } from '../../core/records/session';
import { CommonService } from '../../services/common.service';
import { CameraGate } from '../../services/device/camera-gate';
import { HomeList, MOST_HOMES, deviceCount } from '../../services/family/home-list';
import { HomeCreation } from '../../services/home/home-creation';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { CurrentHome } from '../../services/home/current-home';
import './pictures';

/** The user's homes, and the ways to one more. */
@Component({
  selector: 'page-family',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, NothingComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  providers: [HomeCreation],
  templateUrl: './family.page.html',
  styleUrl: './family.page.scss',
})
export class FamilyPage extends BaseComponent {
  /** The home that was current when the list was opened. */
  readonly homeId = input<number | string>();

  private readonly homeList = inject(HomeList);
  private readonly homeCreation = inject(HomeCreation);
  private readonly cameraGate = inject(CameraGate);
  private readonly currentHome = inject(CurrentHome);
  private readonly commonService = inject(CommonService);

  /**
   * Undefined until a load has succeeded, which differs from an empty array, the reply for a user
   * without homes.
   */
  protected readonly received = signal<readonly HomeListItem[] | undefined>(undefined);
  protected readonly list = computed(
    () => this.received()?.filter(({ homeId }) => !this.homeList.wasLeft(homeId)) ?? [],
  );
  protected readonly hasAsked = signal(false);
  protected readonly deviceCount = deviceCount;

  constructor() {
    super();
    // HomeList is not provided by this page and may outlive it, so homes left during an earlier
    // visit are cleared before the first load.
    this.homeList.left.set([]);
    // Whoever comes back to the list sees it loaded anew in any case.
    this.subscribe('changed', ({ kind }) => {
      if (kind === 'home' && this.isOnTop) void this.getFamilyList();
    });
  }

  ionViewWillEnter(): void {
    void this.getFamilyList();
  }

  /**
   * Ionic also calls this when another page is pushed on top, where the component itself lives on.
   */
  ionViewWillLeave(): void {
    this.homeCreation.forget();
  }

  protected readonly getFamilyList = async (): Promise<void> => {
    const homes = await this.homeList.getFamilyList();
    this.hasAsked.set(true);
    // A failed load keeps the homes shown before. As hasAsked is set either way, a first load that
    // failed can be told from one still running.
    if (homes) this.received.set(homes);
  };

  protected isCurrent(home: HomeListItem): boolean {
    return sameId(home.homeId, this.homeId());
  }

  protected toFamilyDetail({ homeId }: HomeListItem): void {
    // The index counts in the received list, not in the visible one: with A, B, C received and A
    // left, B is first on the page but has index 1.
    const index = this.received()!.findIndex((home) => home.homeId === homeId);
    void this.pages.push('FamilyDetailPage', { homeId, index });
  }

  protected toFamilyAdd(): void {
    if (this.hasRoom()) void this.homeCreation.toFamilyAdd('homeList');
  }

  protected async toScan(): Promise<void> {
    if (this.hasRoom() && (await this.cameraGate.pass(this.destroyRef)))
      await this.pages.push('ScanPage', { isFamily: true });
  }

  protected back(): void {
    const homeId = this.homeId();
    // If no load has succeeded, the home counts as listed, so a failed request does not keep it
    // from being chosen.
    const isListed = this.received()?.some((home) => this.isCurrent(home)) ?? true;
    if (!isPresent(homeId) || !isListed || this.homeList.wasLeft(homeId)) return;
    this.currentHome.choose(homeId);
  }

  private hasRoom(): boolean {
    // Counts the visible homes, so one that was just left makes room at once, without a new load.
    const isFull = this.list().length >= MOST_HOMES;
    if (isFull) this.commonService.showToast(this.text('FAMILY_ADD.OVER_EIGHT'));
    return !isFull;
  }
}
