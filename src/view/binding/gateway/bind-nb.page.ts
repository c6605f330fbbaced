/*
 * Leads through adding a gateway and naming its indoor units, with `GatewayBinding` holding the
 * progress. The inputs are copied into the binding first; then either the scanner delivers a code
 * or, from step 3, the search for units starts directly. The state of the binding decides which
 * step is marked and whether leaving needs a confirmation. Found units are copied into an editable
 * list of names, which is checked and saved before the page returns to the root. With `onlyBindNb`
 * the way ends earlier, at the page for accessories.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { GatewayBinding, type GatewayState } from '../../../services/binding/gateway/gateway-binding';
import { UnitNames } from '../../../services/binding/gateway/unit-names';
import { UnitSignals } from '../../../services/binding/gateway/unit-signals';
import { Steps } from '../../../services/binding/steps';
import { CommonService } from '../../../services/common.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { DeviceRowComponent } from '../parts/device-row.component';
import { SearchRingComponent } from '../parts/search-ring.component';
import { StepMarksComponent } from '../parts/step-marks.component';
import { UnitNamingComponent } from './unit-naming.component';

/**
 * Milliseconds that the message about the successful save stays in view before the page is left.
 */
const RETURN_DELAY = 800;

/** The step that each state belongs to, and whether something would be lost by leaving it. */
const STATES: Record<GatewayState, { step: number; asksFirst: boolean }> = {
  preparing: { step: 1, asksFirst: false },
  scanning: { step: 2, asksFirst: false },
  binding: { step: 3, asksFirst: true },
  bindingFailed: { step: 3, asksFirst: false },
  searching: { step: 3, asksFirst: true },
  searchFailed: { step: 3, asksFirst: false },
  found: { step: 3, asksFirst: true },
  naming: { step: 4, asksFirst: true },
};

