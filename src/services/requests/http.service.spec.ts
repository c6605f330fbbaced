/*
 * Drives the HTTP service with fake answers, dialogs, toasts and events, and checks what goes out,
 * what comes back and what the user is told. A test sets the answers first, sends its requests,
 * then reads the recorded calls. Time is fake as well, so requests that hang and the delayed
 * events at the end of a session cost no waiting. The static flags and the recorded calls outlive
 * a test, which is why they are reset before the next one.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { type DialogOptions, Dialogs } from '../../core/overlays/dialogs';
import { Overlay } from '../../core/overlays/overlays';
import { SessionLife } from '../../core/session-life';
import { settings } from '../../core/settings';
import { StaticVariable } from '../../core/static-variable';
import { StatusError, TextRequest } from '../../platform/text-request';
import { CommonService } from '../common.service';
import { HttpService } from './http.service';

/**
 * The slash after the host matters: a full address counts as the cloud service's own only if it
 * begins with the host and a slash.
 */
const ours = `${settings.hostServer[0]}/api/v`;
const theirs = 'https://elsewhere.example/x';

describe('HttpService', () => {
  const showToast = vi.fn();
  const alert = vi.fn();
  const show = vi.fn((_options: DialogOptions) => Promise.resolve(new Overlay('dialog')));
  const published: string[] = [];
  let http: HttpService;

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    // These flags belong to the class and not to the injector, so a new TestBed does not reset
    // them. A showNetError left at true would silence the first message of the next test.
    StaticVariable.showNetError = false;
    StaticVariable.isShowModel = false;
    showToast.mockClear();
    show.mockClear();
    alert.mockClear().mockResolvedValue(undefined);
    // Emptied in place, because the fake event bus pushes into this very array.
    published.length = 0;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: CommonService, useValue: { showToast } },
        { provide: Dialogs, useValue: { alert, show } },
        { provide: EventBus, useValue: { publish: (topic: string) => published.push(topic) } },
      ],
    });
    http = TestBed.inject(HttpService);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  // A page in place of JSON fails in JSON.parse and counts as 'transport', since only an error
  // named TimeoutError makes a 'timeout'. The toast shows the bare key, as no translations are
  // loaded.
  it.each([
    ['{"flag":1}', { flag: 1 }, []],
    ['<html>', { kind: 'transport' }, []],
    [new StatusError(502), { kind: 'status', status: 502 }, []],
    [new DOMException('', 'TimeoutError'), { kind: 'timeout' }, [['COMMON.TIMEOUT']]],
  ])('reads another host natively inside a shell: %s', async (said, outcome, toasts) => {
    const get = vi
      .spyOn(TestBed.inject(TextRequest), 'get')
      .mockImplementation(() => (typeof said === 'string' ? Promise.resolve(said) : Promise.reject(said)));
    vi.stubGlobal('Capacitor', { getPlatform: () => 'android' });
    // The catch turns a failure into a value, so that one comparison serves replies and errors
    // alike.
    expect(await http.httpGet(theirs).catch((error) => error)).toMatchObject(outcome);
    expect([get.mock.calls, showToast.mock.calls]).toEqual([[[theirs, 60000]], toasts]);
    expect(alert).not.toHaveBeenCalled();
  });

  // The service looks up the global fetch at each request, so calling this again within a test
  // changes the answers from then on.
  const answerWith = (answer: () => Promise<Response>) => {
    const fetch = vi.fn<typeof globalThis.fetch>(answer);
    vi.stubGlobal('fetch', fetch);
    return fetch;
  };
  // Builds a new Response for each request, because a body can be read only once.
  const reply = (body: object) => () => Promise.resolve(Response.json(body));
  const noNetwork = () => Promise.reject(new TypeError('Failed to fetch'));

  it('gives the session token to the cloud service and to nobody else', async () => {
    // Stored as JSON, hence the inner quotes, which must not turn up in the header.
    localStorage.setItem('token', '"secret"');
    const fetch = answerWith(reply({ code: '200' }));
    await http.httpGet(ours);
    await http.httpGet(theirs);
    const sent = fetch.mock.calls.map(([, init]) => init!);
    expect(sent[0].headers).toMatchObject({ Authorization: 'Bearer secret', 'X-Crv-AppTag': 'V2' });
    expect(sent[1]).toMatchObject({ headers: undefined, credentials: 'omit' });
  });

  it('passes the cache only where the browser would hold a question back behind one that hangs', async () => {
    const fetch = answerWith(() => new Promise(() => undefined));
    // None of these settles, so each finds the earlier ones still under way. Nothing has to be
    // awaited, because fetch is called before the first pause. Only the second GET meets another
    // GET to its own address and gets 'no-store'.
    void [
      http.httpGet(ours),
      http.httpGet(ours),
      http.httpPost(ours),
      http.httpPost(ours),
      http.httpGet(theirs),
    ];
    const caches = fetch.mock.calls.map(([, init]) => init!.cache);
    expect(caches).toEqual(['default', 'no-store', 'default', 'default', 'default']);
  });

  it('passes over the entries of a list that lack their code, and keeps the gaps of a series', async () => {
    const unit = { iuId: 'A0', iuName: null };
    const deviceList = [
      { tiroCode: 'A', iuList: [unit, { iuId: null }], plcList: null },
      { type: '1' },
      null,
    ];
    // The same names with other contents: plain strings in iuList, a null inside a series, and a
    // homeId of 0, which is a code like any other and must not be taken for a missing one.
    const rest = { iuList: ['A0'], realValue: [1, null, 3], homeList: [{ homeId: 0 }] };
    answerWith(
      reply({ code: '200', data: { homeDetail: { deviceList, smartList: [{ smartName: null }] }, ...rest } }),
    );
    expect((await http.httpGet(ours)).data).toEqual({
      homeDetail: { deviceList: [{ tiroCode: 'A', iuList: [unit] }], smartList: [{ smartName: '' }] },
      ...rest,
    });
  });

  it.each([
    ['the firmware offers', ours, { homeList: [{ homeId: 1, deviceList: [{ deviceCode: 'A' }] }] }],
    ['the rows of another host', theirs, [{ deviceList: [{ row_id: '1' }], userList: null }]],
  ])('leaves %s as they came', async (_, address, data) => {
    answerWith(reply({ data }));
    expect((await http.httpGet(address)).data).toEqual(data);
  });

  it('tells of a dead network once, and again after something has answered', async () => {
    answerWith(noNetwork);
    // Neither of these two may use up the one message: the first is marked as silent, the second
    // goes to a host outside the cloud domain. Both leave showNetError at false, so the POST after
    // them still alerts.
    await http.httpGet(ours, { noNetTip: true }).catch(() => undefined);
    await http.httpGet(theirs).catch(() => undefined);
    expect(alert).not.toHaveBeenCalled();
    await http.httpPost(ours, {}).catch(() => undefined);
    await http.httpPost(ours, {}).catch(() => undefined);
    expect(alert).toHaveBeenCalledTimes(1);
    // A code of '500' inside a successful response is still an answer, and it clears showNetError.
    answerWith(reply({ code: '500' }));
    await http.httpGet(ours);
    answerWith(noNetwork);
    await http.httpGet(ours).catch(() => undefined);
    expect(alert).toHaveBeenCalledTimes(2);
  });

  it('tells once that nothing answered in time', async () => {
    // Settles only when the signal aborts, as a real fetch does when nothing answers.
    vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => {
      return new Promise((_, fail) => signal!.addEventListener('abort', () => fail(signal!.reason)));
    });
    const waiting = [http.httpGet(ours), http.httpGet(ours, {}, 5000)].map((sent) =>
      sent.catch(({ kind }) => kind),
    );
    vi.advanceTimersByTime(5000);
    expect(await waiting[1]).toBe('timeout');
    // 5000 + 55000 reaches the default limit of 60000 for the first request. By then showNetError
    // is set, so its timeout adds no second toast.
    vi.advanceTimersByTime(55000);
    expect(await waiting[0]).toBe('timeout');
    expect(showToast).toHaveBeenCalledTimes(1);
  });

  it('ends the session when the service no longer knows it', async () => {
    TestBed.inject(SessionLife).begin();
    answerWith(() => Promise.resolve(new Response('', { status: 401 })));
    // The message ends the address before the question mark, which keeps the password out of the
    // log.
    await expect(http.httpGet(`${ours}?password=abc`)).rejects.toThrow(/^GET [^?]+ failed: status 401$/);
    vi.advanceTimersByTime(500);
    expect(published).toEqual(['device']);
    // 500 + 1000 makes the 1500 ms after which 'Login' follows.
    vi.advanceTimersByTime(1000);
    expect(published).toEqual(['device', 'Login']);
  });

  it('tells nobody of a 401 while nobody is signed in', async () => {
    answerWith(() => Promise.resolve(new Response('', { status: 401 })));
    await expect(http.httpGet(ours)).rejects.toThrow();
    vi.advanceTimersByTime(1500);
    expect([published, showToast.mock.calls]).toEqual([[], []]);
  });

  // Within one session these would bring a version dialog, a toast with two events, and a network
  // alert.
  it.each([
    ['a reply', () => Response.json({ code: 300, data: {} })],
    ['a 401', () => new Response('', { status: 401 })],
    ['a lost answer', () => Promise.reject(new TypeError('Failed to fetch'))],
  ])('brings the next session nothing of %s to the one before', async (_, answer) => {
    const session = TestBed.inject(SessionLife);
    const settled = vi.fn();
    answerWith(async () => answer());
    session.begin();
    // The same spy takes success and failure, because the promise must not settle at all once its
    // session is over.
    void http.httpGet(ours).then(settled, settled);
    session.begin();
    await vi.advanceTimersByTimeAsync(1500);
    expect([settled, alert, show, showToast].flatMap(({ mock }) => mock.calls)).toEqual([]);
    expect(published).toEqual([]);
  });

  it('lets the next session be when the one before is ended', async () => {
    TestBed.inject(SessionLife).begin();
    answerWith(() => Promise.resolve(new Response('', { status: 401 })));
    await expect(http.httpGet(ours)).rejects.toThrow();
    // The user signs in again at once.
    TestBed.inject(SessionLife).begin();
    // Long enough for both delayed events of the first session. The one toast was shown before the
    // new session began.
    vi.advanceTimersByTime(1500);
    expect(published).toEqual([]);
    expect(showToast).toHaveBeenCalledTimes(1);
  });

  it('tells of a new version that a reply names, and hands the reply on', async () => {
    // Months count from 0, so 4 is May; the message pads the month but not the day.
    const data = { version: '2.2', updateTime: new Date(2019, 4, 8).getTime() };
    answerWith(reply({ code: 300, data }));
    await http.httpGet(ours);
    // The second reply names the version again, yet the dialog stays at one, and the caller still
    // gets the whole reply.
    expect(await http.httpPost(ours, { noNetTip: true })).toEqual({ code: 300, data });
    expect(show).toHaveBeenCalledTimes(1);
    expect(show.mock.calls[0][0].message).toMatch(/：2\.2\n.*：2019-05-8\n.*：$/);
  });

  it('reads local files instead of writing in demonstration mode', async () => {
    StaticVariable.isShowModel = true;
    const fetch = answerWith(reply({ code: '200' }));
    // The PUT becomes a GET of the same address and its body is dropped, so nothing is written.
    await http.httpPut('assets/data/smart-open.json', { openFlg: '1' });
    expect(fetch.mock.calls[0][1]).toMatchObject({ method: 'GET', body: undefined });
  });

  it('rejects a request without an address and sends nothing', async () => {
    const fetch = answerWith(reply({}));
    await expect(http.httpGet(undefined)).rejects.toMatchObject({ kind: 'no address' });
    expect(fetch).not.toHaveBeenCalled();
  });
});
