import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import { EventBus } from '../../core/event-bus';
import { Navigation } from '../../core/navigation/navigation';
import { Menus } from '../../core/overlays/menus';
import { Overlays } from '../../core/overlays/overlays';
import { Timers } from '../../core/timers';
import { AppLife } from '../../platform/app-life';
import { Logger } from '../../platform/logger';
import { BackKey } from '../../platform/screen/back-key';
import { NetUdpPlugin } from '../../platform/net-udp-plugin';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { BACK_TOPICS, LAST_PAGES } from './back-pages';

/** How long after the first press the second one closes the app. */
const EXIT_TIME = 2000;

/** What the phone's back key does, anywhere in the app. */
@Injectable({ providedIn: 'root' })
export class WayBack {
  private readonly backKey = inject(BackKey);
  private readonly overlays = inject(Overlays);
  private readonly menus = inject(Menus);
  private readonly navigation = inject(Navigation);
  private readonly events = inject(EventBus);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);
  private readonly appLife = inject(AppLife);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly waiting = new Busy();

  registerBackEvent(): void {
    this.backKey.onPress(() => void this.waiting.run(() => this.goBackFromTop()));
  }

  /** Pressed while a page comes in, the key means that page. */
  private async goBackFromTop(): Promise<void> {
    await this.navigation.comesToRest();
    void this.goBack();
  }

  /** Dialogs, wheels and whole pages that lie over the others go first, then menus. */
  async goBack(): Promise<void> {
    if (this.overlays.closeTop() || this.menus.closeAll()) return;
    const page: string = this.navigation.activePage() ?? '';
    const topic = BACK_TOPICS[page];
    // A page that does not listen would never be left.
    if (topic && this.events.isHeard(topic)) return this.events.publish(topic);
    this.events.publish('backEvent');
    if (LAST_PAGES.includes(page)) this.exitApp();
    else await this.navigation.activeStack().pop();
  }

  /** At the second press. */
  private exitApp(): void {
    if (this.timers.isRunning('exit')) return this.exit();
    this.commonService.showToast(this.translate.instant('APP_COMPONENT.EXIT'));
    this.timers.after(EXIT_TIME, () => undefined, 'exit');
  }

  private exit(): void {
    const exit = () => void this.appLife.exit();
    const exitAfter = (failure: unknown) => {
      this.logger.warn(`The app does not close by its plugin: ${failure}`);
      exit();
    };
    try {
      this.plugin.exitApp(undefined, () => this.phone.isIos || exit(), exitAfter);
    } catch (error) {
      exitAfter(error);
    }
  }
}
