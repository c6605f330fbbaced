/*
 * Plays the questions that can stand between a successful sign-in reply and the open shell:
 * staying despite a requested account deletion, accepting new terms, and the after-sales offer.
 * Flags in the reply choose the questions, and the tests answer the recorded dialogs by index. The
 * set-up function is a spy, so a test can tell whether a session would have been set up. Pages,
 * sent requests, toasts and the stored token show the rest.
 */
import { TestBed } from '@angular/core/testing';
import { Dialogs } from '../../core/overlays/dialogs';
import type { LoginResult } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { SessionFixture, loginResult, settle } from '../../testing/session-fixture';
import { type OfferingRoad, SignInOffers } from './sign-in-offers';

const ok = { code: '200', message: 'Done', data: null };
const STAY = 'POST /api/appuser/cancelAccount/stop';
const ACCEPT = 'PUT /api/appuser/users/5';
const SERVICE = 'PUT /api/apphome/activeServiceSet';
const policy = { content: '<p>terms</p>', version: 3 };

describe('SignInOffers', () => {
  let fixture: SessionFixture;
  const setUp = vi.fn();

  beforeEach(() => {
    fixture = new SessionFixture();
    fixture.answers = { [STAY]: ok, [ACCEPT]: ok, [SERVICE]: ok };
    // One spy serves the whole suite, so its calls must be cleared before each test.
    setUp.mockClear();
    localStorage.setItem('token', '"T1"');
  });

  // The deletion flag belongs inside the user, the other fields beside it. They are spread last,
  // so a test that passes its own user replaces the whole record.
  async function present(asks: { delFlg?: string } & Partial<LoginResult>, road: OfferingRoad = 'password') {
    const { delFlg, ...others } = asks;
    const result = { ...loginResult, policy, user: { ...loginResult.user, delFlg }, ...others };
    // This must finish while a question is still open, because the tests give their answers only
    // afterwards.
    await TestBed.inject(SignInOffers).present(road, result, setUp);
    await settle();
  }
  // The index follows the order in which the dialogs opened. Leaving the button out stands for
  // going back.
  async function answer(index: number, button?: 'left' | 'right' | 'cross') {
    fixture.dialogs[index].answer(button);
    await settle();
  }

  it('opens the shell once the user wants to stay and has accepted the new terms', async () => {
    await present({ delFlg: '1', policyFlg: '1', activeServiceTip: '1' });
    expect(fixture.dialogs.map(({ message }) => message)).toEqual(['是否取消注销申请？']);
    await answer(0, 'right');
    expect(fixture.dialogs[1]).toMatchObject({ title: '软件使用条款', content: policy.content });
    // Staying alone is not enough: until the terms are accepted, nothing is set up and the page
    // stays.
    expect([fixture.openPages, setUp.mock.calls.length]).toEqual([['LoginPage'], 0]);
    await answer(1, 'right');
    expect(fixture.sent).toEqual([{ request: STAY }, { request: ACCEPT, body: { policyVersion: 3 } }]);
    expect(fixture.stored('userPolicy')).toEqual(policy);
    expect([fixture.openPages, setUp.mock.calls.length]).toEqual([['LoginPage', 'TiroHomePage'], 1]);
    // The reply also asks for the after-sales offer, yet after these two questions no third dialog
    // may follow.
    expect(fixture.dialogs).toHaveLength(2);
  });

  // Closing the deletion question removes the token, while declining it with the left button keeps
  // it. Refusing the terms opens the sign-in page anew; going back leaves the pages alone.
  it.each([
    // what is asked, the answer, the pages then, the token then
    ['a user who leaves', { delFlg: '1' }, 'left', ['LoginPage'], 'T1'],
    ['a user who closes the question', { delFlg: '1' }, 'cross', ['LoginPage'], null],
    ['a user who refuses the terms', { policyFlg: '1' }, 'left', ['LoginPage', 'LoginPage'], 'T1'],
    ['a user who goes back', { policyFlg: '1' }, undefined, ['LoginPage'], 'T1'],
  ] as const)('lets nobody in: %s', async (_, asks, button, pages, token) => {
    await present(asks);
    await answer(0, button);
    expect([fixture.openPages, fixture.stored('token')]).toEqual([pages, token]);
    expect(setUp).not.toHaveBeenCalled();
  });

  it('ends the session of a user who closes the question, where one has begun', async () => {
    const session = TestBed.inject(SessionLife);
    // The session has to be on beforehand, or the check at the end would hold without anything
    // being ended.
    session.begin();
    await present({ delFlg: '1' }, 'identity');
    await answer(0, 'cross');
    expect(session.isOn).toBe(false);
  });

  it('asks a user without a name for the first profile', async () => {
    await present({ policyFlg: '1', user: { ...loginResult.user, realName: '' } });
    await answer(0, 'right');
    expect(fixture.openPages).toEqual(['LoginPage', 'PerfectInformationPage']);
  });

  it('lets nobody in when the service refuses the answer', async () => {
    fixture.answers = { [STAY]: { code: '500' } };
    await present({ delFlg: '1' });
    await answer(0, 'right');
    expect(fixture.openPages).toEqual(['LoginPage']);
  });

  // The service's reply is held back until another token is stored, as if a second sign-in had
  // overtaken this one. The late success must then neither set up a session nor open the shell.
  it.each([{ delFlg: '1' }, { policyFlg: '1' }])('sets no session up over a newer one: %o', async (asks) => {
    let reply!: (late: typeof ok) => void;
    const late = new Promise<typeof ok>((resolve) => (reply = resolve));
    fixture.answers = { [STAY]: late, [ACCEPT]: late };
    await present(asks);
    await answer(0, 'right');
    localStorage.setItem('token', '"T2"');
    reply(ok);
    await settle();
    expect([fixture.openPages, setUp.mock.calls.length]).toEqual([['LoginPage'], 0]);
  });

  it('lays the after-sales offer over the terms, however long they take to show', async () => {
    const dialogs = TestBed.inject(Dialogs);
    const { show } = dialogs;
    // Only the first dialog is delayed. An offer that did not wait for the terms would overtake
    // them and come first in the list.
    vi.spyOn(dialogs, 'show').mockImplementationOnce((options) => settle().then(() => show(options)));
    await present({ policyFlg: '1', activeServiceTip: '1' });
    expect(fixture.dialogs.map(({ title }) => title)).toEqual(['软件使用条款', '主动售后']);
  });

  // The two roads report opposite outcomes: password shows the service's message on success,
  // identity on failure. Declining is sent as well, with 1 instead of 2, but without a toast.
  it.each([
    ['password', '200', 'right', ['Done']],
    ['password', '500', 'right', []],
    ['identity', '200', 'right', []],
    ['identity', '500', 'right', ['Done']],
    ['password', '200', 'left', []],
  ] as const)(
    'offers the after-sales service over the shell: %s, %s, %s',
    async (road, code, button, toasts) => {
      fixture.answers = { [SERVICE]: { ...ok, code } };
      await present({ activeServiceTip: '1' }, road);
      // The shell is already open while the offer is still unanswered, so the answer cannot hold
      // up the sign-in.
      expect(fixture.openPages).toEqual(['LoginPage', 'TiroHomePage']);
      await answer(0, button);
      const activeServiceSet = button === 'right' ? '2' : '1';
      expect(fixture.sent).toEqual([{ request: SERVICE, body: { activeServiceSet } }]);
      expect(fixture.toasts).toEqual(toasts);
    },
  );

  // On the start road the same flag brings up no dialog, and the shell opens directly.
  it('offers no service when nobody asked to sign in', async () => {
    await present({ activeServiceTip: '1' }, 'start');
    expect([fixture.dialogs, fixture.openPages]).toEqual([[], ['LoginPage', 'TiroHomePage']]);
  });
});
