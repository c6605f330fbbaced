import { SureWrites, type Write, type WriteOutcome } from '../requests/sure-writes';

export type HomeId = number | string;

export interface HomeOutcome<T, Thing> extends WriteOutcome<T, Thing> {
  /** Why no reply came. */
  error?: unknown;
}

/** Sure writes to things of which every home has its own, for services that outlive a home. */
export class HomeWrites<Thing> {
  private readonly homes = new Map<string, SureWrites<Thing>>();

  constructor(private readonly read: (homeId: HomeId) => Promise<Thing | undefined>) {}

  async write<T>(homeId: HomeId, { send, ...rest }: Write<T, Thing>): Promise<HomeOutcome<T, Thing>> {
    let error: unknown;
    const sendAndNote = (held?: Thing) =>
      send(held).catch((reason: unknown) => {
        error = reason;
        return undefined;
      });
    const outcome = await this.of(homeId).write({ ...rest, send: sendAndNote });
    return { ...outcome, error };
  }

  private of(homeId: HomeId): SureWrites<Thing> {
    const known = this.homes.get(String(homeId));
    if (known) return known;
    const writes = new SureWrites({ read: () => this.read(homeId) });
    this.homes.set(String(homeId), writes);
    return writes;
  }
}
