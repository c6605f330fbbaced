import { Injectable, inject, signal } from '@angular/core';
import { sameId } from '../../../core/ids';
import { CommonService } from '../../common.service';
import { notAmong } from '../../names';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { StorageService } from '../../storage.service';
import { BOUND, BoundDevices } from '../bound-devices';
import { namingFault } from '../device-name';
import { RoomChoice } from '../room-choice';

const DEFAULT_NAMES = { 1201: '空气检测仪', 1203: '空气检测仪lite' };
type ProductId = keyof typeof DEFAULT_NAMES;

/** The service's message has been read by then. */
export const RETURN_DELAY = 800;

/** The last step of both air monitors: a name, a room and the request. */
@Injectable()
export class MonitorBinding {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly devices = inject(BoundDevices);
  private readonly commonService = inject(CommonService);
  private readonly storage = inject(StorageService);
  private readonly rooms = inject(RoomChoice);
  private readonly boxList = this.storage.get('currentBoxList') ?? [];
  private homeId: number | string = 0;
  private productId: ProductId = 1201;
  /** The request is under way or has been answered. */
  private isSent = false;

  readonly boxName = signal('');

  get isComplete(): boolean {
    return !!this.boxName() && !!this.rooms.chosen();
  }

  open(homeId: number | string, productId: ProductId): void {
    this.homeId = homeId;
    this.productId = productId;
    const alike = this.boxList.filter(({ subType }) => sameId(subType, productId)).length;
    this.boxName.set(DEFAULT_NAMES[productId] + (alike ? alike + 1 : ''));
    this.rooms.open(homeId);
  }

  /** Tells the user what is still wrong, if anything. */
  mayBind(): boolean {
    if (this.isSent) return false;
    const taken = this.boxList.map(({ boxName }) => boxName);
    const fault = namingFault(
      this.boxName(),
      this.rooms.chosen(),
      undefined,
      notAmong(taken, '该名称已存在，请修改'),
    );
    this.commonService.showToast(fault);
    return !fault;
  }

  /** Nothing when nothing answers. */
  async bind(deviceToken: string) {
    this.isSent = true;
    const { productId } = this;
    const groupId = this.rooms.chosen()?.groupId;
    const body = { deviceToken, productId, deviceType: '9', boxName: this.boxName(), groupId };
    const address = this.urlService.getUrl('ADD_BOX', { homeId: this.homeId });
    const isNew = ({ boxCode }: { boxCode: string }) =>
      !this.boxList.some((known) => known.boxCode === boxCode);
    const outcome = await this.devices.write(
      this.homeId,
      { kind: 'monitor' },
      {
        send: () => this.http.httpPost(address, body),
        // The service names a monitor by another code than the one that was typed.
        isDone: ({ groupList, boxList }) =>
          !!groupList
            ?.find((room) => sameId(room.groupId, groupId))
            ?.boxList?.filter(isNew)
            .some(({ boxCode }) =>
              boxList?.some((box) => box.boxCode === boxCode && box.boxName === body.boxName),
            ),
      },
    );
    const reply = outcome.isDone && outcome.reply?.code !== '200' ? BOUND : outcome.reply;
    this.isSent = !!reply;
    if (reply?.code === '200' && !this.storage.get('currentBoxList')?.length)
      this.storage.set('isFirstBindBox', true);
    return reply;
  }
}
