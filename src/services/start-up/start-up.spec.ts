/*
 * Runs the real StartUp on a fake clock, with mocks for the services it sets going, and checks
 * when the splash goes, when sign-in begins, how often the position is sought and what keeps the
 * session alive. Two promises steer each run: the answer of the link probe and the readiness of
 * the phone. Storage and the static position are reset before each test, because StartUp reads the
 * one and writes the other.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { AppLife } from '../../platform/app-life';
import { simulate } from '../../platform/simulated/simulate';
import { SimulatedPhone } from '../../platform/simulated/simulated-phone';
import { Splash } from '../../platform/screen/splash';
import { DeviceService } from '../device/device.service';
import { HttpService } from '../requests/http.service';
import { AutoSignIn } from '../session/auto-sign-in';
import { LinkProbe } from './link-probe';
import { PushMessages } from './push-messages';
import { PushStart } from './push-start';
import { SessionEnd } from './session-end';
import { StartUp } from './start-up';
import { WayBack } from './way-back';

describe('StartUp', () => {
  const hide = vi.fn();
  const signIn = vi.fn();
  const theLocation = vi.fn();
  // It has to return a promise, since keepSessionAlive calls catch on the result.
  const httpGet = vi.fn(async () => ({}));

  /** Starts the app; the service answers, refuses, or lets wait. */
  async function start(answer: Promise<boolean>, ready = Promise.resolve()): Promise<void> {
    // One object serves four classes: listen is for PushMessages and SessionEnd, registerBackEvent
    // for WayBack, initJpush for PushStart.
    const silent = { listen: () => {}, registerBackEvent: () => {}, initJpush: async () => {} };
    const deviceService = { theLocation, setCanOutPutLog: () => {}, getPhoneScreenInfo: () => {} };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        simulate(new SimulatedPhone('android')),
        { provide: Splash, useValue: { hide } },
        { provide: LinkProbe, useValue: { judgeLinkModel: () => answer } },
        { provide: DeviceService, useValue: deviceService },
        { provide: HttpService, useValue: { httpGet } },
        { provide: AutoSignIn, useValue: { start: signIn } },
        ...[PushStart, PushMessages, SessionEnd, WayBack].map((provide) => ({
          provide,
          useValue: silent,
        })),
      ],
    });
    // This must come before run(), which reads ready as soon as its first steps are done.
    Object.assign(TestBed.inject(AppLife), { ready });
    // Not awaited, because run() stays pending while ready does. Advancing by 0 ms lets the
    // settled promises take their course.
    void TestBed.inject(StartUp).run();
    await vi.advanceTimersByTimeAsync(0);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    // Calls are forgotten but implementations stay, so a test that needs a certain answer from
    // theLocation sets it itself.
    vi.clearAllMocks();
    localStorage.clear();
    StaticVariable.ctrlLocationObj = null;
  });
  afterEach(() => vi.useRealTimers());

  const waiting = new Promise<boolean>(() => {});
  // The first row hides the splash in prepareScreen, as no user is stored. The second does it in
  // findService, on the answer false. In the third neither applies, and the timer of 5000 ms
  // decides: still hidden from view at 4999, shown at 5000.
  it.each([
    { what: 'at once for a new user', userLogin: null, answer: waiting, time: 0 },
    { what: 'at once without a service', userLogin: {}, answer: Promise.resolve(false), time: 0 },
    { what: 'after 5 s while somebody is signed in', userLogin: {}, answer: waiting, time: 5000 },
  ])('shows the app $what', async ({ userLogin, answer, time }) => {
    localStorage.setItem('userLogin', JSON.stringify(userLogin));
    await start(answer);
    if (time) {
      await vi.advanceTimersByTimeAsync(time - 1);
      expect(hide).not.toHaveBeenCalled();
      await vi.advanceTimersByTimeAsync(1);
    }
    expect(hide).toHaveBeenCalled();
  });

  it('signs nobody in before the phone is ready, however quick the service is', async () => {
    // The promise's executor runs at once and puts the real resolver here, so isReady() below
    // releases the phone.
    let isReady = () => {};
    await start(Promise.resolve(true), new Promise((resolve) => (isReady = resolve)));
    expect(signIn).not.toHaveBeenCalled();
    isReady();
    await vi.advanceTimersByTimeAsync(0);
    expect(signIn).toHaveBeenCalledOnce();
  });

  it('looks for the position five times at most', async () => {
    // The attempts follow each other without a pause, so all five fit into the 0 ms that start()
    // advances.
    theLocation.mockRejectedValue('no position');
    await start(waiting);
    expect(theLocation).toHaveBeenCalledTimes(5);
    expect(StaticVariable.ctrlLocationObj).toBeNull();
  });

  it('keeps the session alive while a user is known', async () => {
    theLocation.mockResolvedValue(undefined);
    await start(waiting);
    // The first tick finds no userId and sends nothing. The id is read anew at each tick, so the
    // one stored afterwards counts at the second, after 3,600,000 ms.
    await vi.advanceTimersByTimeAsync(1_800_000);
    expect(httpGet).not.toHaveBeenCalled();
    localStorage.setItem('userId', '7');
    await vi.advanceTimersByTimeAsync(1_800_000);
    expect(httpGet).toHaveBeenCalledWith(expect.stringMatching('/api/apphome/users/7/homes$'), {
      noNetTip: true,
    });
  });
});
