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

  moveTo(position: number, behavior?: ScrollBehavior): void {
    this.element.scrollTo({ [this.names.to]: position, behavior });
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
}
