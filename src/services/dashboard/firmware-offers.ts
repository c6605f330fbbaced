import { DestroyRef, Injectable, inject } from '@angular/core';
import { isPresent, sameId } from '../../core/ids';
import type { OtaStrategy } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { FirmwareUpgrade, type OfferStage, stageOf } from '../device/firmware-upgrade';
import { CurrentHome } from '../home/current-home';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { HomeStore } from './home-store';

export interface FirmwareOffer {
  description: string;
  progress: OfferStage;
}

/** The packages that the service wants to be offered unasked, of the first gateway that has any. */
export function popupOffer(gateways: readonly OtaStrategy[]): FirmwareOffer | undefined {
  const packages = gateways
    .map(({ otaList }) => (otaList ?? []).filter(({ popupFlg }) => sameId(popupFlg, 1)))
    .find(({ length }) => length);
  if (!packages) return undefined;
  const different = packages.filter(
    ({ otaId }, index) => packages.findIndex((other) => sameId(other.otaId, otaId)) === index,
  );
  return {
    description: different.map(({ otaDesc }) => otaDesc).join(''),
    progress: stageOf(packages),
  };
}

/** Offers new firmware for the gateways of the current home, once in each visit. */
@Injectable()
export class FirmwareOffers {
  private readonly store = inject(HomeStore);
  private readonly upgrade = inject(FirmwareUpgrade);
  private readonly currentHome = inject(CurrentHome);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly destroyRef = inject(DestroyRef);
  /** The offer of this visit. It stays when it has been answered. */
  private otaModal?: Promise<unknown>;

  async requestOtas(): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    if (!isPresent(homeId)) return;
    const isCurrent = this.currentHome.mark();
    const reply = await this.httpService
      .httpPost<{ homeList?: { homeId: number; deviceList?: OtaStrategy[] }[] } | null>(
        this.urlService.getUrl('OTAS_GETOTAS'),
        { homeIdList: [homeId], noNetTip: true },
      )
      .catch(() => undefined);
    if (reply?.code !== '200' || !isCurrent()) return;
    const gateways = reply.data?.homeList?.find((home) => sameId(home.homeId, homeId))?.deviceList ?? [];
    const offer = popupOffer(gateways);
    const isSeen = this.store.isShown() && !this.destroyRef.destroyed;
    if (!offer || this.otaModal || !isSeen) return;
    // Two searches run side by side: set before anything is waited for.
    this.otaModal = this.upgrade.showUpgradePop(offer.description, offer.progress, gateways, Number(homeId));
    await this.otaModal;
  }

  /** The next load may offer again. */
  forget(): void {
    this.otaModal = undefined;
  }
}
