/*
 * Polls the states of found units and turns each reported change into a row of timed flashes. The
 * first answer is only stored, as the state to compare with; later questions send each unit's last
 * `roundTime` and get back what has changed since. The stored list and `knowsStates` belong
 * together and are reset together. `openIuStatusListener` stops an earlier run before it begins,
 * and `stop` ends polling and flashes alike.
 */
import { Injectable, inject, signal } from '@angular/core';
import { sameIuId } from '../../../core/ids';
import type { FoundUnit } from '../../../core/records/binding';
import type { IuStatusRecord } from '../../../core/records/unit';
import { DeviceLine } from '../../control/device-line';
import { StorageService } from '../../storage.service';
import { Steps } from '../steps';

const POLL_PERIOD = 2000;
const BLINK_STEP = 500;
/** Every second one is lit: five flashes. */
const BLINK_STEPS = 11;

interface Blink {
  isLit: boolean;
  /** How many of its blinks are under way. */
  running: number;
}

/** Tells found units apart: one whose controller is worked reports a change, and blinks here. */
@Injectable()
export class UnitSignals {
  private readonly line = inject(DeviceLine);
  private readonly storage = inject(StorageService);
  private readonly steps = new Steps();
  private units: readonly FoundUnit[] = [];
  /**
   * Whether the stored states come from this run. Until then each poll asks for everything, with
   * timestamp 0.
   */
  private knowsStates = false;

  /** In the order of the units. */
  readonly blinks = signal<readonly Blink[]>([]);

  openIuStatusListener(homeId: number | string, tiroCode: string, units: readonly FoundUnit[]): void {
    this.stop();
    this.units = units;
    this.forget();
    this.blinks.set(units.map(() => ({ isLit: false, running: 0 })));
    this.steps.every(POLL_PERIOD, () => void this.ask(homeId, tiroCode));
  }

  stop(): void {
    // Pending flashes must be dropped before the list is emptied, or they would look for an entry
    // that is gone.
    this.steps.giveUp();
    this.blinks.set([]);
  }

  private forget(): void {
    this.knowsStates = false;
    this.storage.remove('iuStatusArray');
  }

  private async ask(homeId: number | string, tiroCode: string): Promise<void> {
    const known = this.storage.get('iuStatusArray') ?? [];
    // An empty list gives nothing to ask about, and one longer than the units cannot be theirs;
    // both start over with the whole state.
    if (!known.length || known.length > this.units.length) this.forget();
    // Noted before the wait, because the answer must be read by what was asked. Another poll's
    // answer may set `knowsStates` in the meantime.
    const asksForChanges = this.knowsStates;
    const iuIds = asksForChanges
      ? known.map(({ iuId, roundTime }) => ({ iuId, timestamp: roundTime }))
      : this.units.map(({ iuId }) => ({ iuId, timestamp: 0 }));
    const query = { noNetTip: true, iuIdList: [{ tiroCode, iuIds }] };
    const reply = await this.steps.reply(this.line.states(homeId, query));
    // A failed poll changes nothing, and the next one asks the same again.
    if (reply?.code !== '200') return;
    const values = reply.data?.statusList?.[0]?.values ?? [];
    // On a slow line several answers hold every unit's whole state; none of them tells of a change.
    if (asksForChanges) this.takeChanges(values);
    else if (!this.knowsStates) {
      this.knowsStates = true;
      this.storage.set('iuStatusArray', values);
    }
  }

  private takeChanges(values: IuStatusRecord[]): void {
    if (!values.length) return;
    const changeOf = (iuId: string) => values.find((status) => sameIuId(status.iuId, iuId));
    // Units without a change keep their stamp; the others take the new one, so that the same
    // change is not reported again.
    const known = (this.storage.get('iuStatusArray') ?? []).map((status) => ({
      ...status,
      iuId: status.iuId?.toUpperCase(),
      roundTime: (changeOf(status.iuId) ?? status).roundTime,
    }));
    this.storage.set('iuStatusArray', known);
    this.units.forEach(({ iuId }, index) => {
      // With a single unit any change must be its own, so its id need not match.
      if (this.units.length === 1 || changeOf(iuId)) this.iuHighLight(index);
    });
  }

  private iuHighLight(index: number): void {
    for (let step = 0; step < BLINK_STEPS; step++) {
      // Only the first and the last step change the count. When a second change comes during a
      // blink, `running` goes to 2 and returns to 0 only after both have ended.
      const more = step === 0 ? 1 : step === BLINK_STEPS - 1 ? -1 : 0;
      // Odd steps are lit: 1, 3, 5, 7 and 9, at 1 to 5 seconds. Step 10 leaves the unit dark at
      // 5.5 seconds.
      const next = ({ running }: Blink) => ({ isLit: step % 2 === 1, running: running + more });
      this.steps.after((step + 1) * BLINK_STEP, () =>
        this.blinks.update((blinks) => blinks.with(index, next(blinks[index]))),
      );
    }
  }
}
