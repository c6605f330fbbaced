/*
 * Walks the phone number page through its three outcomes: nothing typed, number declined, number
 * confirmed. Only the last may open the code page.
 */
import { openPage } from '../../testing/open-page';
import { SessionFixture, settle } from '../../testing/session-fixture';
import { ForgetPasswordPage } from './forget-password.page';

describe('ForgetPasswordPage', () => {
  it('goes on once the phone number is confirmed', async () => {
    const fixture = new SessionFixture();
    const page = await openPage(ForgetPasswordPage);
    await page.press('FORGET_PWD.NEXT');
    expect(fixture.dialogs).toHaveLength(0);

    await page.type('FORGET_PWD.MOBINUM', '13800138000');
    await page.press('FORGET_PWD.NEXT');
    // Left is the cancelling button. The declined dialog stays in the fixture's list, so the next
    // one is at index 1.
    fixture.dialogs[0].answer('left');
    await settle();
    await page.press('FORGET_PWD.NEXT');
    expect(fixture.openPages).toEqual(['LoginPage']);
    expect(fixture.dialogs[1].message).toContain('+86   13800138000');
    fixture.dialogs[1].answer('right');
    await settle();
    expect(fixture.openPages).toEqual(['LoginPage', 'ForgetPwdCodePage']);
  });
});
