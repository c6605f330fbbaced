import type { ResponseEnvelope } from '../../core/records/session';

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
  /** Sends the change with the stamp that was taken over last. */
  send: () => Promise<ResponseEnvelope<T> | undefined>;
  /** Whether the thing is as this change leaves it, whoever has made it so. */
  isDone: (now: Thing) => boolean;
  /** Further refusals that say only that the thing is not as the app believes: "is there already", "is gone". */
  stale?: readonly string[];
}

export interface WriteOutcome<T> {
  /** Go on as after a "200", with a reply or without. */
  isDone: boolean;
  /** What the service said, if it said anything. */
  reply?: ResponseEnvelope<T>;
}

/**
 * Changes one thing at the service. No answer is not a refusal: after a lost one, and after one that says that the
 * thing was changed meanwhile, it is read again before anything else is sent, and what turns out to be done is done.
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

  constructor(private readonly thing: WrittenThing<Thing>) {}

  async write<T>({ send, isDone, stale = [] }: Write<T, Thing>): Promise<WriteOutcome<T>> {
    if (this.isOpen) {
      const now = await this.look();
      if (!now || isDone(now)) return { isDone: !!now };
    }
    const reply = await send().catch(() => undefined);
    if (reply?.code === '200') {
      this.wasLost = false;
      return { isDone: true, reply };
    }
    const isStale = reply && [STALE, ...stale].includes(reply.code);
    if (reply && !isStale && !this.wasLost) return { isDone: false, reply };
    this.wasLost ||= !reply;
    const now = await this.look();
    return { isDone: !!now && isDone(now), reply };
  }

  private async look(): Promise<Thing | undefined> {
    const now = await this.thing.read().catch(() => undefined);
    this.isOpen = !now;
    if (now) this.thing.take?.(now);
    return now;
  }
}
