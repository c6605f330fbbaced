import { Injectable, inject } from '@angular/core';
import { ControlType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import {
  type ControlRequest,
  type DeviceChange,
  type PlcControlJson,
  type PlcRenameRequest,
  type PlcSimpleTimerParam,
  StatusQuery,
  type StatusQueryGroup,
} from '../../core/records/command';
import type { GatewayRecord, PlcRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { GatewayReach } from '../device/gateway-reach';
import { dealTiroCodeList } from '../device/gateways';
import { CurrentHome } from '../home/current-home';
import { HttpService, type RequestOptions } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import {
  type ControlledDevice,
  type GatewayAddress,
  controlPosition,
  singleControlRequest,
} from './control-request';
import { DeviceLine } from './device-line';
import { ordersOf } from './orders';

/** Starts a simple timer: after so many minutes one way of the accessory is switched. */
export interface PlcSimpleTimerRequest extends Omit<PlcSimpleTimerParam, 'timerSimpleTime'> {
  timerSimpleMinute: number;
  ctrlJson: PlcControlJson;
}

/** What the service says of a simple timer that has run out, or that somebody else has deleted. */
export const NO_SUCH_TIMER = '201';

/** Binds a scene to a key of a scene panel; without a scene the key is free again. */
export interface PanelKeyRequest {
  homeId: number | string;
  plcCode: string;
  keyNo: number;
  panelSmartId: number | string | null;
}

export interface PanelScene {
  smartId: number;
  smartName: string;
  type: string;
}

/** The picture of each scene type. Drawings have no size of their own, so one serves lists, cards and panels. */
export const SCENE_PICTURES: Partial<Record<string, string>> = {
  '1': 'icon_scene_leave_home',
  '2': 'icon_scene_back_home',
  '3': 'icon_scene_save_energy',
  '4': 'icon_scene_sleep',
  '5': 'icon_scene_manual',
  A: 'icon_scene_wake_up',
  B: 'icon_scene_before_sleep',
  D: 'icon_scene_sun_shade',
  E: 'icon_scene_movie',
};

/** The answers that name the gateways which cannot be reached. */
const OFFLINE_CODES = ['209', '210', '400', '500'];

/**
 * The one way by which pages command single devices, with the small requests that go with it. Replies are handed
 * on whatever their code; a request that fails rejects after `HttpService` has told the user.
 */
@Injectable({ providedIn: 'root' })
export class ControlService {
  private readonly line = inject(DeviceLine);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly currentHome = inject(CurrentHome);
  private readonly reach = inject(GatewayReach);

  /** A command for one device of the current home. */
  buildRequest(
    gateway: GatewayAddress,
    device: ControlledDevice,
    ctrlType = ControlType.SINGLE_CONTROL,
  ): ControlRequest {
    const position = controlPosition(StaticVariable.ctrlLocationObj, this.currentHome.read());
    return singleControlRequest(StaticVariable.currentHomeId, ctrlType, position, gateway, device);
  }

  /** `also` is what the devices will report besides what the command says in their words. */
  iuOuControl(request: ControlRequest, also?: DeviceChange['state']) {
    const orders = ordersOf(request).map((one) => ({ ...one, state: { ...one.state, ...also } }));
    return this.line.command(this.urlService.getUrl('IUOU_CONCTROL', request), request, orders);
  }

  setPlcSimpleTimer(request: PlcSimpleTimerRequest) {
    return this.httpService.httpPost<{ timerSimpleTime: number; systemTime: number }>(
      this.urlService.getUrl('ADD_PLC_SIMPLE_TIMER', request),
      request,
    );
  }

  deletePlcSimpleTimer(request: PlcSimpleTimerParam, options?: RequestOptions) {
    return this.httpService.httpDelete(this.urlService.getUrl('DELETE_PLC_SIMPLE_TIMER', request), options);
  }

  /** Renames the accessory or one of its ways: only the field that is named here is sent. */
  modifyPlcName(request: PlcRenameRequest, field: keyof PlcRenameRequest & `plcName${string}`) {
    const address = this.urlService.getUrl('MODIFY_PLC_NAME', request);
    return this.httpService.httpPut(address, { [field]: request[field] });
  }

  getPlcDataByPlcCode(homeId: number | string, plcCode: string, options?: RequestOptions) {
    const address = this.urlService.getUrl('GET_PLC_DATA', { homeId, plcCode });
    return this.httpService.httpGet<PlcRecord>(address, options);
  }

  getPlcDeviceStatus(accessory: StatusQuery['plcList'][number], options?: RequestOptions) {
    const query = Object.assign(new StatusQuery(), { plcList: [accessory], ...options });
    return this.getAllPlcAndIuDeviceStatus(query);
  }

  getIuDeviceStatus(units: StatusQueryGroup, options?: RequestOptions) {
    const query = Object.assign(new StatusQuery(), { iuIdList: [units], ...options });
    return this.getAllPlcAndIuDeviceStatus(query);
  }

  getAllPlcAndIuDeviceStatus(query: StatusQuery) {
    return this.line.states(StaticVariable.currentHomeId, query);
  }

  /** The scenes that a panel key may run. */
  getSmartPanelList(homeId: number | string) {
    return this.httpService.httpGet<{ smartList: PanelScene[] }>(
      this.urlService.getUrl('SMART_PANEL_LIST', { homeId }),
    );
  }

  settingSmartPanel(request: PanelKeyRequest) {
    return this.httpService.httpPut(this.urlService.getUrl('SMART_PANEL_SETTING', request), request);
  }

  getSmartSrc(type: string | number, _isLarge?: boolean, _isForPanel?: boolean): string {
    return SCENE_PICTURES[type] ?? 'icon_scene_add';
  }

  /** Whether all of these gateways can be reached. Never rejects, and shows nothing. */
  async getNBControllerOnlineStatus(gateways: Pick<GatewayRecord, 'tiroCode' | 'type'>[]): Promise<boolean> {
    const home = this.currentHome.read();
    if (!home) return false;
    if (StaticVariable.isShowModel || !gateways.length) return true;
    const reply = await this.reach.ask(gateways).catch(() => undefined);
    const now = this.currentHome.read();
    if (!reply || !sameId(now?.homeId, home.homeId) || !now?.deviceList?.length) return false;
    const isOnline = reply.code === '200';
    if (isOnline) this.reach.tell('all online');
    else if (OFFLINE_CODES.includes(reply.code)) this.reach.tell(Array.isArray(reply.data) ? reply.data : []);
    return isOnline;
  }

  dealTiroCodeList = dealTiroCodeList;
}
