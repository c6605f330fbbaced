import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { Navigation } from '../../core/navigation/navigation';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Overlays } from '../../core/overlays/overlays';
import type { PageName } from '../../core/pages';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { CameraView } from '../../platform/camera/camera-view';

const TAB_ROOTS: Record<number, PageName> = {
  [TABS.home]: 'DevicePage',
  [TABS.scenes]: 'IntelligentPage',
  [TABS.service]: 'ServePage',
  [TABS.mine]: 'MyPage',
};

/** Takes the user back when the session has ended, or when a home that may be on the screen is no longer theirs. */
@Injectable({ providedIn: 'root' })
export class SessionEnd {
  private readonly events = inject(EventBus);
  private readonly navigation = inject(Navigation);
  private readonly overlays = inject(Overlays);
  private readonly tabs = inject(Tabs);
  private readonly cameraView = inject(CameraView);
  private readonly session = inject(SessionLife);

  listen(): void {
    this.events.subscribe('Login', () => this.end());
    this.events.subscribe('DeleteUser', () => this.leaveLostHome());
  }

  private end(): void {
    StaticVariable.POP_TO_LOGIN = true;
    // Several requests may find at once that the session is over, and whoever registers meanwhile has none.
    if (StaticVariable.isShowModel || !this.session.isOn) return;
    this.session.end();
    this.cameraView.close();
    void this.navigation.root.popToRoot();
  }

  /** What shows of the home goes, and the dashboard looks for the next one, be it in sight or not. */
  private leaveLostHome(): void {
    const { selected } = this.tabs;
    const stack = this.navigation.stackOf(TAB_ROOTS[selected()]);
    if (StaticVariable.isShowModel || !stack) return;
    this.overlays.endPage();
    if (stack.depth() === 1) return this.events.publish('UpdateDevicePage');
    // Entering the dashboard does the same.
    this.tabs.select(TABS.home);
    void stack.popToRoot();
  }
}
