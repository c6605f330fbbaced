/*
 * Builds the control request for switching a card of the open room, on top of what CardSwitch
 * brings. The home and its id come from OpenRoom at each request.
 */
import { Injectable, inject } from '@angular/core';
import { ControlType } from '../../core/codes/device-codes';
import { StaticVariable } from '../../core/static-variable';
import { controlPosition, singleControlRequest } from '../control/control-request';
import { CardSwitch, switchOrder } from '../home/card-switch';
import { HomeIndex } from '../home/home-index';
import { isWhole } from '../scenes/scene-request';
import { OpenRoom } from './open-room';
import type { StateCard } from './room-cards';

/** Switches the units and sockets of the open room, whose cards show at once what was sent. */
@Injectable()
export class RoomControl extends CardSwitch {
  /**
   * Must stay above `switched`, since fields are initialised in order and that one reads `room`.
   */
  private readonly room = inject(OpenRoom);
  protected override readonly switched = this.room.switched;

  protected request(card: StateCard, target: 0 | 1) {
    const { gateway, device } = switchOrder(card, target, new HomeIndex(this.room.homeDetail()));
    const phone = StaticVariable.ctrlLocationObj;
    // Without a whole phone location the position is left empty, and the request is still built.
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
