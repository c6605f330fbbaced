const SLACK = 5;
/** How far a slide flies on after the mouse let go, in milliseconds of its last speed. */
const FLIGHT = 150;

/** Lets a mouse pull a scroller sideways, which browsers only offer to fingers. */
export function pullByMouse(
  track: HTMLElement,
  on: { mayPull: () => boolean; start: () => void; end: (left: number, now: number) => void },
): void {
  let from: { x: number; left: number } | undefined;
  let pulls = false;
  let last = { x: 0, at: 0 };
  let speed = 0;

  track.addEventListener('dragstart', (event) => event.preventDefault());

  track.addEventListener('pointerdown', ({ pointerType, button, clientX }) => {
    if (pointerType !== 'mouse' || button !== 0 || !on.mayPull()) return;
    from = { x: clientX, left: track.scrollLeft };
  });

  track.addEventListener('pointermove', ({ pointerId, clientX, timeStamp }) => {
    if (!from) return;
    if (!pulls) {
      if (Math.abs(clientX - from.x) < SLACK) return;
      pulls = true;
      // From now on nothing under the mouse is clicked when it lets go.
      track.setPointerCapture(pointerId);
      track.classList.add('pulled');
      on.start();
    } else {
      speed = (last.x - clientX) / Math.max(timeStamp - last.at, 1);
    }
    last = { x: clientX, at: timeStamp };
    track.scrollTo({ left: from.left + from.x - clientX, behavior: 'instant' });
  });

  const letGo = ({ timeStamp }: PointerEvent) => {
    from = undefined;
    if (!pulls) return;
    pulls = false;
    const rested = timeStamp - last.at > FLIGHT;
    on.end(track.scrollLeft + (rested ? 0 : speed * FLIGHT), timeStamp);
    speed = 0;
  };
  track.addEventListener('pointerup', letGo);
  track.addEventListener('pointercancel', letGo);
}
