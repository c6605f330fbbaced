/*
 * Tests what a page inherits from `BaseComponent`, through a small page that makes the protected
 * methods callable. `open` puts substitutes in place of Ionic's loading indicator and of the
 * overlays, and these record into `indicators` and `dialogs`, which are reset before each test.
 * The last cases check `hasEmoji` by itself, without a page.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { BaseComponent, hasEmoji } from './base-component';
import { Overlay, Overlays } from './overlays/overlays';

/**
 * The header and the content are separate so that a test can tell which of them stays usable;
 * `main` appears only once `isDrawn` is set.
 */
@Component({
  template: `
    <div class="header"><button type="button">Back</button><span></span></div>
    @if (isDrawn()) {
      <main></main>
    }
  `,
})
class SomePage extends BaseComponent {
  readonly isDrawn = signal(false);
  readonly read = (request: Promise<unknown>) => this.whileReading(request);
  readonly load = (longest?: number) => this.showLoader(undefined, longest);
  readonly finish = () => this.hideLoader();
  readonly ask = () => this.showConfirm('Delete it?');
}

describe('A page', () => {
  let indicators: number;
  let dialogs: Overlay[];

  function open() {
    // Presenting adds one and dismissing takes one away, so the number is that of the indicators
    // now showing.
    const indicator = { present: async () => indicators++, dismiss: async () => indicators-- };
    // `push` returns the new length, so one less is the index of the overlay just added.
    const show = () => dialogs[dialogs.push(new Overlay('dialog')) - 1];
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: LoadingController, useValue: { create: async () => indicator } },
        { provide: Overlays, useValue: { show } },
      ],
    });
    return TestBed.createComponent(SomePage);
  }

  beforeEach(() => {
    indicators = 0;
    dialogs = [];
  });
  // Fake time must not reach the next test, which may wait with `expect.poll`.
  afterEach(() => void vi.useRealTimers());

  it('shows one loading indicator, until it is left', async () => {
    const { componentInstance: page, nativeElement } = open();
    page.load();
    page.load();
    await expect.poll(() => indicators).toBe(1);
    // No navigation runs here, so the events that Ionic would send are sent by hand; leaving is
    // what hides the indicator.
    for (const life of ['ionViewWillEnter', 'ionViewWillLeave']) nativeElement.dispatchEvent(new Event(life));
    await expect.poll(() => indicators).toBe(0);
  });

  it('ends each indicator by its own limit, and by no answer or limit of an earlier one', async () => {
    const { componentInstance: page, nativeElement } = open();
    vi.useFakeTimers();
    let answer!: (reply?: unknown) => void;
    const reading = page.read(new Promise((resolve) => (answer = resolve)));
    vi.advanceTimersByTime(30_000);
    // The first indicator has reached its limit at 30 s. This second one ends at once, and its
    // limit would have fallen at 60 s. The third begins at 40 s and must last until 70 s, past
    // both that old limit and the late answer to the first request.
    page.load();
    page.finish();
    vi.advanceTimersByTime(10_000);
    page.load();
    answer();
    await reading;
    vi.advanceTimersByTime(29_999);
    expect(nativeElement.inert).toBe(true);
    vi.advanceTimersByTime(1);
    expect(nativeElement.inert).toBe(false);
  });

  it('can be left while it only reads, but not be used', async () => {
    const fixture = open();
    const page: HTMLElement = fixture.nativeElement;
    // Tells for the button, the span and `main`, in the order of the page, whether each lies
    // outside everything inert.
    const free = () =>
      [...page.querySelectorAll('button, span, main')].map((part) => !part.closest('[inert]'));
    let answer!: (reply?: unknown) => void;
    const reading = fixture.componentInstance.read(new Promise((resolve) => (answer = resolve)));
    fixture.componentInstance.isDrawn.set(true);
    await fixture.whenStable();
    await expect.poll(() => page.querySelector('app-reading-mark')).toBeTruthy();
    // Only the button stays usable. `main` was drawn after the reading began and is covered all
    // the same.
    expect(free()).toEqual([true, false, false]);
    answer();
    await reading;
    expect([free(), page.querySelector('app-reading-mark')]).toEqual([[true, true, true], null]);
  });

  it('takes its question along when it goes', async () => {
    const fixture = open();
    const answer = fixture.componentInstance.ask();
    await expect.poll(() => dialogs, { timeout: 4000 }).toHaveLength(1);
    // Nobody answers the question; destroying the page settles it as a no, so the caller is not
    // left waiting.
    fixture.destroy();
    expect(await answer).toBe(false);
  });

  it.each([
    ['客厅-2(Ａ１b)', undefined],
    ['', undefined],
    ['my room', ' '],
    ['a__b!', '__'],
    ['书房（东）', '（'],
    ['家😀', '😀'],
  ])('finds in the name "%s" what it may not hold', (name, found) => {
    // Only the first unbroken run comes back: "a__b!" gives "__" and not the "!". Full-width
    // letters and digits pass, full-width brackets do not.
    expect(hasEmoji(name)).toBe(found);
  });
});
