/*
 * Feeds scripted answers to a real GatewayWatch and checks what reaches the user. Each test sets
 * `reply`, which the stubbed `httpPost` hands out; `heard` then collects the states published on
 * the event bus, `show` the alerts and `showToast` the greetings. Before a test begins, a watch
 * has been started and has taken a good answer, so the outage count stands at 0.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import type { GatewayOnline } from '../../core/records/home';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { GatewayWatch } from './gateway-watch';
import { ServiceAlert } from './service-alert';

/**
 * Numbers the gateways from T1 on: `listed(0, 1)` has T1 offline and T2 online.
 */
const listed = (...online: (0 | 1)[]) =>
  online.map((one, index) => ({ tiroCode: `T${index + 1}`, online: one }));

describe('GatewayWatch', () => {
  const showToast = vi.fn();
  const show = vi.fn();
  let reply: object;
  let asked: number;
  let heard: GatewayOnline['lastOnline'][][];
  let watch: GatewayWatch;

  const store = (...codes: string[]) =>
    localStorage.setItem(
      'homeDetail',
      JSON.stringify({ deviceList: codes.map((tiroCode) => ({ tiroCode, type: '0' })) }),
    );
  const answer = async (answered: object) => {
    reply = answered;
    await watch.ask();
  };

  beforeEach(async () => {
    vi.useFakeTimers();
    asked = 0;
    heard = [];
    showToast.mockClear();
    show.mockClear();
    // Static values outlive a test, so an outage counted in one would silence the alert in the
    // next.
    Object.assign(StaticVariable, {
      NB_OFFLINE_NUM: 0,
      SHOW_ALERT: true,
      onlineRefTime: '',
    });
    const httpPost = async () => {
      asked++;
      return reply;
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: HttpService, useValue: { httpPost } },
        { provide: CommonService, useValue: { showToast } },
        { provide: ServiceAlert, useValue: { show } },
      ],
    });
    TestBed.inject(EventBus).subscribe('tiroOnlineStatusIsChange', (gateways) =>
      heard.push(gateways.map(({ lastOnline }) => lastOnline)),
    );
    watch = TestBed.inject(GatewayWatch);
    store('T1', 'T2', 'T3');
    reply = { code: '200', message: '', data: listed(1, 1, 1) };
    watch.start();
    // Zero milliseconds still let pending promises settle, so the first answer is judged before
    // `heard` is emptied.
    await vi.advanceTimersByTimeAsync(0);
    heard = [];
  });

  afterEach(() => void vi.useRealTimers());

  // The two outage answers raise NB_OFFLINE_NUM to 1 and then 2, and the alert needs to find it at
  // 0. T1 and T3 were away, hence two toasts. The good answer resets the count, so the next outage
  // alerts again.
  it('alerts once for an outage, and greets every gateway that is back', async () => {
    const outage = { code: '209', message: 'Offline', data: listed(0, 1, 0) };
    await answer(outage);
    await answer(outage);
    expect(show.mock.calls).toEqual([['Offline']]);
    await answer({ code: '200', message: 'Back', data: listed(1, 1, 1) });
    expect(showToast.mock.calls).toEqual([['Back'], ['Back']]);
    expect(heard).toEqual([
      [0, 1, 0],
      [0, 1, 0],
      [true, true, true],
    ]);
    await answer(outage);
    expect(show).toHaveBeenCalledTimes(2);
  });

  // Both starts leave the question without anybody waiting by the time its answer is judged. The
  // states are published, but the outage is not counted, so the awaited question afterwards still
  // finds 0 and alerts.
  it.each([
    ['over what the user has gone on to', () => (watch.start(), watch.stop())],
    ['to somebody who has not asked', () => watch.start(false)],
  ])('tells of an outage, but not %s', async (_, start) => {
    const outage = { code: '209', message: 'Offline', data: listed(0, 1, 1) };
    reply = outage;
    start();
    await vi.advanceTimersByTimeAsync(0);
    expect([heard, show.mock.calls]).toEqual([[[0, 1, 1]], []]);
    await answer(outage);
    expect(show).toHaveBeenCalledTimes(1);
  });

  it('believes no answer that was overtaken', async () => {
    let answerLate!: () => void;
    // The async `httpPost` adopts this promise, so the first question stays open while the second
    // is asked and answered.
    reply = new Promise((resolve) => {
      answerLate = () => resolve({ code: '209', message: 'Offline', data: listed(0, 1, 1) });
    });
    const late = watch.ask();
    await answer({ code: '200', message: '', data: listed(1, 1, 1) });
    answerLate();
    await late;
    expect([heard, show.mock.calls]).toEqual([[[true, true, true]], []]);
  });

  // The first answer raises the count to 1 without an alert; the second finds 1 and stays silent
  // although alerts are allowed again.
  it('shows no alert for an outage that began in the background', async () => {
    StaticVariable.SHOW_ALERT = false;
    await answer({ code: '209', message: 'Offline', data: listed(0) });
    StaticVariable.SHOW_ALERT = true;
    await answer({ code: '209', message: 'Offline', data: listed(0) });
    expect(show).not.toHaveBeenCalled();
  });

  // Code 500 counts only with a list, 201 is in neither list of codes, and X1 differs from T1, the
  // first gateway of the current home.
  it.each([
    ['an error without a list', { code: '500', message: 'x', data: null }],
    ['an unknown code', { code: '201', message: 'x', data: listed(0) }],
    ['the answer for another home', { code: '209', message: 'x', data: [{ tiroCode: 'X1', online: 0 }] }],
  ])('ignores %s', async (_, ignored) => {
    await answer(ignored);
    expect(heard).toEqual([]);
    expect(show).not.toHaveBeenCalled();
  });

  it('asks every 15 minutes until the session ends', async () => {
    TestBed.inject(SessionLife).begin();
    watch.start();
    // Two periods of 900 seconds: one question from `beforeEach`, one from this start and two from
    // the timer make 4. The earlier watch adds none, as the new one replaces it.
    await vi.advanceTimersByTimeAsync(1_800_000);
    expect(asked).toBe(4);
    TestBed.inject(SessionLife).end();
    await vi.advanceTimersByTimeAsync(1_800_000);
    expect(asked).toBe(4);
  });
});
