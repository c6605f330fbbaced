import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import type { ControlRequest } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import { ControlService } from '../control/control.service';
import { oppositeOf, switchOrder } from '../home/card-switch';
import { type IuCard, type PlcCard, cardKey } from '../home/device-card';
import { HomeStore } from './home-store';
import { SimpleTimers } from './simple-timers';

/** Switches units and sockets from their cards: one command at a time, taken for done once the service accepts it. */
@Injectable()
export class QuickControl {
  private readonly store = inject(HomeStore);
  private readonly simpleTimers = inject(SimpleTimers);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  /** The code of the card whose command is under way. All others rest. */
  readonly switching = signal<string | undefined>(undefined);

  async preControlAir(card: IuCard | PlcCard): Promise<void> {
    if (this.switching()) return;
    if (card.offline) return this.commonService.showToast(this.translate.instant('DEVICE.IU_OFF'));
    if (StaticVariable.isShowModel) return this.timers.after(2000, () => this.commandDialogs.runSucceed());
    const target = oppositeOf(card);
    this.switching.set(cardKey(card));
    try {
      const { code, message } = await this.controlService.iuOuControl(this.request(card, target));
      if (this.destroyRef.destroyed) return;
      this.commonService.showToast(code === '200' ? '控制成功' : message);
      if (code === '200' && card.deviceType2 === 'plc') this.endTimer(card);
    } catch {
      if (!this.destroyRef.destroyed) this.commandDialogs.runError();
    } finally {
      this.switching.set(undefined);
    }
  }

  private request(card: IuCard | PlcCard, target: 0 | 1): ControlRequest {
    const { gateway, device } = switchOrder(card, target, this.store.devices());
    return this.controlService.buildRequest(gateway, device);
  }

  /** Polls replace the cards while a command runs, so the card is looked up again by its code. */
  private endTimer({ plcCode }: PlcCard): void {
    const socket = this.store.plcList().find((card) => card.plcCode === plcCode);
    if (socket?.timerStr1 && sameId(socket.timerSimpleFlg1, 1)) this.simpleTimers.deleteSimpleTime(socket);
  }
}
