/** In milliseconds, from the end of one tap to the beginning of the next. Nobody has read anything new by then. */
const TOO_SOON = 500;
/** A finger that taps twice strays no further than this, in pixels. */
const SPOT = 24;

/** A wheel that turns is the same wheel, whichever entry has come under the finger. */
const WHEEL = '[role=listbox]';
const CONTROL = 'button, a, label, input, textarea, [role], [tabindex]';

/**
 * A finger that taps twice has seen what was there at its first tap, and nothing that this one brought. So the second
 * does nothing, unless its control was there already and says what it said. A mouse is not so hasty, and neither are
 * keyboards and screen readers.
 */
export function ignoreHastyTaps(): void {
  let spot = { x: 0, y: 0 };
  /** The controls in reach of the finger when it first tapped, with their words. */
  let seen = new Map<Element, string>();
  let endOfTap = -Infinity;
  let isHasty = false;

  const hear = <K extends keyof WindowEventMap>(type: K, listener: (event: WindowEventMap[K]) => void) =>
    window.addEventListener(type, listener, { capture: true });

  hear('pointerdown', (press) => {
    const { clientX: x, clientY: y, timeStamp, pointerType, isPrimary } = press;
    if (!isPrimary) return;
    const control = controlOf(press.target as Element);
    const isSecond = timeStamp - endOfTap < TOO_SOON && Math.hypot(x - spot.x, y - spot.y) <= SPOT;
    isHasty = isSecond && pointerType !== 'mouse' && seen.get(control) !== wordsOf(control);
    if (isHasty) return swallow(press);
    spot = { x, y };
    seen = controlsAround(spot);
  });
  hear('pointerup', ({ isPrimary, timeStamp }) => {
    if (isPrimary) endOfTap = timeStamp;
  });
  // The finger has scrolled.
  hear('pointercancel', () => (endOfTap = -Infinity));
  hear('mousedown', (press) => isHasty && swallow(press));
  // A click of the keyboard has no count.
  hear('click', (click) => isHasty && click.detail > 0 && swallow(click));
}

function controlOf(part: Element): Element {
  return part.closest(WHEEL) ?? part.closest(CONTROL) ?? part;
}

/** A button that changes its words has become another. */
function wordsOf(control: Element): string {
  return control.matches('button, a') ? `${control.ariaLabel} ${control.textContent}` : '';
}

function controlsAround({ x, y }: { x: number; y: number }): Map<Element, string> {
  const steps = [-SPOT, 0, SPOT];
  const parts = steps.flatMap((right) =>
    steps.map((down) => document.elementFromPoint(x + right, y + down) ?? document.body),
  );
  const controls = new Set(parts.map(controlOf));
  return new Map([...controls].map((control) => [control, wordsOf(control)]));
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
