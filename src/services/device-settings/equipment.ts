import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { GatewayEntry, HomeDevicesRecord, OtaProgressItem } from '../../core/records/equipment';
import type { OtaStrategy } from '../../core/records/home';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { FirmwareUpgrade, stageOf } from '../device/firmware-upgrade';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

const MOST_HOMES = 8;
const MARK_DELAY = 200;
const POLL_PERIOD = 2000;
const MCU_PACKAGE = '4';
const LIST_FAILURES: Partial<Record<string, string>> = {
  400: 'COMMON.ERROR_PARAM',
  500: 'COMMON.ERROR_SERVER',
};

/** The devices of all the user's homes with their versions, and the firmware that their gateways are offered. */
@Injectable()
export class Equipment {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly upgrade = inject(FirmwareUpgrade);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  /** Nothing until the list has arrived. */
  readonly homes = signal<HomeDevicesRecord[] | undefined>(undefined);
  /** There are more homes than are listed. */
  readonly hasMore = signal(false);
  private readonly gateways = computed(() =>
    (this.homes() ?? []).flatMap(({ deviceList }) => deviceList ?? []),
  );
  private homeIdList: number[] = [];
  private readonly questions = new Questions();

  async getAllIuModuleList(): Promise<void> {
    const reply = await this.httpService
      .httpGet<{ allHomeDeviceList?: HomeDevicesRecord[] } | null>(this.urlService.getUrl('ALL_IU_MODULE'), {
        noNetTip: true,
      })
      .catch(() => undefined);
    const failure = LIST_FAILURES[reply?.code ?? ''];
    if (failure) this.commonService.showToast(this.translate.instant(failure));
    const homes = reply?.code === '200' ? reply.data?.allHomeDeviceList : undefined;
    if (!homes) return;
    this.homeIdList = homes.map(({ homeId }) => homeId);
    this.homes.set(homes.slice(0, MOST_HOMES));
    this.hasMore.set(homes.length > MOST_HOMES);
    this.timers.after(MARK_DELAY, () => void this.markOffers());
  }

  /** Puts a gateway's offer to the user, as it stands now. */
  async otaUpgrade(gateway: GatewayEntry): Promise<void> {
    const strategies = (await this.requestAllOtas())?.filter(isFor(gateway));
    if (!strategies || this.destroyRef.destroyed) return;
    if (!strategies.length) return this.commonService.showToast('没有更新');
    const packages = strategies[0].otaList ?? [];
    const description = packages.map(({ otaDesc }) => otaDesc).join('');
    const homeId = Number(gateway.homeId);
    const decision = await this.upgrade.showUpgradePop(description, stageOf(packages), strategies, homeId);
    if (decision?.ctrlFlg === '1') await this.otaprogress();
  }

  private async requestAllOtas(): Promise<OtaStrategy[] | undefined> {
    const reply = await this.httpService
      .httpPost<{ homeList?: { deviceList?: OtaStrategy[] }[] } | null>(
        this.urlService.getUrl('OTAS_GETOTAS'),
        {
          homeIdList: this.homeIdList,
        },
      )
      .catch(() => undefined);
    if (reply?.code !== '200') return undefined;
    return (reply.data?.homeList ?? []).flatMap(({ deviceList }) => deviceList ?? []);
  }

  private async markOffers(): Promise<void> {
    const strategies = (await this.requestAllOtas()) ?? [];
    this.mark((gateway) => {
      const strategy = strategies.find(isFor(gateway));
      if (!strategy) return {};
      const { otaFlg, otaList } = strategy;
      const isOnlyMcuUpdate =
        !!otaList?.length && otaList.every(({ otaType }) => sameId(otaType, MCU_PACKAGE));
      return { showUpdate: true, otaFlg, otaList, isOnlyMcuUpdate };
    });
    const isUnderWay = this.gateways().some(
      ({ otaFlg, isOnlyMcuUpdate }) => sameId(otaFlg, 1) && isOnlyMcuUpdate,
    );
    if (!isUnderWay || this.destroyRef.destroyed) return;
    this.timers.every(POLL_PERIOD, () => void this.otaprogress(), 'poll');
    await this.otaprogress();
  }

  private async otaprogress(): Promise<void> {
    const deviceList = this.gateways().map(({ tiroCode, type }) => ({ tiroCode, deviceType: type }));
    const isNewest = this.questions.ask();
    const reply = await this.httpService
      .httpPost<{ deviceList?: OtaProgressItem[] } | null>(this.urlService.getUrl('OTAS_OTAPROGRESS'), {
        deviceList,
      })
      .catch(() => undefined);
    if (reply?.code !== '200' || !isNewest()) return;
    const running = reply.data?.deviceList ?? [];
    if (!running.length) return this.timers.stop('poll');
    this.mark(({ tiroCode, progress }) => ({
      progress: running.find((item) => item.tiroCode === tiroCode)?.progress ?? progress,
    }));
  }

  /** On the gateways only: a strategy goes back to the service as it came. */
  private mark(marksOf: (gateway: GatewayEntry) => Partial<GatewayEntry>): void {
    const marked = (gateway: GatewayEntry) => ({ ...gateway, ...marksOf(gateway) });
    this.homes.update((homes) =>
      homes?.map((home) => ({ ...home, deviceList: home.deviceList?.map(marked) })),
    );
  }
}

const isFor =
  ({ tiroCode }: GatewayEntry) =>
  ({ deviceCode }: OtaStrategy) =>
    deviceCode === tiroCode;
