/*
 * Holds the frame of the app: the tab bar, the page stack of each place and the way to the voice
 * page. The shared tabs service says which tab is selected; an effect notes each selected tab as
 * visited, and the depth of the shown stack decides whether the bar is hidden. The voice button
 * first passes a time lock and then the permission checks of its platform, and opens the voice
 * page only if these agree.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { PageStackComponent } from '../../core/navigation/page-stack.component';
import type { PageName } from '../../core/pages';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Phone } from '../../platform/phone';
import { CommonService } from '../../services/common.service';
import { DeviceService } from '../../services/device/device.service';
import { PictureComponent } from '../../core/picture/picture.component';
import { Logger } from '../../platform/logger';
import './pictures';

/** So long the voice button takes no second tap. */
const VOICE_LOCK = 2000;

/**
 * The tab is the number that the tabs service selects by, the picture a name registered in the
 * pictures module, the label a translation key, and the root the first page of the stack.
 */
interface Place {
  tab: number;
  picture: string;
  label: string;
  root: PageName;
}

/** Four places with a stack of pages each, and the voice button between them. */
@Component({
  selector: 'page-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent, PictureComponent, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.scss',
})
export class TabsPage extends BaseComponent {
  protected readonly places: Place[] = [
    { tab: TABS.home, picture: 'tab-home', label: 'TAB.INDEX', root: 'DevicePage' },
    { tab: TABS.scenes, picture: 'tab-smart', label: 'TAB.INTELLIGENCE', root: 'IntelligentPage' },
    { tab: TABS.service, picture: 'tab-service', label: 'TAB.SERVICE', root: 'ServePage' },
    { tab: TABS.mine, picture: 'tab-mine', label: 'TAB.MY', root: 'MyPage' },
  ];
  protected readonly TABS = TABS;
  protected readonly tabs = inject(Tabs);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly commonService = inject(CommonService);
  private readonly phone = inject(Phone);

  /** A tab gets its pages when it is first opened. */
  protected readonly visited = signal<ReadonlySet<number>>(new Set());
  private readonly stacks = viewChildren(PageStackComponent);

  /** While a page lies over a tab's first one, the bar is out of the way. */
  protected readonly hidesBar = computed(() =>
    this.stacks().some(({ isShown, stack }) => isShown() && stack.depth() > 1),
  );

  constructor() {
    super();
    // Selected before the effect exists, so the home tab is the first one that it notes as
    // visited.
    this.tabs.select(TABS.home);
    // Depends on the selected tab alone; the update is untracked so that it cannot start the
    // effect again. It builds a new set because a signal that is given the same object again does
    // not notify its readers.
    effect(() => {
      const tab = this.tabs.selected();
      untracked(() => this.visited.update((visited) => new Set(visited).add(tab)));
    });
  }

  protected async openVoice(): Promise<void> {
    // Read before the timer is started below. A tap at 1500 ms is dropped and does not lengthen
    // the lock, which still ends at 2000 ms.
    const isLocked = this.timers.isRunning('voice');
    this.logger.info(`Voice button: ${isLocked ? 'locked' : 'free'}`);
    if (isLocked) return;
    // The timer has nothing to do when it ends; that it is running is the lock. It starts before
    // the permissions are asked for, so a quick second tap cannot ask twice.
    this.timers.after(VOICE_LOCK, () => undefined, 'voice');
    if (await this.mayListen()) this.pageOverlays.show('VoicePage');
  }

  private async mayListen(): Promise<boolean> {
    // The order matters: the phone state is asked for only once recording is allowed, so one tap
    // brings up at most one offer of the settings.
    if (this.phone.isAndroid) return (await this.mayRecord()) && (await this.mayReadPhoneState());
    // A plain browser has nobody to ask.
    if (!this.phone.isIos) return true;
    // A failed check becomes undefined. That neither offers the settings nor opens the voice page.
    const answer = await this.deviceService.checkIOSAuthorization('micphone').catch(() => undefined);
    // Not awaited: this tap ends with a no, whatever the user does in the settings.
    if (answer === 'refused') void this.offerSettings('MIC_MSG', this.deviceService.toWifiSetting);
    return answer === 'granted';
  }

  private async mayRecord(): Promise<boolean> {
    try {
      const isAllowed = await this.deviceService.getAudioPermissionTwo();
      if (!isAllowed) this.offerPermissions('PERMISSION.NO_VOICE_PERMISSION');
      return isAllowed;
    } catch (error) {
      // A failure, unlike a refusal, shows its own text and does not point to the settings.
      this.commonService.showToast(String(error));
      return false;
    }
  }

  private async mayReadPhoneState(): Promise<boolean> {
    const isAllowed = await this.deviceService.getPhoneStatePermission().catch(() => undefined);
    // Compares with false on purpose: undefined stands for a failed request, for which the
    // settings are not offered.
    if (isAllowed === false) this.offerPermissions('PERMISSION.NO_PHONE_PERMISSION');
    return !!isAllowed;
  }

  private offerPermissions(reason: string): void {
    void this.offerSettings(reason, this.deviceService.toSystemSettingPage);
  }

  /**
   * The opener arrives as a bare function and is called without its service, so it must not depend
   * on the call for its this.
   */
  private async offerSettings(reason: string, open: () => void): Promise<void> {
    const title = this.text('PERMISSION.REQUEST_PERMISSION_TITLE');
    const answer = await this.showCustomConfirm({ title, message: this.text(reason) });
    if (answer?.button === 'right') open();
  }
}
