/*
 * Lists the sleep curves of a home, switches them and opens the page of one. A load reads the home
 * first and then the scene, which HeldScene keeps; the list is computed from both. Entering the
 * page starts a load that is repeated until it is answered, while a change made elsewhere reads
 * only the scene again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import type { HomeDetail, SmartScene } from '../../../core/records/home';
import type { SleepCurve } from '../../../core/records/scene';
import { StaticVariable } from '../../../core/static-variable';
import { CommonService } from '../../../services/common.service';
import { untilAnswered } from '../../../services/control/settled';
import type { RequestOptions } from '../../../services/requests/http.service';
import { STALE } from '../../../services/requests/sure-writes';
import { getDeviceStr, namedCurves } from '../../../services/scene-editing/curve-names';
import { FreshHome } from '../../../services/scene-editing/fresh-home';
import { HeldScene } from '../../../services/scene-editing/held-scene';
import { isOn } from '../../../services/scenes/scene-codes';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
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
  providers: [HeldScene],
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

  /**
   * Provided by this component, so each page holds its own scene and its own sign.
   */
  private readonly held = inject(HeldScene);
  private readonly freshHome = inject(FreshHome);
  private readonly commonService = inject(CommonService);
  /**
   * Taken once, when the page is made: a later change of the current home does not turn this
   * page's reads to another one.
   */
  private readonly homeId = StaticVariable.currentHomeId;
  private readonly homeDetail = signal<HomeDetail | undefined>(undefined);

  /** Nothing until it has loaded once. */
  protected readonly sleepCureList = computed(() => {
    // A loaded scene without a curveList counts as one with no curves. That differs from
    // undefined, with which goCurveDetail does nothing.
    const [scene, home] = [this.held.detail(), this.homeDetail()];
    return scene && home && namedCurves(scene.curveList ?? [], home);
  });
  /**
   * Turns true when a load has run to its end, answered or not, and is not reset. Together with a
   * missing list it tells a failed load from one still under way.
   */
  protected readonly hasAsked = signal(false);
  /** What has become of a curve shows in the list, even when that could not be read at once. */
  private readonly loadUntilAnswered = untilAnswered((options) => this.load(options));
  protected readonly getDeviceStr = getDeviceStr;
  protected readonly isOn = isOn;

  constructor() {
    super();
    this.subscribe('changed', ({ kind, homeId, by }) => {
      const isOther = kind === 'sleepCurve' && sameId(homeId, this.homeId) && by !== this.held.sign;
      // While another page lies on top nothing is read, since ionViewWillEnter loads again on the
      // way back.
      if (isOther && this.isOnTop) void this.getSecenDetail();
    });
  }

  ionViewWillEnter(): void {
    // The field behind this call is set up before load has its value. Its arrow looks load up only
    // when called; handing over this.load directly would have passed undefined.
    void this.loadUntilAnswered({});
  }

  /** Returns whether the service has answered. */
  protected readonly load = async (options?: RequestOptions): Promise<boolean> => {
    // Without a fresh home the one from an earlier load serves on, so the list stays. With
    // neither, the scene is not asked for and the load counts as unanswered.
    const home = (await this.freshHome.read()) ?? this.homeDetail();
    this.homeDetail.set(home);
    const isAnswered = !!home && (await this.getSecenDetail(options));
    this.hasAsked.set(true);
    return isAnswered;
  };

  protected async openChangeCurve(curve: SleepCurve): Promise<void> {
    const { isDone, reply } = await this.held.switchCurve(curve);
    // Without a reply nothing is shown and nothing is read again here.
    if (isDone) this.commonService.showToast('处理成功');
    else if (reply) this.commonService.showToast(reply.message);
    // A refusal may have been about more than the stamp.
    if (reply && reply.code !== STALE) await this.getSecenDetail();
  }

  /** Without a curve, a new one. */
  protected goCurveDetail(curve?: SleepCurve): void {
    // Before the first load the number of curves is unknown, so the limit could not be checked.
    const curves = this.sleepCureList();
    if (!curves) return;
    // The limit concerns only new curves: with 11 in the list a twelfth can be added, with 12 no
    // more, but each of the 12 still opens.
    if (!curve && curves.length >= MOST_CURVES) {
      return this.commonService.showToast('已达睡眠联动场景数量上限, 不可添加');
    }
    void this.pages.push('SceneDetailPage', {
      smartScene: this.smartScene(),
      smartList: this.smartList(),
      curve,
    });
  }

  private async getSecenDetail(options?: RequestOptions): Promise<boolean> {
    // True ends the repeated load; false would ask for another try on behalf of a page that is
    // gone.
    if (this.destroyRef.destroyed) return true;
    // The read names no scene itself, so the scene has to be opened first.
    this.held.open(this.homeId, this.smartScene().smartId);
    const reply = await this.held.read(options);
    if (reply && TOLD.includes(reply.code)) this.commonService.showToast(reply.message);
    // A refusal is an answer too, so only a missing reply leads to another try.
    return !!reply;
  }
}