/** Adds an installation to a home: its gateway by the code, then its indoor units under the names the user gives. */
@Component({
  selector: 'page-bind-nb',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DeviceRowComponent,
    PageHeaderComponent,
    PictureComponent,
    SearchRingComponent,
    StepMarksComponent,
    TranslatePipe,
    UnitNamingComponent,
  ],
  providers: [GatewayBinding, UnitSignals],
  templateUrl: './bind-nb.page.html',
  styleUrl: '../step-page.scss',
  host: { class: 'cooling' },
})
export class BindNbPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string | undefined>(0);
  /** 3 searches the indoor units of a gateway that the home has; the next three say which. */
  readonly step = input(1);
  readonly tiroCode = input('');
  readonly nbUpdateTime = input<number | undefined>(0);
  readonly deviceType = input<string>();
  /** Ends once the gateway is bound, back on the page that adds accessories. */
  readonly onlyBindNb = input(false);

  protected readonly binding = inject(GatewayBinding);
  private readonly unitSignals = inject(UnitSignals);
  private readonly unitNames = inject(UnitNames);
  private readonly commonService = inject(CommonService);
  private readonly steps = new Steps();
  /**
   * Undefined until a save has been answered. Either outcome ends the question on leaving, while
   * only 'done' blocks another save.
   */
  private readonly save = signal<'failed' | 'done' | undefined>(undefined);
  private readonly asksFirst = computed(() => STATES[this.binding.state()].asksFirst && !this.save());

  protected readonly bindingStep = computed(() => STATES[this.binding.state()].step);
  protected readonly iuList = computed(() => this.binding.result().iuList ?? []);
  protected readonly names = signal<readonly string[]>([]);
  /**
   * The last three characters of the code tell the gateways apart: a code ending in 0456 adds 456
   * to the label.
   */
  protected readonly iuUnitsName = computed(
    () => this.text('COMMON.IU_MODULE') + this.binding.tiroCode().slice(-3),
  );
  /**
   * Leaves out the first seven characters, so ABCDEFG1234 is shown as 1234; a code of seven
   * characters or fewer gives an empty text.
   */
  protected readonly tiroCodeShort = computed(() => this.binding.tiroCode().slice(7));

  constructor() {
    super();
    effect(() => this.pages.keepFromSwipe(this.element, this.asksFirst()));
  }

  /**
   * Everything the binding needs is copied before the last line, because `retrySearchIu` takes no
   * arguments and works with what the binding holds.
   */
  ngOnInit(): void {
    const { binding } = this;
    binding.homeId = this.homeId() ?? 0;
    binding.nbUpdateTime = this.nbUpdateTime() ?? 0;
    binding.deviceType = this.deviceType();
    binding.tiroCode.set(this.tiroCode());
    // Set only for this purpose; otherwise the binding keeps its own course after the gateway is
    // bound.
    if (this.onlyBindNb()) binding.afterBinding = () => void this.backToAccessories();
    this.subscribe('nbCodeGetSuccess', (code) => binding.takeCode(code));
    this.subscribe('BindNbPageEventBack', () => void this.clickBack());
    if (this.step() === 3) binding.retrySearchIu();
  }

  ionViewDidEnter(): void {
    // A scanner that was swiped away hands nothing back.
    if (this.binding.state() === 'scanning') this.binding.takeCode('');
    // Coming back to the naming step starts the signals of the units again, but not after a
    // successful save, when the page is about to close.
    if (this.binding.state() === 'naming' && this.save() !== 'done') this.listenToUnits();
  }

  ionViewDidLeave(): void {
    this.binding.stop();
  }

  protected scan(): void {
    const { binding } = this;
    binding.awaitCode();
    void this.pages.push('ScanNBCodePage', {
      homeId: binding.homeId,
      tiroCode: binding.tiroCode(),
      // The code can arrive through this function or through the event 'nbCodeGetSuccess'; both
      // end in `takeCode`.
      callbackFunction: (code: string) => binding.takeCode(code),
      pageName: 'BindNbPage',
    });
  }

  protected toNaming(): void {
    // Names and units belong together by position alone, so a unit without a name still gets an
    // empty text: units named A and nothing become A and ''.
    this.names.set(this.iuList().map(({ iuName }) => iuName ?? ''));
    this.binding.state.set('naming');
    // Changing the state does not enter the page again, so `ionViewDidEnter` would not start the
    // signals here.
    this.listenToUnits();
  }

  /**
   * Checks the names locally, sends them and keeps the outcome. A fault in a name is shown without
   * any request, and a failed save leaves the page open for another try.
   */
  protected async saveIuInfo(): Promise<void> {
    if (this.save() === 'done') return;
    const fault = this.unitNames.faultOf(this.names());
    if (fault) return this.commonService.showToast(fault);
    const { homeId, nbUpdateTime, result } = this.binding;
    const request = this.unitNames.save(homeId, nbUpdateTime, result(), this.names());
    const outcome = await this.steps.reply(this.whileLoading(request));
    this.save.set(outcome?.isDone ? 'done' : 'failed');
    // A newer update time is kept even if the save failed, so the next try sends that one; without
    // an outcome the old one stays.
    this.binding.nbUpdateTime = outcome?.updateTime ?? nbUpdateTime;
    if (!outcome?.isDone) {
      // If the service replied, its own message is shown; the general text is for the case that no
      // reply came.
      const reason = outcome?.reply ? outcome.reply.message : this.text('BINDING.AIR_SAVE_FAILED');
      return this.commonService.showToast(reason);
    }
    this.commonService.showToast(this.text('COMMON.SAVE_SUCCESS'));
    // The signals end before the delay, since the cards need not blink any more during it.
    this.unitSignals.stop();
    this.steps.after(RETURN_DELAY, () => void this.pages.popToRoot());
  }

  protected async clickBack(): Promise<void> {
    if (!this.asksFirst() || (await this.showConfirm('是否放弃当前操作？'))) await this.closePage();
  }

  private listenToUnits(): void {
    this.unitSignals.openIuStatusListener(this.binding.homeId, this.binding.tiroCode(), this.iuList());
  }

  /**
   * The event goes out after the return is complete; BindPlcPage answers it by reading its
   * gateways again.
   */
  private async backToAccessories(): Promise<void> {
    this.commonService.showToast('NB设备绑定成功');
    await this.pages.popTo('BindPlcPage');
    this.events.publish('addPlcNbSuccess');
  }
}
