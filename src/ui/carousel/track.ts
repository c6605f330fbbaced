/** The same measures, named for each direction a track can run in. */
const DIRECTIONS = {
  across: {
    scroll: 'scrollLeft',
    start: 'offsetLeft',
    length: 'offsetWidth',
    room: 'clientWidth',
    pointer: 'clientX',
    to: 'left',
  },
  down: {
    scroll: 'scrollTop',
    start: 'offsetTop',
    length: 'offsetHeight',
    room: 'clientHeight',
    pointer: 'clientY',
    to: 'top',
  },
} as const;

/** The scroller that carries the slides, measured along the way it runs. */
export class Track {
  private readonly names;
  /** The next frame of a glide. */
  private frame?: number;

  constructor(
    readonly element: HTMLElement,
    direction: keyof typeof DIRECTIONS,
    /** Whether the chosen slide stands in the middle. */
    private readonly isCentred: boolean,
  ) {
    this.names = DIRECTIONS[direction];
  }

  get position(): number {
    return this.element[this.names.scroll];
  }

  get room(): number {
    return this.element[this.names.room];
  }

  pointer(event: PointerEvent): number {
    return event[this.names.pointer];
  }

  get isGliding(): boolean {
    return this.frame !== undefined;
  }

  moveTo(position: number, behavior?: ScrollBehavior): void {
    this.stopGliding();
    this.scrollTo(position, behavior);
  }

  /** Moves frame by frame, because the browser's own scrolling cannot be told how long to take. */
  glideTo(position: number, time: number, arrived: () => void): void {
    this.stopGliding();
    this.element.classList.add('gliding');
    const from = this.position;
    const start = performance.now();
    const step = () => {
      const done = Math.min((performance.now() - start) / time, 1);
      this.scrollTo(from + (position - from) * (1 - (1 - done) ** 3), 'instant');
      // One more frame at the end, in which the last step is heard.
      this.frame = requestAnimationFrame(done < 1 ? step : () => (this.stopGliding(), arrived()));
    };
    step();
  }

  stopGliding(): void {
    if (this.frame === undefined) return;
    cancelAnimationFrame(this.frame);
    this.frame = undefined;
    this.element.classList.remove('gliding');
  }

  /** Where the track stands when this slide has the place of the chosen one. */
  positionOf(slide: HTMLElement): number {
    const before = this.isCentred ? (this.room - slide[this.names.length]) / 2 : 0;
    return slide[this.names.start] - before;
  }

  nearest(slides: readonly HTMLElement[], position: number): number {
    const ways = slides.map((slide) => Math.abs(this.positionOf(slide) - position));
    return ways.indexOf(Math.min(...ways));
  }

  private scrollTo(position: number, behavior?: ScrollBehavior): void {
    this.element.scrollTo({ [this.names.to]: position, behavior });
  }
}
