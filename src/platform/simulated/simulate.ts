/*
 * Replaces the app's phone services by ones that read from and write to a single `SimulatedPhone`.
 * `simulate` lists the providers; `simulateFor` also creates the phone for a browser, publishes it
 * as `window.phone` and lets it open pages and show its panel. Because the services and whoever
 * holds the phone share one object, a change made from outside reaches the app, and what the app
 * does can be read from it.
 */
import {
  ApplicationRef,
  EnvironmentInjector,
  type EnvironmentProviders,
  Injectable,
  type Provider,
  createComponent,
  inject,
  provideEnvironmentInitializer,
} from '@angular/core';
import { Navigation } from '../../core/navigation/navigation';
import { Overlays } from '../../core/overlays/overlays';
import { PageOverlays } from '../../core/overlays/page-overlays';
import type { PageName } from '../../core/pages';
import { AppLife } from '../app-life';
import { Bluetooth } from '../bluetooth';
import { Bridge } from '../bridge';
import { CameraDevice } from '../camera/camera-device';
import { type BrowserOptions, InAppBrowser } from '../other-apps/in-app-browser';
import { Phone } from '../phone';
import { type PhotoSource, Photos, smallPng } from '../camera/photos';
import { SimulatedBridge } from './simulated-bridge';
import { SimulatedCamera } from './simulated-camera';
import { SimulatedPhone } from './simulated-phone';

@Injectable()
class SimulatedPhoneInfo extends Phone {
  /**
   * Must stay above `kind`, whose initializer reads it. `kind` is taken once at creation, while
   * the versions and the device id are read at each call.
   */
  private readonly phone = inject(SimulatedPhone);
  override readonly kind = this.phone.kind;
  override versionNumber = async () => this.phone.versionNumber;
  override versionCode = async () => this.phone.versionCode;
  override osVersion = async () => this.phone.osVersion;
  override deviceId = async () => this.phone.deviceId;
  override async preferredLanguage(): Promise<string> {
    if (!this.phone.preferredLanguage) throw new Error('The phone cannot tell its language.');
    return this.phone.preferredLanguage;
  }
}

@Injectable()
class SimulatedAppLife extends AppLife {
  private readonly phone = inject(SimulatedPhone);
  override readonly paused = this.phone.events.paused;
  override readonly resumed = this.phone.events.resumed;
  /**
   * Leaves a mark on the phone instead of ending anything; `void` drops the value of the
   * assignment.
   */
  override exit = async () => void (this.phone.hasExited = true);
}

@Injectable()
class SimulatedBluetooth extends Bluetooth {
  private readonly phone = inject(SimulatedPhone);
  override async isEnabled(): Promise<boolean> {
    // Null stands for a state that cannot be told and fails, unlike false, which is a plain
    // answer.
    if (this.phone.bluetooth === null) throw new Error('The phone cannot tell whether Bluetooth is on.');
    return this.phone.bluetooth;
  }
}

@Injectable()
class SimulatedPhotos extends Photos {
  private readonly phone = inject(SimulatedPhone);
  override async take(source: PhotoSource): Promise<string | undefined> {
    const { photo } = this.phone;
    // Undefined leaves the choice to the real `Photos`, null means that no photo was taken, and
    // anything else becomes a small PNG.
    if (photo === undefined) return super.take(source);
    return photo === null ? undefined : smallPng(photo);
  }
}

@Injectable()
class SimulatedBrowser extends InAppBrowser {
  private readonly phone = inject(SimulatedPhone);
  override open(address: string, options: BrowserOptions): void {
    // Noted before it opens, so the address is on record even if opening throws.
    this.phone.webPages.push({ address, options });
    super.open(address, options);
  }
}

/** Puts a simulated phone under the app. A test may pass the phone itself to play with it. */
export function simulate(phone: SimulatedPhone): Provider[] {
  // `useValue` keeps the caller's own object; a class here would give the app a different phone.
  return [
    { provide: SimulatedPhone, useValue: phone },
    { provide: Phone, useClass: SimulatedPhoneInfo },
    { provide: AppLife, useClass: SimulatedAppLife },
    { provide: Bluetooth, useClass: SimulatedBluetooth },
    { provide: CameraDevice, useClass: SimulatedCamera },
    { provide: Photos, useClass: SimulatedPhotos },
    { provide: InAppBrowser, useClass: SimulatedBrowser },
    { provide: Bridge, useClass: SimulatedBridge },
  ];
}

/** For the browser: makes the phone that the address asks for and hands it to whoever wants to play with it. */
export function simulateFor(kind: 'android' | 'ios'): (Provider | EnvironmentProviders)[] {
  // The page may have set some properties of the phone beforehand. They go into the constructor,
  // and the full phone then takes their place on the window.
  const page = window as { phone?: Partial<SimulatedPhone> };
  const phone = new SimulatedPhone(kind, page.phone);
  page.phone = phone;
  if (phone.kind === 'android') useBrowsersBack(phone);
  // The initializers run in an injection context, which `letOpenPages` and `showPanel` need for
  // their calls of `inject`.
  return [
    ...simulate(phone),
    provideEnvironmentInitializer(() => letOpenPages(phone)),
    provideEnvironmentInitializer(() => phone.showsPanel && void showPanel()),
  ];
}

async function showPanel(): Promise<void> {
  // Has to come before the first `await`, after which the injection context is gone.
  const environmentInjector = inject(EnvironmentInjector);
  const { PhonePanelComponent } = await import('./panel/phone-panel.component');
  const panel = createComponent(PhonePanelComponent, { environmentInjector });
  document.body.append(panel.location.nativeElement);
  // A component created by hand is not part of the app's change detection until its view is
  // attached.
  environmentInjector.get(ApplicationRef).attachView(panel.hostView);
}

function letOpenPages(phone: SimulatedPhone): void {
  const navigation = inject(Navigation);
  const overlays = inject(Overlays);
  const pageOverlays = inject(PageOverlays);
  // Waits for a running navigation, so that the page lands on the stack that is active afterwards.
  // With a `look` the page opens as an overlay, otherwise it is pushed.
  phone.open = async (name, params, look) => {
    await navigation.comesToRest();
    if (look) await pageOverlays.show(name as PageName, params, look).element;
    else await navigation.activeStack().push(name as PageName, params);
  };
  phone.shownPage = () => navigation.activePage();
  // Overlays close first, then the stack that holds `DevicePage`, or else the root stack, goes
  // back to its first page.
  phone.closePages = async () => {
    overlays.closeAll();
    await (navigation.stackOf('DevicePage') ?? navigation.root).popToRoot();
  };
}

/** The browser's way back is the phone's back key. */
function useBrowsersBack(phone: SimulatedPhone): void {
  // Adds a history entry for the browser's back button to use up. Without a new one after each
  // `popstate`, a later press would leave the app.
  const stay = () => history.pushState(null, '');
  stay();
  addEventListener('popstate', () => {
    stay();
    phone.pressBack();
  });
}
