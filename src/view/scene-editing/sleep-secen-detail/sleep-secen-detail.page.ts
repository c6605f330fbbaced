import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { HomeDetail, SmartScene } from '../../../core/records/home';
import type { SleepCurve } from '../../../core/records/scene';
import { StaticVariable } from '../../../core/static-variable';
import { CommonService } from '../../../services/common.service';
import { getDeviceStr, namedCurves } from '../../../services/scene-editing/curve-names';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import { SceneRequests } from '../../../services/scene-editing/scene-requests';
import { isOn } from '../../../services/scenes/scene-codes';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../ui/picture/picture.component';
import { addPictures } from '../../../ui/picture/pictures';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';
import '../pictures';
import night from './night.svg' with { loader: 'text' };

addPictures({ sleep_night: night });

const MOST_CURVES = 12;
/** The refusals of the list that the user is told. */
const TOLD = ['201', '400', '500'];

/** The sleep curves of the home: each can be switched and opened, and further ones added. */
@Component({
  selector: 'page-sleep-secen-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, PageHeaderComponent, PictureComponent, ToggleComponent, TranslatePipe],
  templateUrl: './sleep-secen-detail.page.html',
  styleUrl: './sleep-secen-detail.page.scss',
  host: { class: 'cooling' },
})
export class SleepSecenDetailPage extends BaseComponent {
  readonly smartScene = input.required<SmartScene>();
  /** Only handed on. */
  readonly smartList = input<readonly SmartScene[]>();

  private readonly requests = inject(SceneRequests);
  private readonly freshHome = inject(FreshHome);
  private readonly commonService = inject(CommonService);
  private readonly homeId = StaticVariable.currentHomeId;
  private homeDetail?: HomeDetail;
  private loads = 0;

  /** Nothing until it has loaded once. */
  protected readonly sleepCureList = signal<SleepCurve[] | undefined>(undefined);
  protected readonly hasAsked = signal(false);
  protected readonly getDeviceStr = getDeviceStr;
  protected readonly isOn = isOn;

  ionViewWillEnter(): void {
    void this.load();
  }

  protected readonly load = async (): Promise<void> => {
    const home = await this.freshHome.read();
    if (home) {
      this.homeDetail = home;
      await this.getSecenDetail();
    }
    this.hasAsked.set(true);
  };

  /** The switch moves with the reload. A refusal reloads too: the stamp may have been stale. */
  protected async openChangeCurve(curve: SleepCurve): Promise<void> {
    const reply = await this.requests.switchCurve(this.homeId, curve);
    if (!reply) return;
    this.commonService.showToast(reply.code === '200' ? '处理成功' : reply.message);
    const isReloaded = await this.getSecenDetail();
    if (isReloaded || reply.code !== '200') return;
    // Where no reload brings the new state, the switch must not go on showing the old one.
    const switched = {
      ...curve,
      openFlg: isOn(curve.openFlg) ? '0' : '1',
      updateTime: reply.data?.updateTime ?? curve.updateTime,
    };
    this.sleepCureList.update((curves) => curves?.map((one) => (one === curve ? switched : one)));
  }

  /** Without a curve, a new one. */
  protected goCurveDetail(curve?: SleepCurve): void {
    const curves = this.sleepCureList();
    if (!curves) return;
    if (!curve && curves.length >= MOST_CURVES) {
      return this.commonService.showToast('已达睡眠联动场景数量上限, 不可添加');
    }
    void this.pages.push('SceneDetailPage', {
      smartScene: this.smartScene(),
      smartList: this.smartList(),
      curve,
    });
  }

  /** Whether the list is now as the service holds it. */
  private async getSecenDetail(): Promise<boolean> {
    if (this.destroyRef.destroyed) return false;
    const load = ++this.loads;
    const reply = await this.requests.read(this.homeId, this.smartScene().smartId);
    if (!reply || load !== this.loads || this.destroyRef.destroyed) return false;
    if (reply.code === '200')
      this.sleepCureList.set(namedCurves(reply.data?.curveList ?? [], this.homeDetail!));
    else if (TOLD.includes(reply.code)) this.commonService.showToast(reply.message);
    return reply.code === '200';
  }
}
