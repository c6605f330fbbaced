/*
 * Collects the accessories that are to go behind one gateway and keeps the state that the steps of
 * the visit share. getNBList finds the possible gateways, takeCode identifies a scanned accessory,
 * and a new one is named and sent by addPlcAndSaveToLocalList, while one that is bound already
 * goes straight to the list. A re-upload skips this and fills the list through bringAlong.
 * AccessorySync then reads the gateway and the list from here, and writes its marks and the state
 * back.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type PlcType, plcTypeOfCode } from '../../../core/codes/device-codes';
import type { PlcCheckResult } from '../../../core/records/binding';
import type { GatewayRecord, HomeDetail, PlcRecord } from '../../../core/records/home';
import { CommonService } from '../../common.service';
import { HttpService } from '../../requests/http.service';
import type { Write } from '../../requests/sure-writes';
import { UrlService } from '../../requests/url.service';
import { BoundDevices } from '../bound-devices';
import { namingFault } from '../device-name';
import { Progress } from '../progress';
import { RoomChoice } from '../room-choice';
import { plcCodeOf, typeCodeOf } from '../scanned-codes';
import { Steps } from '../steps';
import { type PlcBatchItem, getPlcDefaultName } from './accessory-kinds';
import { HomeGateways, canHost } from './host-gateways';

const MOST_IN_BATCH = 10;
const IDENTIFYING_TIME = 1000;
/** The home does not have the accessory that was to be deleted. */
const GONE = '201';

/**
 * The first four belong to the choice of a gateway, the next three to adding accessories. The last
 * two are set by AccessorySync, which also takes synchronising as the sign that it is running.
 */
export type BatchState =
  | 'loading'
  | 'notLoaded'
  | 'unitChoice'
  | 'noUnit'
  | 'identifying'
  | 'adding'
  | 'list'
  | 'synchronising'
  | 'result';

type Host = Pick<GatewayRecord, 'tiroCode' | 'versionModbusProtocol'>;

/** The accessories that one visit adds behind one gateway. Each is known to the service as soon as it is named. */
@Injectable()
export class AccessoryBatch {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly devices = inject(BoundDevices);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly homeGateways = inject(HomeGateways);
  private readonly rooms = inject(RoomChoice);
  private readonly destroyRef = inject(DestroyRef);
  private readonly steps = new Steps();
  /** The list is the one that a re-upload came with; the first accessory that is added begins a new one. */
  private readonly isBroughtAlong = signal(false);

  homeId: number | string = 0;
  readonly state = signal<BatchState>('loading');
  readonly nbDevList = signal<readonly GatewayRecord[]>([]);
  readonly selectedNbDev = signal<Host | undefined>(undefined);
  readonly plcDevList = signal<readonly PlcBatchItem[]>([]);
  /**
   * Counts the batch and not the displayed list, so ten accessories from a re-upload do not block
   * a further scan.
   */
  readonly plcUpperLimit = computed(() => this.batch.length >= MOST_IN_BATCH);
  readonly progress = new Progress(this.steps);
  /** The accessory being identified or named. */
  readonly current = signal({ plcCode: '', plcType: 0 as PlcType });
  readonly plcName = signal('');
  /** One addition or deletion at a time. */
  readonly isSending = signal(false);

  readonly getNBList = async (): Promise<void> => {
    this.state.set('loading');
    const gateways = await this.homeGateways.of(this.homeId);
    // No answer and no suitable gateway are kept apart: undefined leads to notLoaded, an empty
    // list to noUnit.
    if (!gateways) return this.state.set('notLoaded');
    const hosts = gateways.filter(canHost);
    this.nbDevList.set(hosts);
    // A single gateway needs no choice. With several, or none, an earlier selection is cleared.
    this.selectedNbDev.set(hosts.length === 1 ? hosts[0] : undefined);
    this.plcDevList.set([]);
    this.state.set(hosts.length ? 'unitChoice' : 'noUnit');
  };

  /** For accessories of one gateway that it has not taken over yet. */
  bringAlong(records: readonly PlcRecord[], versionModbusProtocol?: number | null): void {
    this.isBroughtAlong.set(true);
    // The records must not be empty, and the first one's gateway is taken for all of them.
    this.selectedNbDev.set({ tiroCode: records[0].tiroCode, versionModbusProtocol });
    this.plcDevList.set(records.map((record) => itemOf(record, record.plcGroupName)));
  }

  /** The gateway for which a further code can be scanned. Without one the user has been told why. */
  hostForNext(): Host | undefined {
    // The limit comes first, so a full batch is reported even when no gateway is selected.
    if (this.plcUpperLimit()) this.commonService.showToast('单次添加设备数量已达上限');
    else if (this.selectedNbDev()) return this.selectedNbDev();
    else this.commonService.showToast(this.translate.instant('BINDING.SELECT_OVARO_DEV'));
    return undefined;
  }

