import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type DialogOptions, Dialogs } from '../../core/dialogs';
import { isPresent, sameId } from '../../core/ids';
import type { OtaStrategy } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { ControlService } from '../control/control.service';
import { HttpService } from '../http.service';
import { UrlService } from '../url.service';
import { HomeStore } from './home-store';

export interface FirmwareOffer {
  /** Markup, with the service's line breaks. */
  description: string;
  /** "1": something has to be downloaded first. */
  progress: '1' | '2';
}

/** The packages that the service wants to be offered unasked, of the first gateway that has any. */
export function popupOffer(gateways: readonly OtaStrategy[]): FirmwareOffer | undefined {
  const packages = gateways
    .map(({ otaList = [] }) => otaList.filter(({ popupFlg }) => sameId(popupFlg, 1)))
    .find(({ length }) => length);
  if (!packages) return undefined;
  const different = packages.filter(
    ({ otaId }, index) => packages.findIndex((other) => sameId(other.otaId, otaId)) === index,
  );
  return {
    description: different.map(({ otaDesc }) => otaDesc).join(''),
    progress: packages.some(({ otaProcess }) => sameId(otaProcess, 1)) ? '1' : '2',
  };
}

/** Asks whether the firmware may be upgraded: the right button is the yes. */
export function upgradeDialog(
  { description, progress }: FirmwareOffer,
  text: (key: string) => string,
): DialogOptions {
  const isDownload = !!description && progress === '1';
  return {
    title: text(isDownload ? 'OTA.OTA_NEW_VERSION_DOWNLOAD' : 'OTA.OTA_VERSION_DES'),
    content: description.replaceAll('\n', '<br>'),
    left: text(isDownload ? 'OTA.NOT_DOWNLOAD_YET' : 'OTA.NOT_TO_UPGRADE'),
    right: text(isDownload ? 'OTA.DOWNLOAD_NOW' : 'OTA.UPGRADE_IMMEDIATELY'),
    cross: false,
  };
}

/** Offers new firmware for the gateways of the current home, once in each visit. */
@Injectable()
export class FirmwareOffers {
  private readonly store = inject(HomeStore);
  private readonly dialogs = inject(Dialogs);
  private readonly controlService = inject(ControlService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private wasOffered = false;

  async requestOtas(): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    if (!isPresent(homeId)) return;
    const reply = await this.httpService
      .httpPost<{ homeList?: { homeId: number; deviceList?: OtaStrategy[] }[] } | null>(
        this.urlService.getUrl('OTAS_GETOTAS'),
        { homeIdList: [homeId] },
      )
      .catch(() => undefined);
    if (reply?.code !== '200' || !sameId(homeId, StaticVariable.currentHomeId)) return;
    const gateways = reply.data?.homeList?.find((home) => sameId(home.homeId, homeId))?.deviceList ?? [];
    const offer = popupOffer(gateways);
    const isSeen = this.store.isShown() && !this.destroyRef.destroyed;
    if (!offer || this.wasOffered || !isSeen) return;
    // Two searches run side by side: set before anything is waited for.
    this.wasOffered = true;
    const answer = await this.dialogs.ask(upgradeDialog(offer, (key) => this.translate.instant(key)));
    if (answer) await this.otaCtrl(answer.button === 'right' ? '1' : '0', gateways, Number(homeId));
  }

  /** The next load may offer again. */
  forget(): void {
    this.wasOffered = false;
  }

  /** Tells the service what the user decided, if the gateways can hear it. */
  private async otaCtrl(ctrlFlg: '0' | '1', deviceList: OtaStrategy[], homeId: number): Promise<void> {
    if (!(await this.getDeviceOnlineStatus(deviceList))) return;
    const address = this.urlService.getUrl('OTAS_OTACTRL', { homeId });
    const reply = await this.httpService
      .httpPost(address, { homeId, ctrlFlg, xkqList: [], deviceList })
      .catch(() => undefined);
    this.commonService.showToast(reply?.message);
  }

  private async getDeviceOnlineStatus(gateways: readonly OtaStrategy[]): Promise<boolean> {
    const tiroCodeList = this.controlService.dealTiroCodeList(
      gateways.map(({ deviceCode }) => ({ tiroCode: deviceCode })),
    );
    const reply = await this.httpService
      .httpPost(this.urlService.getUrl('TIRO_STATUS'), { tiroCodeList })
      .catch(() => undefined);
    if (reply && reply.code !== '200') this.commonService.showToast(reply.message);
    return reply?.code === '200';
  }
}
