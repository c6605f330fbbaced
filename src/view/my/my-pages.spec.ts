/*
 * Tests two pages against a session fixture that gives the answers and records requests, toasts
 * and open pages. One test counts the 'device' events that creating `MyPage` sends; the other
 * follows a language from the request to the stored setting and the closed page.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { StorageService } from '../../services/storage.service';
import { SessionFixture, loginResult } from '../../testing/session-fixture';
import { MyPage } from './my.page';
import { TranslateListPage } from './settings/translate-list.page';

describe('The pages of the fifth tab', () => {
  let app: SessionFixture;
  beforeEach(() => {
    app = new SessionFixture();
    TestBed.inject(StorageService).set('logininfo', loginResult);
  });

  it.each([
    [TABS.mine, 1],
    [TABS.home, 0],
  ])('stop the dashboard only when the user is not back on it: tab %d', (tab, times) => {
    const stop = vi.fn();
    TestBed.inject(EventBus).subscribe('device', stop);
    // The tab must be chosen before the page is created, because the page looks at it in its
    // constructor.
    TestBed.inject(Tabs).select(tab);
    TestBed.createComponent(MyPage);
    expect(stop).toHaveBeenCalledTimes(times);
  });

  it('save a language, and answer in the one that the phone speaks', async () => {
    const saved = { code: '200', message: '修改成功', messageEn: 'Saved' };
    app.answers['PUT /api/appuser/users/5'] = saved;
    app.phone.preferredLanguage = 'en-GB';
    // Gives `closePage` a page to close, which leaves 'LoginPage' as the only open one.
    app.pages.push({ name: 'TranslateListPage' });
    await TestBed.createComponent(TranslateListPage).componentInstance.languageChoose('auto');
    // The service is sent the choice itself, 'auto', and not the language it leads to; only the
    // toast shows that this was English.
    expect(app.sent.map(({ body }) => body)).toEqual([{ language: 'auto' }]);
    expect([app.toasts, app.stored('translate'), app.openPages]).toEqual([['Saved'], 'auto', ['LoginPage']]);
  });
});
