import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ControlType } from '../../core/codes/device-codes';
import type { ControlRequest } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import { controlPosition, singleControlRequest } from '../control/control-request';
import { ControlService } from '../control/control.service';
import { oppositeOf, switchOrder } from '../home/card-switch';
import { cardKey } from '../home/device-card';
import { HomeIndex } from '../home/home-index';
import { isWhole } from '../scenes/scene-request';
import { OpenRoom } from './open-room';
import type { StateCard } from './room-cards';

/** Switches the units and sockets of the open room: one command at a time, shown at once and taken back if it fails. */
@Injectable()
export class RoomControl {
  private readonly room = inject(OpenRoom);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  async preControlAir(card: StateCard): Promise<void> {
    if (this.room.switching()) return;
    // A gateway that was reported offline has made its cards so.
    if (card.offline) return this.commonService.showToast(this.translate.instant('DEVICE.IU_OFF'));
    if (StaticVariable.isShowModel) return this.timers.after(2000, () => this.commandDialogs.runSucceed());
    const target = oppositeOf(card);
    const state = card.deviceType2 === 'iu' ? { iu28Onoff: target } : { onoffPlug: target };
    this.room.switching.set({ code: cardKey(card), state });
    const reply = await this.controlService.iuOuControl(this.request(card, target)).catch(() => undefined);
    this.room.switching.set(undefined);
    if (this.destroyRef.destroyed) return;
    if (reply) this.commonService.showToast(reply.code === '200' ? '控制成功' : reply.message);
    else this.commandDialogs.runError();
  }

  private request(card: StateCard, target: 0 | 1): ControlRequest {
    const { gateway, device } = switchOrder(card, target, new HomeIndex(this.room.homeDetail()));
    const phone = StaticVariable.ctrlLocationObj;
    const position = isWhole(phone) ? controlPosition(phone, undefined) : {};
    return singleControlRequest(
      Number(this.room.homeId),
      ControlType.SINGLE_CONTROL,
      position,
      gateway,
      device,
    );
  }
}
