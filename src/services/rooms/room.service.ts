import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import { Overlays } from '../../core/overlays/overlays';
import { pages } from '../../core/pages';
import type { PlcControlJson } from '../../core/records/command';
import type { BoxRecord, PlcRecord, RoomRecord, SmartScene } from '../../core/records/home';
import type { RoomDetailOutDto } from '../../core/records/room';
import type { Flag } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { StoredHome } from '../home/stored-home';
import { STALE } from '../requests/sure-writes';
import { StorageService } from '../storage.service';
import { RoomChanges } from './room-changes';
import { ROOM_FAILURES } from './room-requests';

/** The most rooms a home can have. */
export const MAX_ROOM_NUM = 32;
export const TOO_MANY_ROOMS = '家庭下的房间数量已达上限';

const DELETE_REFUSALS = ['201', '202', '211', '218', ...ROOM_FAILURES];

/** Takes over the home's rooms when they had to be read again before anybody can go on. */
type TakeRooms = (rooms: RoomRecord[]) => void;

export interface RoomName {
  /** Empty when the user gave up. */
  roomName: string;
}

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

/** Makes, renames and deletes rooms; and what they and the dashboard know about timers and air monitors. */
@Injectable({ providedIn: 'root' })
export class RoomService {
  private readonly storageService = inject(StorageService);
  private readonly storedHome = inject(StoredHome);
  private readonly commonService = inject(CommonService);
  private readonly log = inject(LogFile);
  private readonly changes = inject(RoomChanges);
  private readonly translate = inject(TranslateService);
  private readonly overlays = inject(Overlays);
  /** A second tap may come before the dialog covers its button. */
  private isNamingRoom = false;

  /** Asks for a name that none of these rooms has. Empty when the user gives none. */
  async askRoomName(
    groupList: readonly { groupName: string }[],
    wording: { pageTitle?: string; inputText?: string } = {},
  ): Promise<string> {
    if (this.isNamingRoom) return '';
    this.isNamingRoom = true;
    try {
      const inputs = { ...wording, groupList };
      const dialog = this.overlays.show<RoomName>(await pages.CreateRoomModal(), { look: 'dialog', inputs });
      return (await dialog.answer)?.roomName ?? '';
    } finally {
      this.isNamingRoom = false;
    }
  }

  /** Makes an empty room. Returns its id when the home has it now. `comma` leads to the reason of a refusal. */
  async addRoom(
    groupName: string,
    homeId = StaticVariable.currentHomeId,
    comma = '，',
  ): Promise<number | undefined> {
    const { isDone, reply, rooms } = await this.changes.add(homeId, groupName);
    const failures: Partial<Record<string, string>> = {
      '400': `新建房间失败${comma}${reply?.message ?? ''}`,
      '500': '新建房间失败',
    };
    this.commonService.showToast(isDone ? '新建房间成功' : failures[reply?.code ?? '']);
    if (!isDone) return undefined;
    const known = rooms?.find((room) => room.groupName === groupName);
    // A room that was made without its id being told counts as room 0, which no home has.
    return known?.groupId ?? reply?.data?.groupId ?? 0;
  }

  /** Renames a room. False when that was given up or came to nothing; a failure rejects with the service's words. */
  async editRoom(
    room: RoomDetailOutDto,
    others: readonly RoomDetailOutDto[],
    homeId: number | string,
    take?: TakeRooms,
  ): Promise<boolean> {
    const groupName = await this.askRoomName(others, {
      pageTitle: '修改房间名称',
      inputText: room.groupName,
    });
    if (!groupName) return false;
    const { isDone, reply, rooms } = await this.changes.update(homeId, room, { ...room, groupName });
    if (rooms) take?.(rooms);
    if (isDone) this.commonService.showToast('保存成功');
    else if (reply?.code === STALE) this.commonService.showToast(reply.message);
    else if (reply && ROOM_FAILURES.includes(reply.code)) {
      this.commonService.showToast(`保存失败${reply.code === '400' ? (reply.message ?? '') : ''}`);
      throw reply.message;
    }
    return isDone;
  }

  /** Deletes a room. False when that came to nothing; a refusal rejects with the service's words. */
  async removeRoom(room: RoomDetailOutDto, homeId: number | string, take?: TakeRooms): Promise<boolean> {
    const { isDone, reply, rooms } = await this.changes.remove(homeId, room);
    if (rooms) take?.(rooms);
    if (!isDone && reply?.code === STALE) this.commonService.showToast(reply.message);
    if (!isDone && reply && DELETE_REFUSALS.includes(reply.code)) throw reply.message;
    return isDone;
  }

  /** `editRoom` for pages: those that show the room hear of its new name. */
  async renameAmong(
    rooms: readonly RoomDetailOutDto[],
    room: RoomDetailOutDto,
    homeId: number | string,
    take: TakeRooms,
  ): Promise<void> {
    const others = rooms.filter(({ groupId }) => !sameId(groupId, room.groupId));
    await this.editRoom(room, others, homeId, take).catch(() => undefined);
  }

  /** `removeRoom` for pages: a success is told, a refusal only logged unless somebody else has changed the room. */
  async removeAndTell(room: RoomDetailOutDto, homeId: number | string, take: TakeRooms): Promise<void> {
    const isGone = await this.removeRoom(room, homeId, take).catch(() => false);
    if (isGone) this.commonService.showToast(this.translate.instant('ROOM_MANAGE.DEL_OK'));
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

  /** What a lite monitor measured while it was set up, if that was only a moment ago. */
  freshLiteSetUp() {
    const setUp = this.storageService.get('boxLiteInfo');
    return setUp && Date.now() - setUp.timestamp < LITE_GRACE ? setUp : undefined;
  }

  /** Judges whether a monitor can be reached, and notes it on the record. */
  getBoxOffLine<T extends MonitorState>(monitor: T): T & MonitorState {
    const age = Date.now() - (monitor.timestamp ?? Date.now());
    if (monitor.subType === LITE_MONITOR && this.freshLiteSetUp()) {
      monitor.offline = false;
      monitor.onLineFake = true;
    } else {
      monitor.offline = age > MONITOR_SILENCE || sameId(monitor.onlineFlg, 0);
    }
    this.log.write(`时间差：${age}在线${monitor.onlineFlg}`);
    return monitor;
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
