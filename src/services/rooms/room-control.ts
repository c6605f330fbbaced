import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ControlType } from '../../core/codes/device-codes';
import { EventBus } from '../../core/event-bus';
import type { ControlRequest } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import { controlPosition, singleControlRequest } from '../control/control-request';
import { ControlService } from '../control/control.service';
import { oppositeOf, switchOrder } from '../home/card-switch';
import { HomeIndex } from '../home/home-index';
import { isWhole } from '../scenes/scene-request';
import { OpenRoom } from './open-room';
import type { StateCard } from './room-cards';

/** The device has reacted by then, so its state tells what the command really did. */
const REACTION_TIME = 30_000;

/** Switches the units and sockets of the open room: one command at a time, shown at once and taken back if it fails. */
@Injectable()
export class RoomControl {
  private readonly room = inject(OpenRoom);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(EventBus);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  /** A command is under way. */
  private butGray = false;

  async preControlAir(card: StateCard): Promise<void> {
    if (this.butGray) return;
    // A gateway that was reported offline has made its cards so.
    if (card.offline) return this.commonService.showToast(this.translate.instant('DEVICE.IU_OFF'));
    if (StaticVariable.isShowModel) return this.timers.after(2000, () => this.commandDialogs.runSucceed());
    const target = oppositeOf(card);
    const revertControl = this.room.showSwitched(card, target);
    this.butGray = true;
    const reply = await this.controlService.iuOuControl(this.request(card, target)).catch(() => undefined);
    this.butGray = false;
    const isTaken = reply?.code === '200';
    // The unit's own page may lie below, or show again by now.
    if (isTaken && card.deviceType2 === 'iu') this.events.publish('unitSwitched', card.iuId, target);
    if (this.destroyRef.destroyed) return;
    if (isTaken) {
      this.commonService.showToast('控制成功');
      return this.timers.after(REACTION_TIME, () => void this.room.getDeviceStatus());
    }
    revertControl();
    if (reply) this.commonService.showToast(reply.message);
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
