/*
 * Checks where the button at the foot of the virtual room leads: to the sign-in, to adding a
 * device, or to creating a home. Each test prepares the session and the phone, presses the button
 * by its translation key and compares the pages that are then open.
 */
import { TestBed } from '@angular/core/testing';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { CurrentHome } from '../../services/home/current-home';
import { openPage } from '../../testing/open-page';
import { SessionFixture, settle } from '../../testing/session-fixture';
import { VirtualPage } from './virtual.page';

describe('the end of the virtual experience', () => {
  // A stored login is what sets these cases apart from the first test.
  function signedIn(phone: 'android' | 'ios') {
    const fixture = new SessionFixture(phone);
    localStorage.setItem('userLogin', '{"phoneNo":"13900139000"}');
    return fixture;
  }

  it('is the sign-in for somebody who has never signed in', async () => {
    const fixture = new SessionFixture();
    StaticVariable.isShowModel = true;
    fixture.pages.push({ name: 'TiroHomePage' });
    await (await openPage(VirtualPage, { flag: 3 })).press('VIRTUAL.VIRTUAL_2');
    // The sign-in replaces the pages below it, and show mode is over.
    expect([fixture.openPages, StaticVariable.isShowModel]).toEqual([['LoginPage'], false]);
  });

  it('is a first device for somebody who has a home', async () => {
    const fixture = signedIn('android');
    const homeDetail = { homeId: 12 } as HomeDetail;
    TestBed.inject(CurrentHome).write(homeDetail);
    StaticVariable.currentHomeId = 12;
    await (await openPage(VirtualPage, { flag: 3 })).press('VIRTUAL.VIRTUAL_2');
    // Skips the page at the bottom of the stack, which was there before the press.
    expect(fixture.pages.slice(1)).toEqual([{ name: 'BindingPage', params: { homeId: 12, homeDetail } }]);
  });

  // Without a usable location the new home gets defaultAddress 1, and on iOS it also gets newUser
  // 1. The last row has both.
  it.each([
    ['android', {}, {}],
    ['android', { locationServices: false }, { defaultAddress: 1 }],
    ['ios', { location: 'WhenInUse' }, { newUser: 1 }],
    ['ios', { location: 'Denied' }, { defaultAddress: 1, newUser: 1 }],
  ] as const)('is a new home on %s with %j', async (phone, state, params) => {
    const fixture = signedIn(phone);
    Object.assign(fixture.phone, state);
    await (await openPage(VirtualPage, { flag: 0 })).press('VIRTUAL.VIRTUAL_3');
    // Not each row raises a dialog, hence the optional call.
    fixture.dialogs[0]?.answer('left');
    await settle();
    expect(fixture.pages.slice(1)).toEqual([{ name: 'FamilyAddPage', params }]);
  });
});
