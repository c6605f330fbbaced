/*
 * Carries out renaming, synchronising and releasing of a home's devices, from the question to the
 * user up to the reload. Each write goes through HomeChanges with two functions: one sends the
 * request, the other tells from a home record whether the change is in force. The release methods
 * differ in their checks and questions, but share release for the request and settle for the
 * message and the reload.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../../core/overlays/dialogs';
import type { GatewayRecord, HomeDetail, PillowRecord, PlcRecord } from '../../../core/records/home';
import type { ResponseEnvelope } from '../../../core/records/session';
import { StaticVariable } from '../../../core/static-variable';
import { GatewayWatch } from '../../device/gateway-watch';
import { nameFault, noLongerThan, noSigns, notEmpty } from '../../names';
import type { UrlKey } from '../../requests/urls';
import { StorageService } from '../../storage.service';
import { LONGEST_NAME } from '../home-form';
import { HomeChanges } from '../home-changes';
import { HomeRequests } from '../home-requests';
import { WAITING, filterPlc, syncRequest } from './accessories';
import { ShownHome } from './shown-home';

/** With this refusal the device was gone already. */
const IS_GONE = ['201'];
/**
 * A device that was gone already counts as released, since the result for the user is the same.
 */
const RELEASED = ['200', ...IS_GONE];
/** What shows may be out of date after these. */
const RELEASE_REFUSED = ['400', '500', '202', '203', '204'];

const gatewayIn = ({ deviceList }: HomeDetail, code: string) =>
  deviceList?.find(({ tiroCode }) => tiroCode === code);

