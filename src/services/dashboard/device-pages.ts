import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PageStack } from '../../core/navigation/page-stack';
import { PageOverlays } from '../../core/overlays/page-overlays';
import type { ControlPageParams } from '../../core/records/control-page';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import type { BoxCard, DeviceCard } from '../home/device-card';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { isFullHeat } from '../unit/unit-state';
import { HomeLoader } from './home-loader';
import { HomeStore } from './home-store';
import { sampleAccessoryParams } from './sample-accessories';
import { StatusPoll } from './status-poll';

/** Opens the page of the device behind a card. */
@Injectable()
export class DevicePages {
  private readonly store = inject(HomeStore);
  private readonly loader = inject(HomeLoader);
  private readonly poll = inject(StatusPoll);
  private readonly pages = inject(PageStack);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly session = inject(SessionLife);
  private readonly phone = inject(Phone);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);

  private isOpening = false;
  /** The monitor whose page opens if the service says that it is bound. */
  private awaited?: BoxCard;

  /** Further taps do nothing until the page is there. A monitor that is still being asked for holds up no other. */
  async toDeviceControl(card: DeviceCard): Promise<void> {
    if (this.isOpening) return;
    this.forget();
    if (card.deviceType2 !== 'sbr' && card.offline) {
      return this.commonService.showToast(this.translate.instant('DEVICE.IU_OFF_PAGE'));
    }
    if (card.deviceType2 === 'box') {
      this.awaited = card;
      if (!(await this.getBoxBoundStatus(card)) || this.awaited !== card) return;
      this.forget();
    }
    this.isOpening = true;
    await this.open(card).finally(() => (this.isOpening = false));
  }

  /** The user has gone elsewhere: a late answer about a monitor opens nothing. */
  forget(): void {
    this.awaited = undefined;
  }

  private open(card: DeviceCard): Promise<void> {
    switch (card.deviceType2) {
      case 'iu':
        return this.openUnit({
          ...this.paramsOf(card),
          isOutdated: this.poll.isOutdated,
        });
      case 'plc': {
        const sample = StaticVariable.isShowModel ? sampleAccessoryParams(card) : undefined;
        return this.pages.push('ControlPlcPage', sample ?? this.paramsOf(card));
      }
      case 'sbr':
        return this.pages.push('PillowPage', { iuData: { ...card } });
      case 'box':
        return this.pages.push('ControlQpPage', { iuData: { ...card } });
    }
  }

  private async openUnit(params: ControlPageParams): Promise<void> {
    const { iuFunction } = params;
    if (iuFunction && isFullHeat(iuFunction.iuType)) return this.pages.push('ControlFullHeatPage', params);
    if (!this.phone.isIos) return this.pages.push('ControlPage', params);
    // There the page lies over the dashboard, which hears neither that it is left nor that it is entered again.
    this.store.visit.set(Symbol());
    const page = this.pageOverlays.show('ControlPage', params, 'page-from-right');
    void this.session.answer(page.answer).then(() => this.loader.getData());
    await page.element;
  }

  /** A copy of the card with what its page needs to know of the device's gateway. */
  private paramsOf(card: DeviceCard): ControlPageParams {
    const unit = card.deviceType2 === 'iu' ? this.store.devices().unit(card.iuId) : undefined;
    const tiroCode = 'tiroCode' in card ? card.tiroCode : undefined;
    const gateways = this.store.deviceList();
    const position = gateways.findLastIndex((gateway) => gateway.tiroCode === tiroCode);
    const gateway = gateways[position];
    const iuData = {
      ...card,
      updateTime: card.updateTime ?? unit?.updateTime ?? '',
      tiroName: gateway?.tiroName,
      homeId: gateway?.homeId,
    };
    return {
      virtualExperience: false,
      iuData: iuData as ControlPageParams['iuData'],
      iuFunction: unit,
      groupx: position + 1,
      versionModbusProtocol: gateway?.versionModbusProtocol ?? 0,
      plcGatewayMac: String(gateway?.plcGatewayMac ?? 0),
      deviceType: gateway?.type ?? 0,
    };
  }

  /** A monitor may have been taken out of the home elsewhere. */
  private async getBoxBoundStatus({ boxCode }: BoxCard): Promise<boolean> {
    const address = this.urlService.getUrl('BOX_INFO', { homeId: StaticVariable.currentHomeId, boxCode });
    const reply = await this.httpService.httpGet<{ bindingStatus?: string }>(address).catch(() => undefined);
    return reply?.code === '200' && reply.data?.bindingStatus === 'bound';
  }
}
