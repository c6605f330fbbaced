import { Injectable } from '@angular/core';
import type { IuStatusRecord } from '../../core/records/unit';
import { isFullHeat } from './unit-state';

@Injectable({ providedIn: 'root' })
export class IuTempStatusService {
  /** The set temperature as cards write it, without its unit; nothing while the unit reports none. */
  getIuTemp(unit: Pick<IuStatusRecord, 'iuType' | 'iu31Temp'>): string | undefined {
    return isFullHeat(unit.iuType) ? '-' : unit.iu31Temp?.toString();
  }
}
