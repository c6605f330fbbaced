import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import { CardSwitch, switchOrder } from '../home/card-switch';
import type { IuCard, PlcCard } from '../home/device-card';
import { HomeStore } from './home-store';
import { SimpleTimers } from './simple-timers';

/** Switches the units and sockets of the dashboard. */
@Injectable()
export class QuickControl extends CardSwitch {
  private readonly store = inject(HomeStore);
  private readonly simpleTimers = inject(SimpleTimers);

  override async preControlAir(card: IuCard | PlcCard): Promise<boolean> {
    const isDone = await super.preControlAir(card);
    if (isDone && card.deviceType2 === 'plc') this.endTimer(card);
    return isDone;
  }

  protected request(card: IuCard | PlcCard, target: 0 | 1) {
    const { gateway, device } = switchOrder(card, target, this.store.devices());
    return this.controlService.buildRequest(gateway, device);
  }

  /** Polls replace the cards while a command runs, so the card is looked up again by its code. */
  private endTimer({ plcCode }: PlcCard): void {
    const socket = this.store.plcList().find((card) => card.plcCode === plcCode);
    if (socket?.timerStr1 && sameId(socket.timerSimpleFlg1, 1)) this.simpleTimers.deleteSimpleTime(socket);
  }
}
