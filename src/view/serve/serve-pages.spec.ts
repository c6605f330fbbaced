/*
 * Tests the service pages against a `SessionFixture`, whose `answers` take the place of the
 * server. The cases cover the hotline, the sorting of status codes into tabs, the progress on the
 * two detail pages, and the guard against a second cancellation. The detail pages read their
 * record on init, so `serverSays` has to come before `openPage`.
 */
import { TestBed } from '@angular/core/testing';
import type { ServiceOrder } from '../../core/records/service-order';
import { settings } from '../../core/settings';
import { Links } from '../../platform/other-apps/links';
import { StorageService } from '../../services/storage.service';
import { openPage } from '../../testing/open-page';
import { SessionFixture, settle } from '../../testing/session-fixture';
import '../../ui/picture/common-pictures';
import { REPAIR_TABS, cardsOn } from './repair-orders/repair-tabs';
import { ServiceSchedulePage } from './repair-orders/service-schedule.page';
import { ReserveDetailPage } from './reservations/reserve-detail.page';
import { ServePage } from './serve.page';

const row = (wb_status_code: string) => ({ wb_id: '7', order_id: 'WX1', wb_status_code }) as ServiceOrder;
/**
 * Takes off the first `SERVE.` of each text, so that the expectations can name the bare keys.
 */
const texts = (page: HTMLElement, selector: string) =>
  [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.trim().replace('SERVE.', ''));

describe('the service pages', () => {
  let fixture: SessionFixture;
  // The empty `code` comes first, so that a reply may override it. The answer holds until the test
  // sets another one.
  const serverSays = (reply: object) =>
    (fixture.answers['GET /REZIVOR/WxHttpAction.action'] = { code: '', ...reply });

  // `void` keeps the value of the assignment from being returned to the test runner, which gives a
  // meaning to what a hook returns.
  beforeEach(() => void (fixture = new SessionFixture()));

  it('dial the hotline of the last sign-in, or else the built-in one', async () => {
    const dial = vi.spyOn(TestBed.inject(Links), 'dial').mockReturnValue();
    const hotline = (await openPage(ServePage)).element.querySelector<HTMLElement>('.hotline')!;
    hotline.click();
    TestBed.inject(StorageService).set('serviceTel', '400-111-2222');
    // The same element is clicked again without reopening the page, so the number has to be looked
    // up at the click.
    hotline.click();
    expect(dial.mock.calls).toEqual([[settings.defaultHotline], ['400-111-2222']]);
  });

  // Each text is a tab, a status and a notice; a tab that does not list the order adds none. Code
  // `-1` has its notice under `all` too, code `0` only under `accept`. Code `18` belongs to no
  // group, so it appears under `all` without a status.
  it.each([
    ['-1', ['all ACCEPTANCE APPLY', 'accept ACCEPTANCE APPLY']],
    ['0', ['all ACCEPTANCE', 'accept ACCEPTANCE APPLY']],
    ['4', ['all IN_SERVE', 'service IN_SERVE REPAIR_ENGINEER']],
    ['100', ['all TO_BE_EVALUATED', 'estimate FINISH']],
    ['18', ['all']],
  ])('list a repair of code %s as %j', (code, shown) => {
    const cards = REPAIR_TABS.flatMap((tab) =>
      cardsOn(tab, [row(code)]).map(({ status, notice }) => [tab, status, notice].join(' ').trim()),
    );
    expect(cards.map((card) => card.replaceAll('SERVE.', ''))).toEqual(shown);
  });

  it.each([
    [{ flag: 1, wb_status_code: '52' }, ['TO_BE_EVALUATED', 'SERVE_EVALUATED']],
    [{ flag: 1, wb_status_code: '100' }, ['TO_BE_EVALUATED']],
    [{ flag: 2, wb_status_code: '20' }, []],
  ])('show the progress %j by the reply, not by the row', async (reply, shown) => {
    serverSays(reply);
    // The row says `3` in each case, so the expected texts can only come from the reply.
    const { element } = await openPage(ServiceSchedulePage, { item: row('3') });
    // The row has a `wb_id` of `7` as well, but the query must leave that empty and name the order
    // by its `order_id`.
    expect(fixture.sent[0].request).toContain('&wb_id=&order_id=WX1&');
    expect(texts(element, '.state h2, .footer .button')).toEqual(shown);
  });

  // The number is how many stages are marked as reached, not an index: code `100` reaches none.
  it.each([
    ['-1', 1, ['APPOINTMENT_APPLICATION_SUCCESS', 'GUIDING_CALL', 'ONLINE_GUIDING']],
    ['3', 3, ['GUIDING_CALL']],
    ['51', 4, ['CANCEL_SERVE']],
    ['100', 0, []],
  ])('show a reservation of code %s at stage %i with %j', async (wb_status_code, stages, shown) => {
    serverSays({ flag: '1', wb_status_code });
    const { element } = await openPage(ReserveDetailPage, { serviceType: '2' });
    expect(texts(element, '.reached')).toHaveLength(stages);
    expect(texts(element, '.notice, .footer .button')).toEqual(shown);
  });

  it('offer no second cancellation while the first one is on its way', async () => {
    serverSays({ flag: '1', wb_status_code: '0' });
    const page = await openPage(ReserveDetailPage, { serviceType: '2' });
    let refuse!: (reply: { code: string; flag: string }) => void;
    // Handing out `resolve` as `refuse` lets the test decide when the answer arrives, which holds
    // the cancellation open for the second press.
    fixture.answers['GET /REZIVOR/WxHttpAction.action'] = new Promise((resolve) => (refuse = resolve));
    await page.press('SERVE.ONLINE_GUIDING');
    fixture.dialogs[0].answer('right');
    await settle();
    await page.press('SERVE.ONLINE_GUIDING');
    expect(fixture.dialogs).toHaveLength(1);

    refuse({ code: '', flag: '0' });
    await settle();
    // The refusal has left the page open and ended the busy state, so this third press asks again
    // and brings the dialogs to 2.
    await page.press('SERVE.ONLINE_GUIDING');
    expect([fixture.toasts, fixture.dialogs.length]).toEqual([['RESERVE_DETAIL.TOAST_2'], 2]);
  });
});
