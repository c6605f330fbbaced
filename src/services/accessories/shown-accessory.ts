import { Injectable, computed, signal } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';
import { type PlcData, statesOf, waysOf } from './ways';

/** The accessory of one page, as that page shows it. The page provides it. */
@Injectable()
export class ShownAccessory {
  /** Answers may come when another home is the current one. */
  readonly homeId = StaticVariable.currentHomeId;
  readonly iuData = signal({} as PlcData);
  readonly ways = computed(() => waysOf(this.iuData()));
  /** True while somebody without such an accessory tries the page out: nothing is sent. */
  isTrial = false;

  /** Kinds and states arrive as numbers or as texts. */
  show(record: PlcData): void {
    const plcType = Number(record.plcType);
    this.iuData.set({ ...record, plcType, ...statesOf(plcType, record) });
  }

  change(fields: Partial<PlcData>): void {
    this.iuData.update((record) => ({ ...record, ...fields }));
  }
}
