import { Injectable, computed, inject, signal } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import type { PlcRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { ControlService } from '../control/control.service';
import type { RequestOptions } from '../requests/http.service';
import { SureWrites, type Write, type WriteOutcome } from '../requests/sure-writes';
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
  /** Marks the changes made here. */
  readonly sign = Symbol();

  private readonly controlService = inject(ControlService);
  private readonly events = inject(EventBus);
  private readonly writes = new SureWrites<PlcRecord>({ read: () => this.read({ noNetTip: true }) });

  /** Kinds and states arrive as numbers or as texts. */
  show(record: PlcData): void {
    const plcType = Number(record.plcType);
    this.iuData.set({ ...record, plcType, ...statesOf(plcType, record) });
  }

  change(fields: Partial<PlcData>): void {
    this.iuData.update((record) => ({ ...record, ...fields }));
  }

  /** The accessory as the service holds it: its names and timers, and not what it does. */
  async read(options?: RequestOptions): Promise<PlcRecord | undefined> {
    const { plcCode } = this.iuData();
    const reply = await this.controlService
      .getPlcDataByPlcCode(Number(this.homeId), plcCode, options)
      .catch(() => undefined);
    return reply?.code === '200' ? (reply.data ?? undefined) : undefined;
  }

  /** Changes that, and tells the others of what has or may have changed, also when the page has closed meanwhile. */
  async write<T>(write: Write<T, PlcRecord>): Promise<WriteOutcome<T>> {
    const { homeId, sign: by } = this;
    const { plcCode: id } = this.iuData();
    const outcome = await this.writes.write(write);
    if (outcome.isDone || !outcome.reply)
      this.events.publish('changed', { kind: 'accessory', id, homeId, by });
    return outcome;
  }
}
