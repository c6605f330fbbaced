/*
 * Checks the month arithmetic on its own, then the rendered calendar with only the HTTP service
 * replaced. The component tests go through the real score reading, so they cover the requested
 * address and the parsing of replies too. Each one reads before it taps, because reading is what
 * renders.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { HttpService } from '../../services/requests/http.service';
import { CalendarComponent, type CalendarOption } from './calendar.component';
import { monthGrid, neighbourMonth } from './month-grid';

/**
 * With a time and no zone the text is taken as local midnight, as the grid's cells are. A bare
 * date would be parsed as UTC and could fall on the day before.
 */
const day = (text: string) => new Date(`${text}T00:00`);

describe('the grid of a month', () => {
  // February 2026 starts on a Sunday and has 28 days, so it fills exactly 4 weeks. March 2026
  // starts on a Sunday too, but with weeks from Monday that day ends a row of its own, which makes
  // 6.
  it.each([
    ['2026-06-10', 0, 5, '2026-05-31', '2026-07-04'],
    ['2026-06-10', 1, 5, '2026-06-01', '2026-07-05'],
    ['2026-02-10', 0, 4, '2026-02-01', '2026-02-28'],
    ['2026-03-10', 1, 6, '2026-02-23', '2026-04-05'],
  ] as const)('around %s, from weekday %i, has %i weeks', (date, start, weeks, first, last) => {
    const grid = monthGrid(day(date), start, []);
    expect([grid.length, grid[0][0].time, grid.at(-1)![6].time]).toEqual([weeks, day(first), day(last)]);
  });

  // From March 31 a plain step back would ask for February 31 and overflow into March.
  it.each([
    ['2026-03-31', -1, '2026-02-28'],
    ['2026-01-31', 1, '2026-02-28'],
    ['2026-01-15', -1, '2025-12-01'],
    ['2025-12-15', 1, '2026-01-01'],
  ] as const)('leads from %s by %i to %s', (from, by, to) => {
    expect(neighbourMonth(day(from), by)).toEqual(day(to));
  });
});

describe('the calendar', () => {
  const httpGet = vi.fn();

  function shown(option: CalendarOption) {
    // The mock is shared by all tests, so earlier calls and answers must go first.
    httpGet.mockReset();
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: HttpService, useValue: { httpGet } }],
    });
    const fixture = TestBed.createComponent(CalendarComponent);
    const data = [{ date: day('2026-03-02'), value: 1200.27 }];
    fixture.componentRef.setInput('inputOption', {
      currentTime: day('2026-03-04'),
      themeName: 'modal',
      data,
      ...option,
    });
    const element: HTMLElement = fixture.nativeElement;
    return {
      tap: (name: string) => element.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click(),
      sign: () => element.querySelector<HTMLElement>('app-not-loaded button'),
      /** The title, and the days that have a value. */
      async read() {
        // Lets settled promises run their follow-ups before the view is drawn.
        await new Promise((resolve) => setTimeout(resolve));
        fixture.detectChanges();
        const days = [...element.querySelectorAll('.badge')].map((badge) => badge.parentElement!);
        return [
          element.querySelector('h2')!.textContent!.trim(),
          ...days.map((one) => one.getAttribute('aria-label')),
        ];
      },
    };
  }

  it('draws another month at once, and fills in only the scores of the month that still shows', async () => {
    const calendar = shown({ homeId: 7, mac: 'C4:01', showStar: true });
    // Resolvers in the order of the requests: 0 is February, 1 is January. The test can thus
    // answer them the other way round.
    const replies: ((scoreList: object[]) => void)[] = [];
    httpGet.mockImplementation(
      () =>
        new Promise((resolve) =>
          replies.push((scoreList) => resolve({ code: '200', data: { report: { scoreList } } })),
        ),
    );
    await calendar.read();
    calendar.tap('上个月');
    expect(await calendar.read()).toEqual(['2026.2']);
    expect(httpGet.mock.lastCall![0]).toMatch(
      /\/7\/smartbedroom\/C4:01\/sleepreport\?type=MONTH&date=2026-02-01$/,
    );
    calendar.tap('上个月');
    // The three dates come as dashed text, slashed text and milliseconds, and all must find their
    // cell. Both scores of 91 are marked best, as a tie has no single winner.
    replies[1]([
      { date: '2026-01-05', score: 91 },
      { date: '2026/01/06', score: 70 },
      { date: day('2026-01-07').getTime(), score: 91 },
    ]);
    // February's late reply must change nothing, since January has replaced the option it was
    // asked for.
    replies[0]([{ date: '2026-02-01', score: 99 }]);
    expect(await calendar.read()).toEqual(['2026.1', '1月5日 91 最佳', '1月6日 70', '1月7日 91 最佳']);
  });

  it.each([
    ['refused', () => Promise.resolve({ code: '500', data: null })],
    ['lost', () => Promise.reject(new Error())],
  ])('says of a month whose scores were %s that they did not load, and asks again', async (_how, answer) => {
    const calendar = shown({ homeId: 7, mac: 'C4:01' });
    httpGet.mockImplementation(answer);
    // The given month needs no request, so the failing mock is not felt yet. The read is awaited
    // first in the list, so the sign is looked up in the fresh view.
    expect([await calendar.read(), calendar.sign()]).toEqual([['2026.3', '3月2日 1,200.3'], null]);
    calendar.tap('上个月');
    expect([await calendar.read(), !!calendar.sign()]).toEqual([['2026.2'], true]);
    const scoreList = [{ date: '2026-02-03', score: 80 }];
    httpGet.mockResolvedValue({ code: '200', data: { report: { scoreList } } });
    // The sign's button repeats the request for the month that shows, now with a good answer.
    calendar.sign()!.click();
    expect([await calendar.read(), calendar.sign()]).toEqual([['2026.2', '2月3日 80'], null]);
  });

  it('asks for nothing without a pillow, and has values only in the month that it was given', async () => {
    const calendar = shown({});
    expect(await calendar.read()).toEqual(['2026.3', '3月2日 1,200.3']);
    calendar.tap('上个月');
    expect(await calendar.read()).toEqual(['2026.2']);
    // Lands on March 31, not on the 4th; the given values return because only the month is
    // compared.
    calendar.tap('下个月');
    expect(await calendar.read()).toEqual(['2026.3', '3月2日 1,200.3']);
    expect(httpGet).not.toHaveBeenCalled();
  });
});
