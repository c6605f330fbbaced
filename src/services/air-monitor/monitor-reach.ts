import { Injectable, inject } from '@angular/core';
import { MonitorModel } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import type { Flag } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { StorageService } from '../storage.service';

/** A lite monitor that was set up this short a time ago counts as online. */
const LITE_GRACE = 90_000;
/** A monitor that was silent for longer is offline. */
const MONITOR_SILENCE = 120_000;

/** What a monitor's last status says about its being reachable. */
interface MonitorState {
  subType?: string;
  timestamp?: number;
  onlineFlg?: Flag;
  offline?: boolean;
  /** Online only because it was set up a moment ago. */
  onLineFake?: boolean;
}

/** Whether air monitors can be reached. */
@Injectable({ providedIn: 'root' })
export class MonitorReach {
  private readonly storageService = inject(StorageService);
  private readonly logger = inject(Logger);

  /** What a lite monitor measured while it was set up, if that was only a moment ago. */
  freshLiteSetUp() {
    const setUp = this.storageService.get('boxLiteInfo');
    return setUp && Date.now() - setUp.timestamp < LITE_GRACE ? setUp : undefined;
  }

  /** Judges whether a monitor can be reached, and notes it on the record. */
  getBoxOffLine<T extends MonitorState>(monitor: T): T & MonitorState {
    const age = Date.now() - (monitor.timestamp ?? Date.now());
    if (monitor.subType === MonitorModel.LITE && this.freshLiteSetUp()) {
      monitor.offline = false;
      monitor.onLineFake = true;
    } else {
      monitor.offline = age > MONITOR_SILENCE || sameId(monitor.onlineFlg, 0);
    }
    this.logger.debug(`时间差：${age}在线${monitor.onlineFlg}`);
    return monitor;
  }
}
