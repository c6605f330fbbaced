import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import type { GatewayOnline } from '../../core/records/home';
import type { Flag } from '../../core/records/session';
import type { IuStatusRecord } from '../../core/records/unit';
import { IuTempStatusService } from '../unit/iu-temp-status.service';
import { ModeIconService } from '../unit/mode-icon.service';
import { isGatewayOffline } from '../unit/unit-state';
import { WindHandlerService } from '../unit/wind-handler.service';
import type { IuCard } from './device-card';

/** By mode. The names on cards are never translated. */
const MODE_NAMES = [
  '自动',
  '制冷',
  '除湿',
  '送风',
  '制热',
  '自动除湿',
  '干爽除湿',
  '强力除湿',
  '舒爽',
  '全年除湿',
  '供热模式',
];

/** By fan-speed code. */
const WIND_NAMES = ['自动', '高风', '中风', '超低风', '超高风', '低风', '微风'];
const WEAKEST_OF_THREE = 3;
const NO_SPEEDS = '11111111';

type UnitState = Partial<IuStatusRecord> & Pick<IuCard, 'modbus21'>;

/** How cards write what a unit does. */
@Injectable({ providedIn: 'root' })
export class DeviceLook {
  private readonly modeIcons = inject(ModeIconService);
  private readonly temperatures = inject(IuTempStatusService);
  private readonly winds = inject(WindHandlerService);

  ofUnit(unit: UnitState): Pick<IuCard, 'modeIcon' | 'modeName' | 'windName' | 'temp'> {
    return {
      modeIcon: this.modeIcon(unit),
      modeName: MODE_NAMES[unit.iu29Mode ?? -1] ?? '',
      windName: this.windName(unit),
      temp: this.temperatures.getIuTemp(unit),
    };
  }

  modeIcon({ iu28Onoff, offline, iu29Mode, iuType }: UnitState): string | undefined {
    return iu29Mode === undefined
      ? undefined
      : this.modeIcons.getIUModeIcon(iu28Onoff, offline, iu29Mode, iuType);
  }

  /** "-" for a unit whose fan has no speeds to choose. */
  private windName({ modbus21 = '', iu30Wind = -1 }: UnitState): string | undefined {
    if (modbus21 === NO_SPEEDS) return '-';
    const isWeakestOfThree = iu30Wind === WEAKEST_OF_THREE && this.winds.isThirdGearWind(modbus21);
    return isWeakestOfThree ? '低风' : WIND_NAMES[iu30Wind];
  }
}

/** Whether its gateway lets accessories work. */
export const isEnabled = (flag: Flag | boolean | undefined) => flag === true || sameId(flag, 1);

export interface AccessoryState {
  tiroCode: string;
  onlineFlg?: Flag;
  plcEnableFlg?: Flag | boolean;
  offline?: boolean;
}

/** `gateways` is what was last heard of them. Demonstration mode does not ask. */
export function isAccessoryOffline(
  accessory: AccessoryState,
  gateways: readonly GatewayOnline[] | undefined,
): boolean | undefined {
  const isUnheardOf = gateways && !gateways.some(({ tiroCode }) => sameId(tiroCode, accessory.tiroCode));
  if (isUnheardOf) return accessory.offline;
  return (
    isGatewayOffline(accessory.tiroCode, gateways ?? []) ||
    !isEnabled(accessory.plcEnableFlg) ||
    sameId(accessory.onlineFlg, 0)
  );
}
