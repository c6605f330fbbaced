/*
 * Checks when the automatic sign-in holds back or loses to another way in. The fixture leaves the
 * login request unanswered until a test calls `reply`, so a test can slip a manual sign-in or the
 * demonstration in between and then let the old answer arrive late.
 */
import { TestBed } from '@angular/core/testing';
import { AutoSignIn } from './auto-sign-in';
import { Demonstration } from './demonstration';
import { SessionFixture, loginResult } from '../../testing/session-fixture';
import { SignInRequests } from './sign-in-requests';

const LOGIN = 'GET /login';
const known = { code: '200', data: loginResult };

describe('AutoSignIn', () => {
  let fixture: SessionFixture;
  let reply: (answer: typeof known) => void;

  beforeEach(() => {
    fixture = new SessionFixture();
    fixture.secret = 'abc123';
    // The executor runs at once, so `reply` is set before a test starts.
    fixture.answers = { [LOGIN]: new Promise((resolve) => (reply = resolve)) };
    const form = { mobileNum: '13800138000', pwd: '', isReme: true, autoLogin: true };
    localStorage.setItem('userLogin', JSON.stringify(form));
    localStorage.setItem('loginType', '0');
  });

  it('sends nothing without a remembered password', async () => {
    fixture.secret = undefined;
    await TestBed.inject(AutoSignIn).start();
    expect([fixture.sent, fixture.openPages]).toEqual([[], ['LoginPage']]);
  });

  it('is overtaken by a user who signs in by hand meanwhile', async () => {
    const automatic = TestBed.inject(AutoSignIn).start();
    // The password is read before anything is sent. Without this wait the manual attempt would
    // begin first, and the automatic one would stop without a request.
    await vi.waitFor(() => expect(fixture.sent).toHaveLength(1));
    // From here a login is answered at once, while the first request still hangs on its promise.
    fixture.answers = {
      [LOGIN]: { code: '200', data: { ...loginResult, user: { ...loginResult.user, token: 'T2' } } },
    };
    const byHand = await TestBed.inject(SignInRequests).byPassword({ mobileNum: '13900139000', pwd: 'x' });
    expect(byHand?.code).toBe('200');
    reply(known);
    await automatic;
    // The late answer carries another token; T2 shows that it was dropped.
    expect([fixture.openPages, fixture.stored('token')]).toEqual([['LoginPage'], 'T2']);
  });

  it('gives way to the demonstration', async () => {
    const automatic = TestBed.inject(AutoSignIn).start();
    await vi.waitFor(() => expect(fixture.sent).toHaveLength(1));
    fixture.answers = { 'GET assets/data/login.json': { ...known, homeList: [] } as never };
    await TestBed.inject(Demonstration).start();
    reply(known);
    await automatic;
    expect(fixture.openPages).toEqual(['LoginPage', 'TiroHomePage']);
    // The overtaken reply must leave no trace of a real sign-in either.
    expect(fixture.stored('lastLoginNum')).toBeNull();
  });

  it('does not start once somebody has signed in by hand', async () => {
    // Beginning alone is enough: no request or reply is needed to hold the automatic sign-in back.
    TestBed.inject(SignInRequests).begin();
    await TestBed.inject(AutoSignIn).start();
    expect(fixture.sent).toEqual([]);
  });
});
