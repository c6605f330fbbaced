import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { hear } from '../../core/event-bus';
import { sameId, sameIuId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { Change } from '../../core/records/change';
import type { HomeDetail, PlcRecord, RoomRecord } from '../../core/records/home';
import type { RoomDetailOutDto, UnSelectDevice } from '../../core/records/room';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { DeviceLine } from '../control/device-line';
import { REACTION_TIME } from '../control/orders';
import { lookWhenSettled, untilAnswered } from '../control/settled';
import { DeviceService } from '../device/device.service';
import { GatewayReach } from '../device/gateway-reach';
import type { SwitchedCard } from '../home/card-switch';
import { type DeviceCard, cardKey } from '../home/device-card';
import { RunningTimers } from '../home/running-timers';
import type { RequestOptions } from '../requests/http.service';
import { StorageService } from '../storage.service';
import { RoomCards, type StateCard, setTemp, statusQuery } from './room-cards';
import { RoomChanges, type RoomOutcome } from './room-changes';
import {
  CHANGED_KINDS,
  type RoomDevice,
  asEntries,
  deviceKey,
  devicesOf,
  getUnSelectDevice,
  homeLists,
  isUnchanged,
  keysOf,
  listsOf,
  offerOf,
  unBindFilter,
  unBindPlcOf,
  withDevices,
  withoutDevice,
} from './room-devices';
import { movesBetween, withMoves } from './room-moves';
import { ROOM_FAILURES, ROOM_REFUSALS, RoomRequests } from './room-requests';

export const keyOfCard = (card: DeviceCard) => deviceKey(card.deviceType2, cardKey(card));

/** The room that is open: its devices with their states, and what was taken out of it but not saved yet. */
@Injectable()
export class OpenRoom {
  private readonly requests = inject(RoomRequests);
  private readonly changes = inject(RoomChanges);
  private readonly roomCards = inject(RoomCards);
  private readonly line = inject(DeviceLine);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly reach = inject(GatewayReach);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);

  /** It need not be the current home. */
  homeId: number | string = '';
  private groupId = 0;
  readonly homeDetail = signal<HomeDetail>({ homeId: 0, homeName: '' });
  /** The working copy. */
  readonly roomDetailOutDto = signal<RoomDetailOutDto | undefined>(undefined);
  /** Only ever what the service returned. */
  private roomDetailOutDtoBack?: RoomDetailOutDto;
  readonly groupTemp = signal('--');
  /** The room was asked for, or what its devices do, and has never come. */
  readonly hasFailed = signal(false);
  readonly isEdit = signal(false);
  readonly isSaving = signal(false);

  private readonly questions = new Questions();
  private readonly stateQuestions = new Questions();
  private readonly stateCards = signal<StateCard[]>([]);
  private readonly runningTimers = new RunningTimers(
    (change) =>
      this.stateCards.update((cards) =>
        cards.map((card) => (card.deviceType2 === 'plc' ? change(card) : card)),
      ),
    () => this.followTimed(),
  );
  private hasStates = false;
  private readonly lookUntilAnswered = untilAnswered((options) => this.load(options));
  /** When devices have surely done what a timer told them. */
  private settledAt = 0;
  private readonly lookUntilSettled = untilAnswered(
    async (options) => (await this.getDeviceStatus(options)) && Date.now() >= this.settledAt,
  );
  private readonly offlineMonitors = signal<string[]>([]);
  /** The card whose command is under way: it shows what it was told until the service has answered. */
  readonly switched = signal<SwitchedCard | undefined>(undefined);

  /** A device that was taken out has no card, whatever a late reply says of it. */
  readonly cards = computed<DeviceCard[]>(() => {
    const room = this.roomDetailOutDto();
    if (!room) return [];
    const held = keysOf(room);
    const switched = this.switched();
    return [
      ...this.stateCards()
        .filter((card) => held.has(keyOfCard(card)))
        .map((card) => (cardKey(card) === switched?.code ? { ...card, ...switched.state } : card)),
      ...this.roomCards.pillows(room, this.homeDetail()),
      ...this.roomCards.monitors(room, this.homeDetail(), this.offlineMonitors()),
    ];
  });

  constructor() {
    hear('tiroOnlineStatusIsChange', (report) =>
      this.stateCards.update((cards) => cards.map((card) => this.roomCards.afterReport(card, report))),
    );
    hear('changed', (change) => {
      if (this.isSaving() || !this.concerns(change)) return;
      this.questions.outdate();
      void this.lookUntilAnswered();
    });
    // The phone was asleep, and the room with it.
    hear('reception', () => {
      if (this.groupId && !this.isSaving()) void this.lookUntilAnswered();
    });
    hear('devicesChanged', (changes) =>
      this.stateCards.update((cards) => cards.map((card) => this.roomCards.afterChange(card, changes))),
    );
    lookWhenSettled(
      (device) => this.stateCards().some((card) => sameIuId(cardKey(card), device)),
      // Whatever has switched the device may also have ended its timer.
      (options) => (this.isSaving() ? this.getDeviceStatus(options) : this.load(options)),
    );
  }

  async open(homeId: number | string, groupId: number): Promise<void> {
    this.homeId = homeId;
    this.groupId = groupId;
    await this.load();
  }

  /** The room of an accessory that is only tried out. No home has it, so nothing is asked. */
  showSample(accessory: PlcRecord): void {
    const { groupName = '' } = accessory;
    this.roomDetailOutDto.set({ ...listsOf([]), groupId: 0, groupName, updateTime: 0, plcList: [accessory] });
    this.stateCards.set([this.roomCards.sample(accessory)]);
  }

  /** The home, then the room, then the states. Returns whether they have arrived. */
  async load(options?: RequestOptions): Promise<boolean> {
    const isNewest = this.questions.ask();
    const home = await this.requests.getFamilyDetail(this.homeId, options);
    if (this.destroyRef.destroyed || (home && !isNewest())) return true;
    if (home) {
      this.homeDetail.set(home);
      this.runningTimers.setClock(home.sysTime);
    }
    const hasStates = !!home && (await this.getRoomDetail(options));
    this.hasStates ||= hasStates;
    const room = this.roomDetailOutDto();
    this.hasFailed.set(!room || (!this.hasStates && keysOf(room).size > 0));
    return hasStates;
  }

  /** A stored copy says that the picker was opened with the edits on screen: they stay. */
  private async getRoomDetail({
    dropsEdits = false,
    ...options
  }: RequestOptions & { dropsEdits?: boolean } = {}): Promise<boolean> {
    if (!this.storageService.get('roomDetailOutDto')) {
      const isNewest = this.questions.ask();
      const room = await this.requests.getRoom(this.homeId, this.groupId, options);
      if (!room) return false;
      // What was asked later brings the states.
      if (!isNewest()) return true;
      if (dropsEdits) this.roomDetailOutDto.set(this.roomDetailOutDtoBack);
      this.take(room);
    }
    return this.getDeviceStatus(options);
  }

  /** What was taken out since the last look stays out. */
  private take(room: RoomRecord): void {
    const [before, edited] = [this.roomDetailOutDtoBack, this.roomDetailOutDto()];
    const moves = before && edited && movesBetween([before], [edited]);
    const read = unBindFilter(room, unBindPlcOf(this.homeDetail()));
    this.roomDetailOutDtoBack = read;
    this.roomDetailOutDto.set(moves?.size ? withMoves([read], moves)[0] : read);
  }

  /** Whether a change is one of this room or of a device in it. */
  private concerns({ kind, id, homeId }: Change): boolean {
    if (!sameId(homeId, this.homeId)) return false;
    if (kind === 'room') return id === undefined || sameId(id, this.groupId);
    return devicesOf(this.roomDetailOutDto() ?? {}).some(
      (device) => CHANGED_KINDS[device.kind] === kind && device.key === deviceKey(device.kind, String(id)),
    );
  }

  /** A timer has run out, and its device does what it was told some time from now. */
  private followTimed(): void {
    if (!this.groupId) return;
    this.settledAt = Date.now() + REACTION_TIME;
    void this.lookUntilSettled();
  }

  /** Whether the states have arrived. */
  async getDeviceStatus(options?: RequestOptions): Promise<boolean> {
    const room = this.roomDetailOutDto();
    if (!room || this.destroyRef.destroyed) return false;
    const query = { ...statusQuery(room), ...options };
    const isNewest = this.stateQuestions.ask();
    const reply = await this.line.states(this.homeId, query).catch(() => undefined);
    if (!reply || this.destroyRef.destroyed) return false;
    if (reply.code !== '200') {
      this.logger.warn(`The states of a room were refused: ${reply.code}`);
      return false;
    }
    // Since it was asked for, the room may have got other devices.
    if (!isNewest()) return true;
    const states = reply.data ?? {};
    this.logger.debug(`States of room ${this.groupId}: ${JSON.stringify(states)}`);
    const home = this.homeDetail();
    this.stateCards.set(this.roomCards.ofStates(states, home, room.groupName, this.reach.gateways()));
    this.runningTimers.follow();
    this.offlineMonitors.set(this.roomCards.offlineMonitors(states, this.roomCards.monitors(room, home, [])));
    this.groupTemp.set(setTemp(states.statusList));
    this.deviceService.refreshStatus();
    return true;
  }

  // Editing

  takeOut(card: DeviceCard): void {
    this.roomDetailOutDto.update((room) => room && withoutDevice(room, keyOfCard(card)));
  }

  /** What was taken out here is offered again, what another room holds never. */
  getUnSelectDevice(): UnSelectDevice | undefined {
    const room = this.roomDetailOutDto();
    if (!room) return undefined;
    const home = this.homeDetail();
    const others = (home.groupList ?? []).filter(({ groupId }) => !sameId(groupId, room.groupId));
    const free = getUnSelectDevice(homeLists(home), [room, ...others], unBindPlcOf(home));
    this.logger.info(`Devices in no room: ${[...keysOf(free)].join()}`);
    return offerOf(free);
  }

  async saveEdit(): Promise<void> {
    const room = this.roomDetailOutDto();
    if (this.isSaving()) return;
    if (!room || isUnchanged(room, this.roomDetailOutDtoBack!)) return this.isEdit.set(false);
    const { isDone, reply } = await this.save(room);
    const hasFailed = !isDone && !!reply && ROOM_FAILURES.includes(reply.code);
    const failure = hasFailed ? this.translate.instant('ROOM_MANAGE.DEL_FAIL') : '';
    if (isDone && reply?.code !== '200')
      this.commonService.showToast(this.translate.instant('ROOM_MANAGE.SAVE_SUCCESS'));
    else if (reply && ['200', ...ROOM_REFUSALS, ...ROOM_FAILURES].includes(reply.code))
      this.commonService.showToast(failure + (reply.message ?? ''));
    if (this.destroyRef.destroyed) return;
    if (isDone || hasFailed) await this.getRoomDetail({ dropsEdits: hasFailed });
  }

  /** Saves the room with picked devices, and without what was taken out of it. */
  async add(picked: readonly RoomDevice[]): Promise<RoomOutcome> {
    const outcome = await this.save(withDevices(this.roomDetailOutDto()!, asEntries(picked)));
    if (outcome.isDone && !this.destroyRef.destroyed) void this.load();
    return outcome;
  }

  private async save(room: RoomDetailOutDto): Promise<RoomOutcome> {
    this.isSaving.set(true);
    const outcome = await this.changes.update(this.homeId, this.roomDetailOutDtoBack!, room);
    this.isSaving.set(false);
    if (this.destroyRef.destroyed) return outcome;
    if (outcome.isDone) {
      this.storageService.remove('roomDetailOutDto');
      this.isEdit.set(false);
      this.roomDetailOutDtoBack = room;
      this.roomDetailOutDto.set(room);
    }
    const reread = outcome.rooms?.find(({ groupId }) => sameId(groupId, this.groupId));
    if (reread) {
      this.questions.outdate();
      this.take(reread);
    }
    return outcome;
  }
}
