/*
 * Checks what stays on the phone after a log-out, depending on the reason, the service's answer
 * and whether a demonstration is running. Each test starts signed in with token T1 and the home
 * page open, calls `exit` and then looks at the remaining keys, the secret and the pages. Some end
 * or replace the session themselves, because the clean-up hangs on the session's end and not on
 * the reply.
 */
import { TestBed } from '@angular/core/testing';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture, settle } from '../../testing/session-fixture';
import { StorageService } from '../storage.service';
import { LogOut, type LogOutReason } from './log-out';

describe('LogOut', () => {
  const form = { mobileNum: '13800138000', pwd: '', isReme: true, autoLogin: true };
  const stored = { token: 'T1', iuList: [1], plcList: [1], message: [1], userId: 5, userLogin: form };
  // Keeps the order of `stored`, so expected lists must follow it.
  const keysLeft = () => Object.keys(stored).filter((key) => app.stored(key));
  let app: SessionFixture;

  async function exit(reason?: LogOutReason): Promise<void> {
    await TestBed.inject(LogOut).exit(reason);
    await settle();
  }

  beforeEach(() => {
    app = new SessionFixture();
    TestBed.inject(SessionLife).begin();
    app.pages.push({ name: 'TiroHomePage' });
    app.secret = 'abc123';
    app.answers['POST /logout'] = { code: '200' };
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, JSON.stringify(value));
  });
  // The flag is static and would outlive the fixture into the next test.
  afterEach(() => void (StaticVariable.isShowModel = false));

  // Automatic sign-in is switched off in every row, but the tick for remembering stays only if it
  // was set and a password really is there.
  it.each([
    { isReme: true, secret: 'abc123', staysTicked: true },
    { isReme: true, secret: undefined, staysTicked: false },
    { isReme: false, secret: 'abc123', staysTicked: false },
  ])('keeps a password only as asked: $isReme, $secret', async ({ isReme, secret, staysTicked }) => {
    TestBed.inject(StorageService).set('userLogin', { ...form, isReme });
    app.secret = secret;
    await exit();
    expect(app.stored('userLogin')).toEqual({ ...form, isReme: staysTicked, autoLogin: false });
    expect(app.secret).toBe(staysTicked ? secret : undefined);
    expect(keysLeft()).toEqual(['plcList', 'message', 'userId', 'userLogin']);
    expect(TestBed.inject(SessionLife).isOn).toBe(false);
    expect(app.openPages).toEqual(['LoginPage']);
  });

  it('leaves the user signed in when the service refuses, but not at the next start', async () => {
    // A refusal comes after automatic sign-in was switched off, so that change remains although
    // the session goes on.
    app.answers['POST /logout'] = { code: '500', message: '服务器异常' };
    await exit();
    expect(app.toasts).toEqual(['服务器异常']);
    expect(keysLeft()).toEqual(Object.keys(stored));
    expect(app.stored('userLogin')).toMatchObject({ autoLogin: false });
    expect(app.openPages).toContain('TiroHomePage');
  });

  // A log-out that is unanswered or lost still stands, so the session's end cleans up. A refusal
  // withdraws it, and the same end then removes nothing.
  it.each<[string, SessionFixture['answers'][string] | undefined, boolean]>([
    ['before the answer', new Promise(() => undefined), true],
    ['after its answer was lost', undefined, true],
    ['after it was refused', { code: '500' }, false],
  ])('cleans the phone also when something else ends the session: %s', async (_, answer, isClean) => {
    app.answers['POST /logout'] = answer!;
    // Not awaited, since the first row's answer never comes.
    void exit();
    await settle();
    expect(keysLeft()).toEqual(Object.keys(stored));
    TestBed.inject(SessionLife).end();
    expect(keysLeft()).toEqual(isClean ? ['plcList', 'message', 'userId', 'userLogin'] : Object.keys(stored));
  });

  it('leaves a session alone that began while the answer was on its way', async () => {
    // Runs up to its request at once and notes T1 as the token to forget. The lines below bring T2
    // and a new session before the answer is dealt with, so the clean-up finds a token that is not
    // its own.
    void exit();
    TestBed.inject(StorageService).set('token', 'T2');
    TestBed.inject(SessionLife).begin();
    await settle();
    expect(keysLeft()).toEqual(Object.keys(stored));
    expect(app.openPages).toContain('TiroHomePage');
  });

  it('keeps the messages and the remembered sign-in when only the demonstration has changed its number', async () => {
    StaticVariable.isShowModel = true;
    // With this reason even a demonstration sends a request, but to the local file.
    app.answers['POST assets/data/logout.json'] = { code: '200' };
    await exit('credentialChange');
    // The token and `iuList` go as at any log-out. `message` and the remembered sign-in would go
    // only if real credentials had changed.
    expect(keysLeft()).toEqual(['plcList', 'message', 'userId', 'userLogin']);
    expect([app.secret, StaticVariable.isShowModel, app.openPages]).toEqual(['abc123', false, ['LoginPage']]);
  });

  it('ends the demonstration without the service', async () => {
    StaticVariable.isShowModel = true;
    await exit();
    expect([app.sent, StaticVariable.isShowModel, app.openPages]).toEqual([[], false, ['LoginPage']]);
    // Only the two device lists are removed. No log-out was noted, so the session's end leaves the
    // token alone.
    expect(keysLeft()).toEqual(['token', 'message', 'userId', 'userLogin']);
    // Unchanged, `autoLogin` included: this way out is taken before automatic sign-in would be
    // stopped.
    expect(app.stored('userLogin')).toEqual(form);
  });
});
