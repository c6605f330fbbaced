import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { Navigation } from '../../core/navigation/navigation';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Overlays } from '../../core/overlays/overlays';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { CameraView } from '../../platform/camera/camera-view';
import { TAB_PAGES } from './back-pages';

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

  private leaveLostHome(): void {
    if (StaticVariable.isShowModel) return;
    const page: string = this.navigation.activePage() ?? '';
    if (page === 'DevicePage') this.events.publish('UpdateDevicePage');
    if (TAB_PAGES.includes(page)) return;

    const stack = this.navigation.activeStack();
    if (!TAB_PAGES.some((root) => stack.has(root as 'DevicePage'))) return;
    this.overlays.endPage();
    this.tabs.select(TABS.home);
    void stack.popToRoot();
  }
}