/** Renames, synchronises and releases the devices of the home that shows. */
@Injectable()
export class DeviceChanges {
  private readonly home = inject(ShownHome);
  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  private readonly gatewayWatch = inject(GatewayWatch);
  private readonly storage = inject(StorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  /** The gateways whose command is on its way. */
  private readonly syncing = new Set<string>();

  /**
   * The name is checked while the dialog is open, then written, and the home is loaded again after
   * "200".
   */
  async updateTIROName({ tiroCode, tiroName: value }: GatewayRecord): Promise<void> {
    const [title, left, right] = ['FAMILY_DETAIL.TIRO_NAME', 'COMMON.CANCEL', 'COMMON.CONFIRM'].map((key) =>
      this.translate.instant(key),
    );
    // Says what is wrong with the name and answers false, so a faulty name is not accepted.
    const accept = (name: string) => {
      const fault = nameFault(
        name,
        noSigns('FAMILY_DETAIL.MSG_8'),
        notEmpty('FAMILY_DETAIL.MSG_7'),
        noLongerThan(LONGEST_NAME, 'FAMILY_DETAIL.MSG_8'),
      );
      if (fault) this.home.say(fault);
      return !fault;
    };
    const field = { label: title, value };
    const answer = await this.dialogs.ask({ title, left, right, field, accept }, this.destroyRef);
    // Covers both the other button and a dialog that ended without an answer.
    if (answer?.button !== 'right') return;
    const { homeId } = this.home;
    const { text: tiroName } = answer;
    const reply = await this.changes.write(
      {
        send: () => this.requests.put('TIRO_NAME_UPDATE', { homeId, tiroCode }, { tiroName }),
        // Compares with the new name, so a home that still has the old name, or no longer has the
        // gateway, does not count as done.
        isDone: (home) => gatewayIn(home, tiroCode)?.tiroName === tiroName,
      },
      { done: 'COMMON.SAVE_SUCCESS' },
    );
    if (reply?.code === '200') await this.home.getData();
    else this.requests.tell(reply, ['400', '500', '201', '202', '203']);
  }

  async tiroSync(gateway: GatewayRecord): Promise<void> {
    const body = syncRequest(this.home.homeId, gateway, StaticVariable.ctrlLocationObj);
    // With nothing waiting it reports success without sending a request.
    if (!body.plcCodeList.length) return this.home.say('处理成功');
    if (this.syncing.has(gateway.tiroCode)) return;
    // Set before the first wait, so a second tap already finds the code here. It stays until the
    // reload in settle has ended, as the old list would otherwise offer the same accessories
    // again.
    this.syncing.add(gateway.tiroCode);
    const reply = await this.changes.write({
      send: () => this.requests.post('NOTIFY_PLC_UP_DATA', body),
      // If the gateway is missing from the home, the record from before is used. Accessories still
      // wait in that one, so a vanished gateway does not count as synchronised.
      isDone: (home) => !filterPlc(gatewayIn(home, gateway.tiroCode) ?? gateway, WAITING).length,
    });
    // Says nothing once the page has closed.
    if (!reply && !this.destroyRef.destroyed) this.home.say('COMMON.HTTP_ERROR');
    await this.settle(reply);
    this.syncing.delete(gateway.tiroCode);
  }

  async relieve({ tiroCode }: GatewayRecord): Promise<void> {
    if (!(await this.home.confirm('CONTROLLER_INFO.UNBIND_TIPS'))) return;
    const release = this.release('RELIEVE', { tiroCode }, (home) => gatewayIn(home, tiroCode));
    // The release is already running when it is handed over to be covered.
    const reply = await this.home.covered(release);
    if (reply && RELEASED.includes(reply.code)) {
      // The stored units and the watch belong to a gateway that is no longer bound, so both end
      // before the home is loaded again.
      this.storage.remove('iuList');
      this.gatewayWatch.stop();
    }
    // Refusals such as "202" reload as well, whereas settle alone would do so after "200" only.
    await this.settle(reply, [...RELEASED, ...RELEASE_REFUSED]);
  }

  async deletePlc(gateway: GatewayRecord, { plcCode, updateTime }: PlcRecord): Promise<void> {
    if (!this.home.mayAdminister('非管理员无法删除设备')) return;
    if (!(await this.home.confirm('CONTROLLER_INFO.UNBIND_PLC_TIPS'))) return;
    // The gateway's own home comes first; the home that shows fills in where the record has none.
    const ids = { homeId: gateway.homeId ?? this.home.homeId, plcCode, updateTime };
    const isThere = (home: HomeDetail) =>
      gatewayIn(home, gateway.tiroCode)?.plcList?.some((accessory) => accessory.plcCode === plcCode);
    await this.settle(await this.release('DELETE_PLC', ids, isThere));
  }

  async delBox(boxCode: string): Promise<void> {
    if (!this.home.mayAdminister('非管理员无法解除绑定')) return;
    // An empty code means that no monitor is selected, so the user is told before any question is
    // asked.
    if (!boxCode) return this.home.say('请选中一个空气检测仪');
    if (!(await this.home.confirm('CONTROLLER_INFO.UNBIND_TIPS'))) return;
    const isThere = ({ boxList }: HomeDetail) => boxList?.some((monitor) => monitor.boxCode === boxCode);
    await this.settle(await this.release('RELIEVE_BOX', { boxCode }, isThere));
  }

  async deleteSbr({ deviceMac: mac, updateTime }: PillowRecord): Promise<void> {
    if (!(await this.home.confirm('CONTROLLER_INFO.UNBIND_TIPS'))) return;
    // A pillow is recognised by its deviceMac, and its absence from the list proves the release.
    const isThere = ({ sbrList }: HomeDetail) => sbrList?.some(({ deviceMac }) => deviceMac === mac);
    const release = this.release('DELETE_SBR', { mac, updateTime }, isThere);
    await this.settle(await this.home.covered(release), [...RELEASED, ...RELEASE_REFUSED]);
  }

  private release(key: UrlKey, ids: object, isThere: (home: HomeDetail) => unknown) {
    const { homeId } = this.home;
    return this.changes.write({
      // The ids are spread last, so a homeId among them, as deletePlc passes, replaces that of the
      // home that shows.
      send: () => this.requests.delete(key, { homeId, ...ids }),
      // A missing list counts as done too, because isThere then gives undefined.
      isDone: (home) => !isThere(home),
      stale: IS_GONE,
    });
  }

  /** Tells what the service says, and loads the home again after these codes. */
  private async settle(reply: ResponseEnvelope | undefined, reloadsAfter = ['200']): Promise<void> {
    this.requests.tell(reply);
    if (reply && reloadsAfter.includes(reply.code)) await this.home.getData();
  }
}
