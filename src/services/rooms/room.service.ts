import { Injectable, inject } from '@angular/core';
import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import type { PlcControlJson } from '../../core/records/command';
import type { BoxRecord, PlcRecord, SmartScene } from '../../core/records/home';
import { AddRoomInDto } from '../../core/records/room';
import type { Flag } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { StoredHome } from '../home/stored-home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';

/** The scene types that an air monitor can trigger, with the names of those still to be made. */
const LINKAGE_SCENES = {
  G: '夏季智能场景',
  H: '冬季智能场景',
  J: '除湿智能场景',
  K: '净化智能场景',
} as const;
type LinkageType = keyof typeof LINKAGE_SCENES;
const LINKAGE_TYPES = Object.keys(LINKAGE_SCENES) as LinkageType[];

export const isLinkage = ({ type }: Pick<SmartScene, 'type'>) => type in LINKAGE_SCENES;

const LITE_MONITOR = '1203';
/** A lite monitor that was set up this short a time ago counts as online. */
const LITE_GRACE = 90_000;
/** A monitor that was silent for longer is offline. */
const MONITOR_SILENCE = 120_000;

/** What a monitor's last status says about its being reachable. */
export interface MonitorState {
  subType?: string;
  timestamp?: number;
  onlineFlg?: Flag;
  offline?: boolean;
  /** Online only because it was set up a moment ago. */
  onLineFake?: boolean;
}

type Way = 1 | 2 | 3 | 4;

const { ONE_KEY_LIGHT, TWO_KEY_LIGHT, THREE_KEY_LIGHT, FOUR_KEY_LIGHT } = PlcType;
const { MONORAIL_CURTAIN, DOUBLE_CURTAIN, AMPERE_SOCKET_10, AMPERE_SOCKET_16 } = PlcType;

/** The ways of each kind of accessory, as commands and timers name them. */
export const WAYS: Partial<Record<PlcType, readonly (keyof PlcControlJson)[]>> = {
  [ONE_KEY_LIGHT]: ['onoffLamp1'],
  [TWO_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2'],
  [THREE_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3'],
  [FOUR_KEY_LIGHT]: ['onoffLamp1', 'onoffLamp2', 'onoffLamp3', 'onoffLamp4'],
  [MONORAIL_CURTAIN]: ['onoffCurtain1'],
  [DOUBLE_CURTAIN]: ['onoffCurtain1', 'onoffCurtain2'],
  [AMPERE_SOCKET_10]: ['onoffPlug'],
  [AMPERE_SOCKET_16]: ['onoffPlug'],
};

/** What rooms and the dashboard know about accessories' timers and about air monitors. */
@Injectable({ providedIn: 'root' })
export class RoomService {
  private readonly storageService = inject(StorageService);
  private readonly storedHome = inject(StoredHome);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly log = inject(LogFile);

  /** Makes an empty room. Returns its id when the home has it now. */
  async addRoom(groupName: string, homeId = StaticVariable.currentHomeId): Promise<number | undefined> {
    const reply = await this.httpService
      .httpPost<{ groupId?: number } | null>(
        this.urlService.getUrl('ADD_GROUP', { homeId }),
        new AddRoomInDto(groupName),
      )
      .catch(() => undefined);
    const outcomes: Partial<Record<string, string>> = {
      '200': '新建房间成功',
      '400': `新建房间失败，${reply?.message}`,
      '500': '新建房间失败',
    };
    this.commonService.showToast(outcomes[reply?.code ?? '']);
    // A room that was made without its id being told counts as room 0, which no home has.
    return reply?.code === '200' ? (reply.data?.groupId ?? 0) : undefined;
  }

  /** What the simple timer of a way will set: 1, 0, or nothing for a way without a timer. */
  getPlcOnOffX(accessory: PlcRecord, way: Way): number | undefined {
    const field = WAYS[accessory.plcType]?.[way - 1];
    return field && accessory[`ctrlJson${way}`]?.[field];
  }

  /** Gives a monitor its linkage scenes: the first of each type. */
  getBoxSmartList(monitor: Pick<BoxRecord, 'boxCode'> & { smartList?: SmartScene[] }, scenes: SmartScene[]) {
    const own = scenes.filter(({ boxCode }) => boxCode && boxCode === monitor.boxCode);
    monitor.smartList = LINKAGE_TYPES.flatMap((type) => own.find((scene) => scene.type === type) ?? []);
  }

  /** Judges whether a monitor can be reached, and notes it on the record. */
  getBoxOffLine<T extends MonitorState>(monitor: T): T & MonitorState {
    const setUp = this.storageService.get('boxLiteInfo');
    const age = Date.now() - (monitor.timestamp ?? Date.now());
    if (monitor.subType === LITE_MONITOR && setUp && Date.now() - setUp.timestamp < LITE_GRACE) {
      monitor.offline = false;
      monitor.onLineFake = true;
    } else {
      monitor.offline = age > MONITOR_SILENCE || sameId(monitor.onlineFlg, 0);
    }
    this.log.write(`时间差：${age}在线${monitor.onlineFlg}`);
    return monitor;
  }

  /** Switches a linkage scene on or off. True when it took effect. */
  async openBoxSmart(scene: SmartScene): Promise<boolean> {
    const { homeId, smartId, updateTime } = scene;
    const openFlg = sameId(scene.openFlg, 1) ? '0' : '1';
    try {
      const reply = await this.httpService.httpPut<{ updateTime: number }>(
        this.urlService.getUrl('SMART_OPEN', scene),
        { homeId, smartId, openFlg, updateTime },
      );
      this.commonService.showToast(reply.message);
      if (reply.code !== '200') return false;
      Object.assign(scene, { openFlg, updateTime: reply.data.updateTime });
      return true;
    } catch {
      this.commonService.showToast('处理失败');
      return false;
    }
  }

  /** Stands in for the linkage scenes that the home's monitors do not have yet; without indoor units there are none. */
  addBoxFalseSmartList(scenes: readonly SmartScene[]): SmartScene[] {
    const gateways = this.storedHome.read()?.deviceList ?? [];
    if (!gateways.some(({ iuList }) => iuList?.length)) return [];
    const monitors = this.storageService.get('currentBoxList') ?? [];
    return monitors.flatMap(({ boxCode }, position) =>
      LINKAGE_TYPES.filter(
        (type) => !scenes.some((scene) => scene.boxCode === boxCode && scene.type === type),
      ).map((type) => placeholder(type, boxCode, position)),
    );
  }
}

function placeholder(type: LinkageType, boxCode: string, position: number): SmartScene {
  return {
    smartId: '',
    smartName: LINKAGE_SCENES[type] + (position || ''),
    homeId: StaticVariable.currentHomeId as number,
    type,
    brand: '1',
    openFlg: '0',
    favoriteFlg: '0',
    timeRule: '',
    ctrlJsonArray: [],
    iuList: [],
    plcList: [],
    curveList: [],
    sort: 0,
    createTime: Date.now(),
    boxCode,
    falseFlg: true,
  };
}
