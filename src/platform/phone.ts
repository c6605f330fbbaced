import { Injectable } from '@angular/core';
import { settings } from '../core/settings';

export type PhoneKind = 'android' | 'ios' | 'browser';

function kindOf(name: string | null | undefined): PhoneKind {
  return name === 'android' || name === 'ios' ? name : 'browser';
}

/** The shell around the app says which phone this is; without a shell the app runs in a browser. */
function shellKind(): PhoneKind {
  return kindOf((window as { Capacitor?: { getPlatform(): string } }).Capacitor?.getPlatform());
}

/** Whether there is a real phone under the app, and not a browser that may play one. */
export function runsInShell(): boolean {
  return shellKind() !== 'browser';
}

/** `?phone=android` or `?phone=ios` in the address makes a browser play that phone. */
export function phoneKind(): PhoneKind {
  return runsInShell() ? shellKind() : kindOf(new URLSearchParams(location.search).get('phone'));
}

/** The phone the app runs on. A desktop browser is neither phone. */
@Injectable({ providedIn: 'root' })
export class Phone {
  readonly kind: PhoneKind = phoneKind();
  /** The built-in one until the phone has told it. */
  packageId: string = settings.packageId;

  constructor() {
    if (runsInShell()) this.appInfo().then(({ id }) => (this.packageId = id), console.warn);
  }

  get isAndroid(): boolean {
    return this.kind === 'android';
  }

  get isIos(): boolean {
    return this.kind === 'ios';
  }

  /** For what Android does in a way of its own and everything else, browsers too, in another. */
  get isNotAndroid(): boolean {
    return !this.isAndroid;
  }

  /** An Apple phone or tablet, also in a plain browser, by what it calls itself. Tablets call themselves a Macintosh. */
  get isAppleDevice(): boolean {
    if (this.kind !== 'browser') return this.isIos;
    const { userAgent, maxTouchPoints } = navigator;
    return /ipod|ipad|iphone/i.test(userAgent) || (/macintosh/i.test(userAgent) && maxTouchPoints > 1);
  }

  /** Such as "2.1.99". Fails in a browser. */
  async versionNumber(): Promise<string> {
    return (await this.appInfo()).version;
  }

  /** The number of the build. Fails in a browser. */
  async versionCode(): Promise<string> {
    return (await this.appInfo()).build;
  }

  async osVersion(): Promise<string> {
    const { Device } = await import('@capacitor/device');
    return (await Device.getInfo()).osVersion;
  }

  /** Stays the same for as long as the app is installed. */
  async deviceId(): Promise<string> {
    const { Device } = await import('@capacitor/device');
    return (await Device.getId()).identifier;
  }

  /** Such as "zh-CN", "zh-Hans-CN" or "en-GB". May fail. */
  async preferredLanguage(): Promise<string> {
    const { Device } = await import('@capacitor/device');
    return (await Device.getLanguageTag()).value;
  }

  private async appInfo(): Promise<{ id: string; version: string; build: string }> {
    const { App } = await import('@capacitor/app');
    return App.getInfo();
  }
}
