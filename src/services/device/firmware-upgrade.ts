import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import { Overlays } from '../../core/overlays/overlays';
import { pages } from '../../core/pages';
import type { OtaItem, OtaStrategy } from '../../core/records/home';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { dealTiroCodeList } from './gateways';

/** "1": something has to be downloaded to the gateway first. "2": all is ready for the upgrade. */
export type OfferStage = '1' | '2';

export interface UpgradeDecision {
  /** "1": now. "0": not now. */
  ctrlFlg: '0' | '1';
  otaProgress?: OfferStage;
}

export function stageOf(packages: readonly OtaItem[]): OfferStage {
  return packages.some(({ otaProcess }) => sameId(otaProcess, 1)) ? '1' : '2';
}

/** Puts an offer of new firmware to the user and tells the service what was decided, whichever page found it. */
@Injectable({ providedIn: 'root' })
export class FirmwareUpgrade {
  private readonly overlays = inject(Overlays);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private isAsking = false;

  /** Returns the decision once the service has answered to it. While one offer shows, no other does. */
  async showUpgradePop(
    description: string,
    progress: OfferStage,
    strategies: readonly OtaStrategy[],
    homeId: number,
  ): Promise<UpgradeDecision | undefined> {
    if (this.isAsking) return undefined;
    this.isAsking = true;
    const decision = await this.ask(description, progress).finally(() => (this.isAsking = false));
    return decision && (await this.otaCtrl(decision.ctrlFlg, strategies, homeId)) ? decision : undefined;
  }

  private async ask(description: string, progress: OfferStage): Promise<UpgradeDecision | undefined> {
    const prompt = await pages.UpgradePage();
    const inputs = { desc: description.replaceAll('\n', '<br>'), progress };
    return this.overlays.show<UpgradeDecision>(prompt, { look: 'dialog', inputs }).answer;
  }

  /** Sends a decision if the gateways can hear it. Returns whether the service answered, whatever it said. */
  private async otaCtrl(
    ctrlFlg: UpgradeDecision['ctrlFlg'],
    deviceList: readonly OtaStrategy[],
    homeId: number,
  ): Promise<boolean> {
    if (!(await this.getDeviceOnlineStatus(deviceList))) return false;
    const address = this.urlService.getUrl('OTAS_OTACTRL', { homeId });
    const reply = await this.httpService
      .httpPost(address, { homeId, ctrlFlg, xkqList: [], deviceList })
      .catch(() => undefined);
    this.commonService.showToast(reply?.message);
    return !!reply;
  }

  private async getDeviceOnlineStatus(strategies: readonly OtaStrategy[]): Promise<boolean> {
    const tiroCodeList = dealTiroCodeList(strategies.map(({ deviceCode }) => ({ tiroCode: deviceCode })));
    const reply = await this.httpService
      .httpPost(this.urlService.getUrl('TIRO_STATUS'), { tiroCodeList })
      .catch(() => undefined);
    if (reply && reply.code !== '200') this.commonService.showToast(reply.message);
    return reply?.code === '200';
  }
}
