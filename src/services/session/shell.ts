import { Injectable, inject } from '@angular/core';
import { loadMessagesAhead } from '../start-up/messages-ahead';
import { Navigation } from '../../core/navigation/navigation';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Session } from './session';

/** The one way into the part of the app that needs a signed-in user. */
@Injectable({ providedIn: 'root' })
export class Shell {
  private readonly navigation = inject(Navigation);
  private readonly tabs = inject(Tabs);
  private readonly session = inject(Session);
  /** Whose shell it is. */
  private token: string | null = null;
  private waiting?: () => void;

  get isOpen(): boolean {
    return this.navigation.root.has('TiroHomePage');
  }

  /** Keeps what a new session has to do for the moment when its shell is there to hear of it. */
  onceOpen(action: (() => void) | undefined): void {
    this.waiting = action;
  }

  /** After a sign-in a fresh shell opens in place of an open one; without a new one the home tab shows. */
  async enterShell(): Promise<void> {
    const token = this.session.token;
    if (this.isOpen && token === this.token) return this.showHomeTab();
    this.token = token;
    await this.navigation.root.push('TiroHomePage');
    await this.navigation.root.removeBelow('TiroHomePage');
    void loadMessagesAhead();
    this.waiting?.();
    this.waiting = undefined;
  }

  private async showHomeTab(): Promise<void> {
    this.tabs.select(TABS.home);
    await this.navigation.root.popTo('TiroHomePage');
    await this.navigation.stackOf('DevicePage')?.popToRoot();
  }
}
