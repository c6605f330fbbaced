import { Injectable, inject } from '@angular/core';
import type { DeviceSetParams } from '../../core/records/control-page';
import type { ResponseEnvelope } from '../../core/records/session';
import { CommonService } from '../common.service';
import { ControlService } from '../control/control.service';
import { Logger } from '../logger';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

export type RenamedDevice = Pick<DeviceSetParams, 'deviceType2' | 'tiroCode' | 'updateTime'> & {
  homeId: number;
  /** A unit's id, an accessory's code or a pillow's MAC. */
  code: string;
};

/** The refusals of a unit's or pillow's name that the service words for the user. */
const WORDED = ['230', '201', '202', '203', '400', '500'];

/** Gives a unit, an accessory or a pillow another name. */
@Injectable({ providedIn: 'root' })
export class DeviceRename {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  /** Nothing comes back unless the device has the name now. Only a unit gets a new stamp with it. */
  async rename(device: RenamedDevice, name: string): Promise<{ updateTime?: number } | undefined> {
    const reply = await this.send(device, name).catch(() => undefined);
    if (!reply) return undefined;
    const { code, message, data } = reply as ResponseEnvelope<{ updateTime?: number } | null>;
    if (code === '200') return { updateTime: device.deviceType2 === 'iu' ? data?.updateTime : undefined };
    this.logger.warn(`Renaming a device was refused: ${code} ${message}`);
    if (device.deviceType2 === 'plc' || WORDED.includes(code)) this.commonService.showToast(message);
    return undefined;
  }

  private send({ deviceType2, homeId, code, tiroCode, updateTime }: RenamedDevice, name: string) {
    if (deviceType2 === 'plc') {
      return this.controlService.modifyPlcName({ plcCode: code, homeId, plcName: name }, 'plcName');
    }
    if (deviceType2 === 'sbr') {
      const address = this.urlService.getUrl('SAVE_SBR_NAME', { homeId, mac: code.toUpperCase() });
      return this.httpService.httpPut(address, { deviceName: name });
    }
    const address = this.urlService.getUrl('SAVE_IU_NAME', { homeId, tiroCode, iuId: code.toUpperCase() });
    return this.httpService.httpPut(address, { iuName: name, updateTime, tiroCode });
  }
}
