import type { Track } from './track';

/** Pixels that a click may move. */
const SLACK = 5;
/** How long the track flies on after the mouse let go, in milliseconds of its last speed. */
const FLIGHT = 150;

interface Pull {
  mayStart: () => boolean;
  started: () => void;
  /** The track would come to rest here. */
  ended: (position: number, now: number) => void;
}

/** Lets a mouse pull a track, which browsers only offer to fingers. */
export function pullByMouse(track: Track, pull: Pull): void {
  const { element } = track;
  let from: { pointer: number; position: number } | undefined;
  let last: { pointer: number; now: number } | undefined;
  let speed = 0;

  element.addEventListener('dragstart', (event) => event.preventDefault());

  element.addEventListener('pointerdown', (event) => {
    if (event.pointerType !== 'mouse' || event.button !== 0 || !pull.mayStart()) return;
    from = { pointer: track.pointer(event), position: track.position };
  });

  element.addEventListener('pointermove', (event) => {
    if (!from) return;
    const pointer = track.pointer(event);
    if (last) {
      speed = (last.pointer - pointer) / Math.max(event.timeStamp - last.now, 1);
    } else {
      if (Math.abs(pointer - from.pointer) < SLACK) return;
      // From now on nothing under the mouse is clicked when it lets go.
      element.setPointerCapture(event.pointerId);
      element.classList.add('pulled');
      pull.started();
    }
    last = { pointer, now: event.timeStamp };
    track.moveTo(from.position + from.pointer - pointer, 'instant');
  });

  const letGo = ({ timeStamp }: PointerEvent) => {
    from = undefined;
    if (!last) return;
    const hasStopped = timeStamp - last.now > FLIGHT;
    last = undefined;
    pull.ended(track.position + (hasStopped ? 0 : speed * FLIGHT), timeStamp);
    speed = 0;
  };
  element.addEventListener('pointerup', letGo);
  element.addEventListener('pointercancel', letGo);
}
