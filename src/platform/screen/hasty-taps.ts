import { timeOfComing } from '../../core/navigation/page-life';

/** In milliseconds: what has come into sight later than that, nobody has read. */
const UNREAD = 500;
/** In milliseconds: whoever goes on tapping what leads through pages need not read them first. */
const GOES_ON = 300;
/** In milliseconds, from the end of one tap to the beginning of the next: what a tap has changed, nobody has read. */
const TOO_SOON = 500;
/** A finger that taps twice strays no further than this, in pixels. */
const SPOT = 24;

/** A wheel that turns is the same wheel, whichever entry has come under the finger. */
const WHEEL = '[role=listbox]';
const CONTROL = 'button, a, label, input, textarea, [role], [tabindex]';
/** A sign, such as the arrow back, or a button that is marked so. Words, such as "Finish", mean their own page. */
const LEADS_ON = 'button[aria-label], .leads-on';
const DIALOG = 'ion-modal.dialog, ion-modal.sheet';
const COVER = 'ion-loading';

/** The last tap that did something. */
interface Tap {
  x: number;
  y: number;
  began: number;
  ended: number;
  /** Of the control itself. */
  words: string;
  /** The controls in reach of the finger, with their words. */
  seen: Map<Element, string>;
}

/**
 * A finger that taps twice has seen what was there at its first tap, and nothing that has come since. So for a moment a
 * tap at the same spot does nothing on a page or a dialog that has just come, nor on a control that the last tap
 * brought. A tap that did nothing counts for nothing. A mouse is not so hasty, and neither are keyboards and screen
 * readers.
 */
export function ignoreHastyTaps(): void {
  let last: Tap | undefined;
  let isHasty = false;
  let counts = false;

  const hear = <K extends keyof WindowEventMap>(type: K, listener: (event: WindowEventMap[K]) => void) =>
    window.addEventListener(type, listener, { capture: true });

  hear('pointerdown', (press) => {
    if (!press.isPrimary) return;
    isHasty = press.pointerType !== 'mouse' && !!last && comesTooSoon(press, last);
    counts = !isHasty && reachesControl(press.target as Element);
    if (isHasty) return swallow(press);
    if (!counts) return;
    const { clientX: x, clientY: y, timeStamp } = press;
    const words = wordsOf(controlOf(press.target as Element));
    last = { x, y, began: timeStamp, ended: timeStamp, words, seen: controlsAround(press) };
  });
  hear('pointerup', ({ isPrimary, timeStamp }) => {
    if (isPrimary && last && counts) last.ended = timeStamp;
  });
  const forget = () => (last = undefined);
  // The finger has scrolled.
  hear('pointercancel', forget);
  // The back key, and not that tap, brings what comes now.
  window.addEventListener('ionBackButton', forget, { capture: true });
  hear('mousedown', (press) => isHasty && swallow(press));
  // A click of the keyboard has no count.
  hear('click', (click) => isHasty && click.detail > 0 && swallow(click));
}

function comesTooSoon({ target, clientX, clientY, timeStamp }: PointerEvent, last: Tap): boolean {
  if (Math.hypot(clientX - last.x, clientY - last.y) > SPOT) return false;
  const control = controlOf(target as Element);
  const words = wordsOf(control);
  const came = timeOfComing(control.closest('.ion-page'));
  if (came > last.began) {
    const goesOn = control.matches(LEADS_ON) && words === last.words && !control.closest(DIALOG);
    return timeStamp - came < (goesOn ? GOES_ON : UNREAD);
  }
  return timeStamp - last.ended < TOO_SOON && last.seen.get(control) !== words;
}

function reachesControl(part: Element): boolean {
  return !!part.closest(CONTROL) && !part.closest(COVER);
}

function controlOf(part: Element): Element {
  return part.closest(WHEEL) ?? part.closest(CONTROL) ?? part;
}

/** A button that changes its name has become another. One that has a label may say below it how it is set. */
function wordsOf(control: Element): string {
  return control.matches('button, a') ? (control.ariaLabel ?? control.textContent) : '';
}

/** Among them the one that was tapped: a browser may give a touch to what lies beside it. */
function controlsAround({ target, clientX, clientY }: PointerEvent): Map<Element, string> {
  // So close that no tick box lies between them.
  const steps = [-SPOT, -SPOT / 3, SPOT / 3, SPOT];
  const parts = steps.flatMap((right) =>
    steps.map((down) => document.elementFromPoint(clientX + right, clientY + down) ?? document.body),
  );
  const controls = new Set([target as Element, ...parts].map(controlOf));
  return new Map([...controls].map((control) => [control, wordsOf(control)]));
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
