import { Injectable, inject } from '@angular/core';
import type { HomeDetail, RoomRecord } from '../../core/records/home';
import {
  AddRoomInDto,
  type RoomDetailOutDto,
  type RoomListOutDto,
  UpdateRoomInDto,
} from '../../core/records/room';
import type { ResponseEnvelope } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { HttpService, type RequestOptions } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

type HomeId = number | string;

/** The service will not take a room's change; "211" is a stale `updateTime`. */
export const ROOM_REFUSALS = ['201', '202', '210', '211', '217', '218', '219', '221', '222'];
/** The service could not carry it out. */
export const ROOM_FAILURES = ['400', '500'];

/**
 * The requests about the rooms of any home. None rejects: without a reply nothing comes back, and the user has been
 * told. Many refusals show nothing, so each leaves a line in the log.
 */
@Injectable({ providedIn: 'root' })
export class RoomRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);

  readHome(homeId: HomeId, options?: RequestOptions) {
    const address = this.urlService.getUrl('FAMILY_DETAIL', { homeId });
    const request = this.httpService.httpGet<{ homeDetail: HomeDetail }>(address, options);
    return this.outcome('Reading a home', request);
  }

  /** The home, unless it was refused. */
  async getFamilyDetail(homeId: HomeId, options?: RequestOptions): Promise<HomeDetail | undefined> {
    return accepted(await this.readHome(homeId, options))?.homeDetail;
  }

  async getRooms(homeId: HomeId): Promise<{ groupList?: RoomRecord[] } | undefined> {
    const address = this.urlService.getUrl('GET_GROUPS_LIST', { homeId });
    const reply = await this.outcome('Reading the rooms', this.httpService.httpGet<object | null>(address));
    return accepted(reply) ?? undefined;
  }

  async getRoom(homeId: HomeId, groupId: number, options?: RequestOptions): Promise<RoomRecord | undefined> {
    const address = this.urlService.getUrl('GET_GROUP_DETAIL', { homeId, groupId });
    const request = this.httpService.httpGet<RoomRecord>(address, options);
    return accepted(await this.outcome('Reading a room', request));
  }

  add(homeId: HomeId, groupName: string) {
    const address = this.urlService.getUrl('ADD_GROUP', { homeId });
    const request = this.httpService.httpPost<{ groupId?: number } | null>(
      address,
      new AddRoomInDto(groupName),
    );
    return this.outcome('Creating a room', request);
  }

  /** The lists sent replace the room's: a device that is left out leaves it. */
  update(homeId: HomeId, room: RoomDetailOutDto) {
    const { groupId, groupName, updateTime, iuList, plcList, sbrList, boxList } = withMonitorTypes(room);
    const body = { ...new UpdateRoomInDto(groupName, updateTime), iuList, plcList, sbrList, boxList };
    const address = this.urlService.getUrl('UPDATE_GROUP', { homeId, groupId });
    return this.outcome('Changing a room', this.httpService.httpPut(address, body));
  }

  saveAll(homeId: HomeId, rooms: RoomListOutDto) {
    const body = { ...rooms, groupList: rooms.groupList.map(withMonitorTypes) };
    const address = this.urlService.getUrl('ADD_GROUP', { homeId });
    return this.outcome('Saving all rooms', this.httpService.httpPut(address, body));
  }

  remove(homeId: HomeId, { groupId, updateTime }: Pick<RoomRecord, 'groupId' | 'updateTime'>) {
    const address = this.urlService.getUrl('DEL_GROUP', { homeId, groupId, updateTime });
    return this.outcome('Deleting a room', this.httpService.httpDelete(address));
  }

  private async outcome<T>(what: string, request: Promise<ResponseEnvelope<T>>) {
    const reply = await request.catch(() => undefined);
    if (reply && reply.code !== '200')
      this.logger.warn(`${what} was refused: ${reply.code} ${reply.message}`);
    return reply;
  }
}

const accepted = <T>(reply?: ResponseEnvelope<T>) => (reply?.code === '200' ? reply.data : undefined);

/** An entry that was a monitor's record has its kind under another name. */
function withMonitorTypes(room: RoomDetailOutDto): RoomDetailOutDto {
  return {
    ...room,
    boxList: room.boxList.map((box) => ({ ...box, deviceType: box.deviceType ?? box.type })),
  };
}
