import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import type { DeviceSetParams } from '../../core/records/control-page';
import type { ResponseEnvelope } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { ControlService } from '../control/control.service';
import type { PlacedKind } from '../home/home-index';
import { HttpService } from '../requests/http.service';
import { STALE, SureWrites } from '../requests/sure-writes';
import { UrlService } from '../requests/url.service';
import { CHANGED_KINDS, deviceKey, devicesOf, homeLists } from '../rooms/room-devices';
import { RoomRequests } from '../rooms/room-requests';

interface Named {
  name: string;
  /** Only a unit is renamed with its stamp. */
  updateTime?: number | '';
}

export type RenamedDevice = Named &
  Pick<DeviceSetParams, 'tiroCode'> & {
    deviceType2: PlacedKind;
    /** A sample of the virtual experience is in no home, and nothing is sent about it. */
    homeId?: number;
    /** A unit's id, an accessory's or monitor's code, or a pillow's MAC. */
    code: string;
  };

/** The refusals of a unit's or pillow's name that the service words for the user. */
const WORDED = ['230', '201', '202', '203', '400', '500', STALE];

/** Gives a device another name. The page of its settings provides it. */
@Injectable()
export class DeviceRename {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly controlService = inject(ControlService);
  private readonly requests = inject(RoomRequests);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(EventBus);
  private readonly logger = inject(Logger);
  private readonly writes = new SureWrites<Named>({
    read: () => this.read(),
    take: (now) => this.take(now),
  });
  private device!: RenamedDevice;

  /** The name that the device has by now. */
  get name(): string {
    return this.device.name;
  }

  open(device: RenamedDevice): void {
    this.device = device;
  }

  /** Whether the device has the name now. If not, the user has been told why where there is something to say. */
  async rename(name: string): Promise<boolean> {
    if (this.device.homeId === undefined) {
      this.take({ name });
      return true;
    }
    const { isDone, reply } = await this.writes.write({
      send: () => this.send(name) as Promise<ResponseEnvelope<{ updateTime?: number } | null>>,
      isDone: (now) => now.name === name,
    });
    if (reply?.code === '200') this.take({ name, updateTime: reply.data?.updateTime });
    const { deviceType2 } = this.device;
    // A monitor's page leaves it to the service to say so. That of the others says it itself, and closes.
    if (isDone && deviceType2 === 'box') {
      const said = reply?.code === '200' ? reply.message : this.translate.instant('COMMON.SAVE_SUCCESS');
      this.commonService.showToast(said);
    }
    if (isDone || !reply) return isDone;
    const { code, message } = reply;
    this.logger.warn(`Renaming a device was refused: ${code} ${message}`);
    if (['plc', 'box'].includes(deviceType2) || WORDED.includes(code)) this.commonService.showToast(message);
    return false;
  }

  private send(name: string) {
    const { deviceType2, homeId, code, tiroCode, updateTime } = this.device;
    if (deviceType2 === 'plc') {
      return this.controlService.modifyPlcName({ plcCode: code, homeId: homeId!, plcName: name }, 'plcName');
    }
    if (deviceType2 === 'sbr') {
      const address = this.urlService.getUrl('SAVE_SBR_NAME', { homeId, mac: code.toUpperCase() });
      return this.httpService.httpPut(address, { deviceName: name });
    }
    if (deviceType2 === 'box') {
      const address = this.urlService.getUrl('BOX_UPDATE', { homeId, boxCode: code });
      return this.httpService.httpPut(address, { boxName: name });
    }
    const address = this.urlService.getUrl('SAVE_IU_NAME', { homeId, tiroCode, iuId: code.toUpperCase() });
    return this.httpService.httpPut(address, { iuName: name, updateTime, tiroCode });
  }

  private async read(): Promise<Named | undefined> {
    const { deviceType2, homeId, code } = this.device;
    const home = await this.requests.getFamilyDetail(homeId!);
    if (!home) return undefined;
    const found = devicesOf(homeLists(home)).find(({ key }) => key === deviceKey(deviceType2, code));
    // One that has left the home is for the service to refuse.
    if (!found) return this.device;
    const { updateTime } = found.entry as { updateTime?: number };
    return { name: found.name ?? '', updateTime };
  }

  /** The pages behind show the device, too, and hand its stamp on. */
  private take(now: Named): void {
    const { deviceType2, homeId, code: id, name, updateTime } = this.device;
    this.device = { ...this.device, name: now.name, updateTime: now.updateTime ?? updateTime };
    if (now.name === name && this.device.updateTime === updateTime) return;
    this.events.publish('changed', {
      kind: CHANGED_KINDS[deviceType2],
      id,
      homeId,
      name: now.name,
      updateTime: deviceType2 === 'iu' ? now.updateTime || undefined : undefined,
    });
  }
}
