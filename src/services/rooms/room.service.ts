import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import { Overlays } from '../../core/overlays/overlays';
import { pages } from '../../core/pages';
import type { RoomRecord } from '../../core/records/home';
import type { RoomDetailOutDto } from '../../core/records/room';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { STALE } from '../requests/sure-writes';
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

/** Makes, renames and deletes rooms. */
@Injectable({ providedIn: 'root' })
export class RoomService {
  private readonly commonService = inject(CommonService);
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
}
