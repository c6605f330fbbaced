import { DestroyRef, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import type { ControlRequest } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import type { ControlledDevice, GatewayAddress } from '../control/control-request';
import { ControlService } from '../control/control.service';
import { type IuCard, type PlcCard, cardKey } from './device-card';
import type { HomeIndex } from './home-index';

/** A card whose command is under way, and what that says. */
export interface SwitchedCard {
  code: string;
  state: Partial<Pick<IuCard, 'iu28Onoff'> & Pick<PlcCard, 'onoffPlug'>>;
}

/**
 * Switches the units and sockets of a page from their cards: one command at a time, taken for done once the service
 * accepts it.
 */
export abstract class CardSwitch {
  protected readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();
  /** Where a page shows at once what was sent, its cards look here. */
  protected readonly switched = signal<SwitchedCard | undefined>(undefined);
  /** The code of the card whose command is under way. All others rest. */
  readonly switching = computed(() => this.switched()?.code);

  protected abstract request(card: IuCard | PlcCard, target: 0 | 1): ControlRequest;

  /** Whether the card's command was accepted while the page still shows it. */
  async preControlAir(card: IuCard | PlcCard): Promise<boolean> {
    if (this.switching()) return false;
    if (card.offline) this.commonService.showToast(this.translate.instant('DEVICE.IU_OFF'));
    else if (StaticVariable.isShowModel) this.timers.after(2000, () => this.commandDialogs.runSucceed());
    else return this.send(card, oppositeOf(card));
    return false;
  }

  private async send(card: IuCard | PlcCard, target: 0 | 1): Promise<boolean> {
    const state = card.deviceType2 === 'iu' ? { iu28Onoff: target } : { onoffPlug: target };
    this.switched.set({ code: cardKey(card), state });
    const reply = await this.controlService.iuOuControl(this.request(card, target)).catch(() => undefined);
    this.switched.set(undefined);
    if (this.destroyRef.destroyed) return false;
    if (reply) this.commonService.showToast(reply.code === '200' ? '控制成功' : reply.message);
    else this.commandDialogs.runError();
    return reply?.code === '200';
  }
}

/** What a tap on the switch of a unit or socket asks for. One whose state is not known is switched on. */
function oppositeOf(card: IuCard | PlcCard): 0 | 1 {
  return sameId(card.deviceType2 === 'iu' ? card.iu28Onoff : card.onoffPlug, 1) ? 0 : 1;
}

/** Whom the command of a card's switch goes to, and what it says. */
export function switchOrder(
  card: IuCard | PlcCard,
  target: 0 | 1,
  records: HomeIndex,
): { gateway: GatewayAddress; device: ControlledDevice } {
  const gateway = gatewayOf(card, records);
  if (card.deviceType2 === 'plc') {
    const { plcCode, plcType } = card;
    return { gateway, device: { plc: { plcCode, plcType, ctrlJson: { onoffPlug: target } } } };
  }
  const { iuNo, systemNo } = card;
  const { iuSn, iuType } = records.unit(card.iuId) ?? {};
  return { gateway, device: { iu: { iuNo, systemNo, iuSn, iuType, ctrlJson: { onoff: target } } } };
}

function gatewayOf({ tiroCode }: IuCard | PlcCard, records: HomeIndex): GatewayAddress {
  const gateway = records.gateway(tiroCode);
  if (!gateway) return { tiroCode };
  const { type, versionModbusProtocol, plcGatewayMac } = gateway;
  return {
    tiroCode,
    deviceType: String(type),
    versionModbusProtocol: versionModbusProtocol ?? undefined,
    plcGatewayMac: String(plcGatewayMac || 0),
  };
}