  async takeCode(checked: PlcCheckResult): Promise<void> {
    // A scan that arrives during identification is dropped; it would replace the accessory that is
    // being identified.
    if (this.state() === 'identifying') return;
    const code = checked.plcCompleteCode;
    const isNew = checked.plcStatus === 'NOT_BIND';
    // An accessory that is not bound yet is described by its code alone. Otherwise the service's
    // record counts, with its kind turned into a number.
    const accessory = isNew
      ? { plcCode: plcCodeOf(code), plcType: plcTypeOfCode(typeCodeOf(code)) }
      : { plcCode: checked.plcCode, plcType: Number(checked.plcType) };
    this.current.set(accessory);
    this.state.set('identifying');
    // Steps of 2 every 20 ms reach 100 after 1000 ms, just when the identifying time ends.
    this.progress.run(2, 20);
    await this.steps.wait(IDENTIFYING_TIME);
    this.progress.stopAt(100);

    // Compared after the wait, with the batch as it is then. A re-uploaded list does not count, so
    // its accessories are not duplicates here.
    if (this.batch.some(({ plcCode }) => plcCode === accessory.plcCode)) {
      this.commonService.showToast('当前设备已经被添加');
      this.state.set('list');
    } else if (isNew) {
      this.plcName.set(getPlcDefaultName(accessory.plcType));
      this.rooms.open(this.homeId);
      this.state.set('adding');
    } else this.append(itemOf({ ...accessory, plcName: checked.plcName }, checked.groupName));
  }

  async addPlcAndSaveToLocalList(): Promise<void> {
    if (this.isSending()) return;
    const room = this.rooms.chosen();
    const accessory = { ...this.current(), plcName: this.plcName() };
    const texts = { noName: '请输入PLC设备的名称', noRoom: '请先选择一个房间' };
    const fault = namingFault(accessory.plcName, room, texts);
    // The test for the room also tells the compiler that it is set from here on.
    if (fault || !room) return this.commonService.showToast(fault);
    const { homeId } = this;
    const body = { homeId, tiroCode: this.selectedNbDev()?.tiroCode, ...accessory, groupId: room.groupId };
    const { plcCode } = accessory;
    // The home's record decides, not the reply alone. If an earlier try got through unnoticed, the
    // service may answer 203, but the home has the accessory and it is listed.
    const outcome = await this.send(plcCode, {
      send: () => this.http.httpPost(this.urlService.getUrl('ADD_SINGLE_PLC', body), body),
      isDone: (home) => !!accessoryIn(home, plcCode),
    });
    // An earlier try may have added it under another name.
    if (outcome?.isDone) this.append(accessoryIn(outcome.held, plcCode) ?? itemOf(accessory, room.groupName));
    else this.commonService.showToast(outcome?.reply?.message);
  }

  async deletePlcDev({ plcCode }: PlcBatchItem): Promise<void> {
    if (this.isSending()) return;
    const address = this.urlService.getUrl('DELETE_PLC', {
      homeId: this.homeId,
      plcCode,
      updateTime: Date.now(),
    });
    const outcome = await this.send(plcCode, {
      send: () => this.http.httpDelete(address),
      isDone: (home) => !accessoryIn(home, plcCode),
    });
    // The item goes when the home no longer has it or the service answers 201. Any other result
    // keeps it, as does undefined after the page is destroyed.
    if (!outcome?.isDone && outcome?.reply?.code !== GONE) return;
    this.plcDevList.update((list) => list.filter((item) => item.plcCode !== plcCode));
  }

  /**
   * What new accessories are added to and compared with. A re-uploaded list stays visible in
   * plcDevList but counts as empty here.
   */
  private get batch(): readonly PlcBatchItem[] {
    return this.isBroughtAlong() ? [] : this.plcDevList();
  }

  private append(item: PlcBatchItem): void {
    // The list has to be set before the flag is cleared. The other way round, batch would return
    // the re-uploaded accessories and the new one would join them.
    this.plcDevList.set([...this.batch, item]);
    this.isBroughtAlong.set(false);
    this.state.set('list');
  }

  /** The service has made the change also when the scanner has covered the page meanwhile. */
  private async send(plcCode: string, write: Write<unknown, HomeDetail>) {
    // Blocks a second addition or deletion, and also the start of a synchronisation, which would
    // otherwise send a list that is about to change.
    this.isSending.set(true);
    const outcome = await this.devices.write(this.homeId, { kind: 'accessory', id: plcCode }, write);
    this.isSending.set(false);
    // The write is completed in any case, but a destroyed page gets no outcome to put in its list.
    return this.destroyRef.destroyed ? undefined : outcome;
  }
}

/** As the home has it, if it does. */
function accessoryIn(home: HomeDetail | undefined, plcCode: string): PlcBatchItem | undefined {
  const isThis = (one: { plcCode: string }) => one.plcCode === plcCode;
  const record = home?.deviceList?.flatMap(({ plcList }) => plcList ?? []).find(isThis);
  // The accessory's record comes from its gateway, but the room's name only from the group that
  // lists the same code. Without such a group the name becomes empty.
  const room = home?.groupList?.find(({ plcList }) => plcList?.some(isThis));
  return record && itemOf(record, room?.groupName);
}

function itemOf(
  { plcCode, plcName, plcType }: Pick<PlcRecord, 'plcCode' | 'plcName' | 'plcType'>,
  plcGroupName: string | undefined,
): PlcBatchItem {
  // A new item begins as not taken over, which is what makes the next synchronisation include it.
  return { plcCode, plcName, plcType, plcGroupName: plcGroupName ?? '', configSuccess: false };
}
