import { hear } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { PlcSimpleTimerParam } from '../../core/records/command';
import type { PlcRecord } from '../../core/records/home';
import { Timers } from '../../core/timers';
import { type PlcCard, TIMED_WAYS, type TimedWay } from './device-card';

/** A phone that sleeps may stop the time; and a browser cannot wait for weeks. */
const LONGEST_WAIT = 3_600_000;

type Timer = Omit<PlcSimpleTimerParam, 'homeId'>;

const keyOf = ({ plcCode, timerNo, timerSimpleTime }: Timer) => `${plcCode} ${timerNo} ${timerSimpleTime}`;

/**
 * The simple timers that cards show. Each goes from its card with its time, whatever its way does by then, and goes
 * at once when the service is known not to have it. Made while whoever shows the cards is being created.
 */
export class RunningTimers {
  private readonly timers = new Timers();
  /** How far the service's clock is ahead of the phone's. */
  private ahead = 0;
  /** Cards that were asked for before may still come with them. */
  private readonly gone = new Set<string>();
  private readonly ranOut = new Set<string>();

  /** `renew` puts other cards in the place of those that show. `onEnd` hears when the time of one of them is up. */
  constructor(
    private readonly renew: (change: (card: PlcCard) => PlcCard) => void,
    private readonly onEnd?: () => void,
  ) {
    hear('reception', () => this.follow());
  }

  setClock(sysTime = Date.now()): void {
    this.ahead = sysTime - Date.now();
  }

  end(timer: Timer): void {
    this.gone.add(keyOf(timer));
    this.follow();
  }

  /** Call it whenever cards were made anew. */
  follow(): void {
    const now = Date.now() + this.ahead;
    const knownToHaveRunOut = this.ranOut.size;
    let next = Infinity;
    this.renew((card) =>
      TIMED_WAYS.reduce((left, way) => {
        const due = card[`timerSimpleTime${way}`];
        if (!due || !sameId(card[`timerSimpleFlg${way}`], 1)) return left;
        const timer = { plcCode: card.plcCode, timerNo: way, timerSimpleTime: due };
        if (due <= now) this.ranOut.add(keyOf(timer));
        if (due <= now || this.gone.has(keyOf(timer))) return withoutTimer(left, way);
        next = Math.min(next, due - now);
        return left;
      }, card),
    );
    if (next < Infinity) this.timers.after(Math.min(next, LONGEST_WAIT), () => this.follow(), 'next');
    if (this.ranOut.size > knownToHaveRunOut) this.onEnd?.();
  }
}

/** Whether the service still has this timer, by the record of its accessory. */
export function hasTimer(record: PlcRecord, { timerNo, timerSimpleTime }: Timer): boolean {
  const way = timerNo as TimedWay | 4;
  return (
    sameId(record[`timerSimpleFlg${way}`], 1) && sameId(record[`timerSimpleTime${way}`], timerSimpleTime)
  );
}

function withoutTimer(card: PlcCard, way: TimedWay): PlcCard {
  return {
    ...card,
    [`timerSimpleFlg${way}`]: '0',
    [`timerSimpleTime${way}`]: null,
    [`timerStr${way}`]: null,
  };
}
