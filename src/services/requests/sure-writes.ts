import type { ResponseEnvelope } from '../../core/records/session';
import { timeoutValue } from './http.service';

/** Somebody else has changed the thing since it was read. */
export const STALE = '211';

/** The thing that is changed, as the service holds it. */
export interface WrittenThing<Thing> {
  /** Reads it anew. Nothing comes back when that fails, too. */
  read: () => Promise<Thing | undefined>;
  /** Takes over what was read, above all its stamp. What the user has typed or set stays. */
  take?: (now: Thing) => void;
}

export interface Write<T, Thing> {
  /** Sends the change with the stamp that was taken over last. Gets what was read before it, if that was needed. */
  send: (held?: Thing) => Promise<ResponseEnvelope<T> | undefined>;
  /** Whether the thing is as this change leaves it, whoever has made it so. */
  isDone: (now: Thing) => boolean;
  /** Further refusals that say only that the thing is not as the app believes: "is there already", "is gone". */
  stale?: readonly string[];
}

export interface WriteOutcome<T, Thing = unknown> {
  /** Go on as after a "200", with a reply or without. */
  isDone: boolean;
  /** What the service said, if it said anything. */
  reply?: ResponseEnvelope<T>;
  /** The thing as it is now, where it had to be read again. */
  held?: Thing;
}

/**
 * Changes one thing at the service. No answer is not a refusal: after a lost one, while one is still to come, and after
 * one that says that the thing was changed meanwhile, it is read again before anything else is sent, and what turns out
 * to be done is done.
 *
 *     private readonly writes = new SureWrites({ read: () => this.readRoom(), take: (room) => this.room.set(room) });
 *
 *     const { isDone, reply } = await this.writes.write({
 *       send: () => this.requests.rename(this.room(), name),
 *       isDone: (room) => room.groupName === name,
 *     });
 */
export class SureWrites<Thing> {
  /** An answer was lost since the last success, so that a refusal may speak of the app's own change. */
  private wasLost = false;
  /** Nobody knows what became of the last change. */
  private isOpen = false;
  /** When the changes that have no answer yet were sent. One of a session that has ended gets none. */
  private readonly sent = new Map<(now: Thing) => boolean, number>();

  constructor(private readonly thing: WrittenThing<Thing>) {}

  async write<T>({ send, isDone, stale = [] }: Write<T, Thing>): Promise<WriteOutcome<T, Thing>> {
    let held: Thing | undefined;
    if (this.isOpen || this.underWay.length) {
      held = await this.look();
      if (!held) return { isDone: false };
      if (isDone(held) && this.haveArrived(held)) return { isDone: true, held };
    }
    this.sent.set(isDone, Date.now());
    const reply = await send(held).catch(() => undefined);
    this.sent.delete(isDone);
    if (reply?.code === '200') {
      this.wasLost = false;
      return { isDone: true, reply };
    }
    const isStale = reply && [STALE, ...stale].includes(reply.code);
    const mayBeOwn = this.wasLost || this.underWay.length;
    if (reply && !isStale && !mayBeOwn) return { isDone: false, reply, held };
    this.wasLost ||= !reply;
    const now = await this.look();
    return { isDone: !!now && isDone(now), reply, held: now ?? held };
  }

  private get underWay() {
    return [...this.sent].filter(([, at]) => Date.now() - at < timeoutValue).map(([isDone]) => isDone);
  }

  /** While changes are under way, the thing may look done only because none of them has arrived. */
  private haveArrived(now: Thing): boolean {
    return this.underWay.every((isDone) => isDone(now));
  }

  private async look(): Promise<Thing | undefined> {
    const now = await this.thing.read().catch(() => undefined);
    this.isOpen = !now;
    if (now) this.thing.take?.(now);
    return now;
  }
}
