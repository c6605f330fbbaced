/*
 * Tests the voice page from the press on its button to the command that is sent, with a fake phone
 * in place of speech recognition. The helper open prepares a home with one unit, shows the page
 * and returns the means to touch the button, close the page and read its lines. The phone's calls,
 * the toasts and the sent commands are what the tests compare.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import { StaticVariable } from '../../core/static-variable';
import { openPage } from '../../testing/open-page';
import { SessionFixture, settle } from '../../testing/session-fixture';
import { VoicePage } from './voice.page';

describe('VoicePage', () => {
  let fixture: SessionFixture;

  // These values are static and would otherwise carry over into the next test.
  afterEach(() => Object.assign(StaticVariable, { netModel: '0', POP_TO_LOGIN: false, currentHomeId: '' }));

  async function open(kind: 'android' | 'ios' = 'android') {
    fixture = new SessionFixture(kind);
    // A netModel of '1' stands for a server that can be reached; one test sets it to '0' after
    // opening.
    Object.assign(StaticVariable, { netModel: '1', POP_TO_LOGIN: false, currentHomeId: 12 });
    const iuList = [{ iuId: 'G0002', systemNo: '00', iuNo: '02', iuName: '小书桌空调' }];
    const home = { homeId: 12, deviceList: [{ tiroCode: 'G', iuList }] };
    localStorage.setItem('homeDetail', JSON.stringify(home));
    const page = await openPage(VoicePage);
    // The events are made by hand and belong to no active pointer, so the real capture cannot work
    // here and is replaced.
    const talk = Object.assign(page.element.querySelector('#btn-speech')!, { setPointerCapture: vi.fn() });
    // Sends the events one after another without a pause, which makes the shortest taps possible.
    const touch = (...types: string[]) =>
      types.forEach((type) =>
        talk.dispatchEvent(Object.assign(new Event(`pointer${type}`), { button: 0, pointerId: 1 })),
      );
    // The test sends the lifecycle events itself, here for entering and in close for leaving.
    page.element.dispatchEvent(new Event('ionViewWillEnter'));
    const close = () => page.element.dispatchEvent(new Event('ionViewWillLeave'));
    const lines = async () => {
      // Replies have to arrive first and the tick has to draw them; only then does the page hold
      // its final text.
      await settle();
      TestBed.tick();
      return [...page.element.querySelectorAll('main > *')].map(({ textContent }) => textContent);
    };
    return { touch, close, lines };
  }
  // Keeps only the calls that start or end speech, in the order in which the phone received them.
  const speechCalls = () =>
    fixture.phone.calls.map(({ operation }) => operation).filter((name) => name.endsWith('Speech'));

  it('starts before it ends, and ends once, however short the taps', async () => {
    const { touch } = await open();
    // The first 'up' has no press and does nothing. The first 'down' is ended by 'cancel', so the
    // 'up' after it is ignored; the last two make the second pair.
    touch('up', 'down', 'cancel', 'up', 'down', 'up');
    await settle();
    expect(speechCalls()).toEqual(['startSpeech', 'endSpeech', 'startSpeech', 'endSpeech']);
  });

  it('says at press and at release that the server has not been reached', async () => {
    const { touch } = await open();
    // Set after opening, so it is the press itself that has to notice it.
    StaticVariable.netModel = '0';
    touch('down', 'up');
    await settle();
    expect(fixture.toasts).toEqual(['VOICE.SHOW_TOAST_1', 'VOICE.SHOW_TOAST_1']);
    expect(speechCalls()).toEqual([]);
  });

  it.each(['android', 'ios'] as const)('knows an error in either callback on %s', async (kind) => {
    const { touch, lines } = await open(kind);
    // Success is the text 'false' here, which would count as true if it were only tested for
    // truth.
    const error = { success: 'false', speechResult: '太吵了。' };
    fixture.phone.speechAnswer = error;
    touch('down', 'up');
    await settle();
    // In the second round both callbacks report the error, once as JSON text and once as an
    // object. One toast per round is still expected, without the full stop.
    fixture.phone.answers = {
      startSpeech: (_, ok) => ok(JSON.stringify(error)),
      endSpeech: (_, ok) => ok(error),
    };
    touch('down', 'up');
    expect(await lines()).toEqual(['VOICE.TITLE', 'VOICE.HELP1', 'VOICE.HELP2']);
    expect(fixture.toasts).toEqual(['太吵了', '太吵了']);
  });

  it('leaves no earlier outcome under a sentence that got no reply', async () => {
    const { touch, lines } = await open();
    touch('down', 'up');
    // The default answer is a sentence that the page understands, so an outcome stands below it.
    expect(await lines()).toEqual(['打开小书桌空调', 'VOICE.SHOW_TOAST_2']);
    // This sentence is heard but brings no outcome, so the second line must be empty and not
    // repeat the last one.
    fixture.phone.speechAnswer = { success: true, speechResult: '嗯' };
    touch('down', 'up');
    expect(await lines()).toEqual(['嗯', '']);
  });

  // The last column is the number of commands sent. One goes out if nothing changes; a change of
  // home, user or session before the reply leaves none.
  it.each([
    ['nothing else changes', () => undefined, 1],
    ['another home becomes the current one', () => (StaticVariable.currentHomeId = 13), 0],
    ['another user signs in', () => localStorage.setItem('token', '"T2"'), 0],
    ['the session ends', () => (StaticVariable.POP_TO_LOGIN = true), 0],
  ])('takes closing for the release, when %s', async (_, meanwhile, commands) => {
    const { touch, close, lines } = await open();
    // There is no 'up' in this test: closing the page has to end the speech.
    touch('down');
    close();
    // Runs at once after closing, before settle lets the answer through.
    meanwhile();
    expect((await lines())[0]).toBe('VOICE.TITLE');
    expect(speechCalls()).toEqual(['startSpeech', 'endSpeech']);
    expect(fixture.sent).toHaveLength(commands);
  });

  it('closes when the session ends', async () => {
    await open();
    // Puts the page on the stack, so that the event has something to clear away.
    fixture.pages.push({ name: 'VoicePage' });
    TestBed.inject(EventBus).publish('Login');
    expect(fixture.openPages).toEqual(['LoginPage']);
  });
});
