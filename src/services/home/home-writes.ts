import type { ResponseEnvelope } from '../../core/records/session';
import { SureWrites, type Write, type WriteOutcome } from '../requests/sure-writes';

export type HomeId = number | string;

export interface HomeWrite<T, Thing> extends Omit<Write<T, Thing>, 'send'> {
  /** Gets what was read before this change was sent, if it had to be read. */
  send: (held: Thing | undefined) => Promise<ResponseEnvelope<T> | undefined>;
}

export interface HomeOutcome<T, Thing> extends WriteOutcome<T> {
  /** What had to be read again. */
  held?: Thing;
  /** Why no reply came. */
  error?: unknown;
}

interface Home<Thing> {
  writes: SureWrites<Thing>;
  held?: Thing;
}

/** Sure writes to things of which every home has its own, for services that outlive a home. */
export class HomeWrites<Thing> {
  private readonly homes = new Map<string, Home<Thing>>();

  constructor(private readonly read: (homeId: HomeId) => Promise<Thing | undefined>) {}

  async write<T>(homeId: HomeId, { send, ...rest }: HomeWrite<T, Thing>): Promise<HomeOutcome<T, Thing>> {
    const home = this.of(homeId);
    home.held = undefined;
    let error: unknown;
    const sendAndNote = () =>
      send(home.held).catch((reason: unknown) => {
        error = reason;
        return undefined;
      });
    const outcome = await home.writes.write({ ...rest, send: sendAndNote });
    return { ...outcome, held: home.held, error };
  }

  private of(homeId: HomeId): Home<Thing> {
    const known = this.homes.get(String(homeId));
    if (known) return known;
    const take = (held: Thing) => void (home.held = held);
    const home: Home<Thing> = { writes: new SureWrites({ read: () => this.read(homeId), take }) };
    this.homes.set(String(homeId), home);
    return home;
  }
}
