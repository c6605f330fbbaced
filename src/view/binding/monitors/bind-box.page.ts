/*
 * Walks through five views held in one signal: introduction, help, code entry, search and naming.
 * A complete code sets off a timed passage through the search view to the naming view, and
 * `toFinished` then sends that code to `MonitorBinding`. Waits, progress and the binding's reply
 * share one `Steps`, so giving it up on new input or on the back arrow concerns all of them.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { Progress } from '../../../services/binding/progress';
import { RoomChoice } from '../../../services/binding/room-choice';
import { Steps } from '../../../services/binding/steps';
import { MonitorBinding, RETURN_DELAY } from '../../../services/binding/wireless/monitor-binding';
import { CommonService } from '../../../services/common.service';
import { CarouselComponent } from '../../../ui/carousel/carousel.component';
import { SlideDirective } from '../../../ui/carousel/slide.directive';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';
import { DeviceNamingComponent } from '../parts/device-naming.component';
import { homeToAddTo } from '../parts/home-to-add-to';
import { ProgressBarComponent } from '../parts/progress-bar.component';
import { SearchRingComponent } from '../parts/search-ring.component';
import { CodeBoxesComponent } from './code-boxes.component';

/**
 * Serves both the number of boxes and the check in `typeCode`, so the two cannot drift apart.
 */
const CODE_LENGTH = 6;
const SEARCH_DELAY = 1000;
const SEARCH_TIME = 3000;

/**
 * Each view needs an entry in `VIEWS`, which supplies the title and the way back.
 */
type View = 'introduction' | 'help' | 'code' | 'search' | 'naming';

/** The back arrow of a view without `back` closes the page. */
const VIEWS: Record<View, { title: string; back?: View }> = {
  introduction: { title: '' },
  help: { title: '看不到验证码？' },
  code: { title: '添加青萍空气检测仪', back: 'introduction' },
  search: { title: '搜索青萍空气检测仪', back: 'code' },
  naming: { title: '青萍空气检测仪', back: 'code' },
};

const SLIDES = [
  {
    picture: 'binding-monitor-wifi',
    heading: '第一步',
    text: '空气检测仪开机后，请先在本机上完成联网操作。',
    note: '(首页右滑，选择WiFi图标，选择要连接的路由器并输入密码)',
  },
  {
    picture: 'binding-monitor-settings',
    heading: '第二步',
    text: '请在检测仪的“设置”中选择“智能联动”',
    note: '',
  },
  { picture: 'binding-monitor-code', heading: '第三步', text: '点击“其他”，获得验证码', note: '' },
];

/** Adds an air monitor of the Wi-Fi model by the code that it shows. The phone never talks to the monitor itself. */
@Component({
  selector: 'page-bind-box',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CarouselComponent,
    CodeBoxesComponent,
    DeviceNamingComponent,
    PageHeaderComponent,
    PictureComponent,
    ProgressBarComponent,
    SearchRingComponent,
    SlideDirective,
    TickBoxComponent,
  ],
  providers: [MonitorBinding, RoomChoice],
  templateUrl: './bind-box.page.html',
  styleUrls: ['../step-page.scss', './bind-box.page.scss'],
})
export class BindBoxPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();

  protected readonly binding = inject(MonitorBinding);
  private readonly commonService = inject(CommonService);
  private readonly steps = new Steps();
  protected readonly slides = SLIDES;
  protected readonly codeLength = CODE_LENGTH;
  /**
   * Shares the page's `steps`, so that the progress belongs to the same run as the waits in
   * `typeCode`.
   */
  protected readonly progress = new Progress(this.steps);
  protected readonly view = signal<View>('introduction');
  protected readonly pageTitle = computed(() => VIEWS[this.view()].title);
  protected readonly slide = signal(0);
  protected readonly isShowCodeNo = signal(false);
  protected readonly codeNo = signal('');

  ngOnInit(): void {
    this.binding.open(homeToAddTo(this.homeId()), 1201);
  }

  protected toHelp(): void {
    this.isShowCodeNo.set(false);
    this.view.set('help');
  }

  /**
   * Empties the code, unlike the way back through `clickBack`, which returns to the code view with
   * the typed code still there.
   */
  protected toCode(): void {
    this.codeNo.set('');
    this.view.set('code');
  }

  protected async typeCode(code: string): Promise<void> {
    // Runs on each change of the code. Without it, the delay begun by a complete code would still
    // lead to the search after a character was deleted.
    this.steps.giveUp();
    this.codeNo.set(code);
    // Five characters end here; the sixth starts the passage to the naming view.
    if (code.length < CODE_LENGTH) return;
    // Leaves the full code on view for a second. Together with the search, naming follows after
    // 1000 + 3000 = 4000 ms.
    await this.steps.wait(SEARCH_DELAY);
    this.view.set('search');
    // The time given is 3000 / 2 = 1500 ms, half of the wait that follows. Nothing is requested
    // meanwhile; the code first goes out in `toFinished`.
    this.progress.run(50, SEARCH_TIME / 2);
    await this.steps.wait(SEARCH_TIME);
    this.view.set('naming');
  }

  protected async toFinished(): Promise<void> {
    if (!this.binding.mayBind()) return;
    const reply = await this.steps.reply(this.whileLoading(this.binding.bind(this.codeNo())));
    this.commonService.showToast(reply ? reply.message : '绑定失败');
    // Without a reply the view stays at naming, with the name and code intact for another try.
    if (reply) this.timers.after(RETURN_DELAY, () => void this.pages.popToRoot());
  }

  protected clickBack(): void {
    // Comes first, so that a wait still running cannot move the view on after the user has gone
    // back.
    this.steps.giveUp();
    const { back } = VIEWS[this.view()];
    if (back) this.view.set(back);
    else void this.closePage();
  }
}
