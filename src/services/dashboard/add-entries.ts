import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { isPresent, sameId } from '../../core/ids';
import { PageStack } from '../../core/navigation/page-stack';
import type { HomeDetail } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { CameraGate } from '../device/camera-gate';
import { MOST_HOMES } from '../family/home-list';
import { HomeFlag, HomeStore } from './home-store';

const MOST_GATEWAYS = 8;

/** The ways from the dashboard to what adds something: devices, members, scenes, homes. */
@Injectable()
export class AddEntries {
  private readonly store = inject(HomeStore);
  private readonly pages = inject(PageStack);
  private readonly cameraGate = inject(CameraGate);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);

  /** The scanner is opening: no scene is run meanwhile. */
  isScan = false;

  /** While another home is on its way, or was refused, the record at hand is still that of the former one. */
  private get home(): HomeDetail | undefined {
    const home = this.store.homeDetail();
    return sameId(home?.homeId, StaticVariable.currentHomeId) ? home : undefined;
  }

  /** Only its administrator invites to a home. */
  mayInvite(): boolean {
    return this.store.flag() !== HomeFlag.NO_HOME && !!this.home && this.store.isAdmin();
  }

  /**
   * Whether there is a home that something can be added to. Whoever has none is led to its creation first, but only once
   * the service has said so.
   */
  async hasHome(): Promise<boolean> {
    if (this.store.flag() === undefined) return false;
    const isThere = isPresent(StaticVariable.currentHomeId);
    if (!isThere && this.store.flag() === HomeFlag.NO_HOME) await this.pages.push('FamilyAddPage');
    return isThere;
  }

  async toBindList(): Promise<void> {
    if (!(await this.hasHome())) return;
    const homeDetail = this.home;
    const gateways = homeDetail?.deviceList ?? [];
    if (gateways.length >= MOST_GATEWAYS) return this.tell('FAMILY_DETAIL.ADD_DEVICE_TOP');
    await this.pages.push('BindingPage', { homeId: StaticVariable.currentHomeId, homeDetail });
  }

  async toMemberAdd(): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    await this.pages.push('MemberAddPage', { homeId, familyName: this.store.homeName() });
  }

  async addScene(): Promise<void> {
    if (this.store.deviceList().length) await this.pages.push('AddPage');
    // Until the home has come, nobody knows that it has none.
    else if (this.home) this.commonService.showToast('请先添加Ovaro中央空调。');
  }

  /** Searches the indoor units of the first gateway again. */
  async toCurrentNbStep3(): Promise<void> {
    const [gateway] = this.store.deviceList();
    if (!gateway) return;
    await this.pages.push('BindNbPage', {
      nbUpdateTime: gateway.updateTime,
      tiroCode: gateway.tiroCode,
      homeId: StaticVariable.currentHomeId,
      step: 3,
      onlyBindNb: false,
      deviceType: gateway.type,
    });
  }

  /** Joins a home by the code that one of its members shows. */
  async toScan(): Promise<void> {
    if (this.store.homeList().length >= MOST_HOMES) return this.tell('FAMILY_ADD.OVER_EIGHT');
    if (!(await this.cameraGate.pass())) return;
    this.isScan = true;
    await this.pages.push('ScanPage', { isFamily: true }).finally(() => (this.isScan = false));
  }

  private tell(key: string): void {
    this.commonService.showToast(this.translate.instant(key));
  }
}
