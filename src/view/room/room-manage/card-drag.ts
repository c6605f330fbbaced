import { DestroyRef, inject, signal } from '@angular/core';
import {
  type Rectangle,
  SCROLL_TIME,
  dropTarget,
  heldAt,
  scrollGoal,
} from '../../../services/rooms/drag-rules';
import type { PressPoint } from '../../../ui/long-press/long-press.directive';

/** Everything that a move needs, measured once. */
interface Held {
  card: HTMLElement;
  from: number;
  list: HTMLElement;
  appLeft: number;
  listHeight: number;
  /** Before the card, which lengthens the list when it is pulled beyond its end, has moved. */
  largest: number;
  rooms: Rectangle[];
  rest: Rectangle;
  now: Rectangle;
  /** Nothing until it has moved. */
  finger?: PressPoint;
}

/** Lets one card follow the finger over the list of rooms. Made while its page is being created. */
export class CardDrag {
  /** The room that would take the card now. */
  readonly receiving = signal<number | undefined>(undefined);
  /** The room that the held card comes from. */
  readonly giving = signal<number | undefined>(undefined);
  private held?: Held;
  /** The frame of the scroll step that runs. */
  private step?: number;

  constructor() {
    inject(DestroyRef).onDestroy(() => cancelAnimationFrame(this.step ?? 0));
  }

  press(card: HTMLElement, from: number, list: HTMLElement, rooms: HTMLElement[]): void {
    this.drop();
    const origin = list.getBoundingClientRect();
    const place = (element: Element): Rectangle => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return { left: left - origin.left, top: top - origin.top + list.scrollTop, width, height };
    };
    const rest = place(card);
    this.held = {
      card,
      from,
      list,
      appLeft: origin.left,
      listHeight: list.clientHeight,
      largest: list.scrollHeight - list.clientHeight,
      rooms: rooms.map(place),
      rest,
      now: rest,
    };
    card.classList.add('held');
    this.giving.set(from);
  }

  readonly dragCard = ({ x, y }: PressPoint): void => {
    const { held } = this;
    if (!held) return;
    const offset = held.list.scrollTop;
    held.finger = { x: x - held.appLeft, y };
    this.follow(offset);
    const goal = scrollGoal(held.now, { offset, largest: held.largest, height: held.listHeight });
    if (goal !== offset && this.step === undefined) this.scroll(held.list, offset, goal);
  };

  /** Puts the card back, and returns the room that takes its device. */
  drop(): number | undefined {
    const target = this.receiving();
    this.held?.card.classList.remove('held');
    this.held?.card.style.removeProperty('translate');
    this.held = undefined;
    this.giving.set(undefined);
    this.receiving.set(undefined);
    return target;
  }

  private follow(offset: number): void {
    const { held } = this;
    if (!held?.finger) return;
    held.now = heldAt(held.rest, held.finger, offset);
    // The card has a layer of its own, so moving it lays nothing out again.
    held.card.style.translate = `${held.now.left - held.rest.left}px ${held.now.top - held.rest.top}px`;
    this.receiving.set(dropTarget(held.now, held.from, held.rooms));
  }

  /** A step runs to its end, even after the drop. The card stays under the finger meanwhile. */
  private scroll(list: HTMLElement, start: number, goal: number): void {
    const began = performance.now();
    const advance = () => {
      const done = Math.min(1, (performance.now() - began) / SCROLL_TIME);
      list.scrollTop = start + (goal - start) * (1 - (1 - done) ** 3);
      this.follow(list.scrollTop);
      this.step = done < 1 ? requestAnimationFrame(advance) : undefined;
    };
    this.step = requestAnimationFrame(advance);
  }
}
