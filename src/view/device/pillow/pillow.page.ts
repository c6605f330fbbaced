/*
 * Shows one pillow's sleep reports by night, week or month, and whether the pillow is in reach.
 * The page keeps little itself: SleepReports holds the chosen segment and date, PillowPresence the
 * state of the device, and both are provided here, so each page has its own. ngOnInit opens the
 * two with the mac of the card. Changing the segment, stepping or leaving clears awaitedScores,
 * which is how openCalendar learns that its pending answer is no longer wanted.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { sameIuId } from '../../../core/ids';
import { Overlays } from '../../../core/overlays/overlays';
import type { ReportType } from '../../../core/records/sleep';
import { StaticVariable } from '../../../core/static-variable';
import type { SbrCard } from '../../../services/home/device-card';
import { MonthScores } from '../../../services/pillow/month-scores';
import { PillowPresence } from '../../../services/pillow/pillow-presence';
import { SleepReports } from '../../../services/pillow/sleep-reports';
import { showCalendar } from '../../../ui/calendar/calendar-modal.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import '../../../ui/picture/device-pictures';
import { PictureComponent } from '../../../core/picture/picture.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { DayComponent } from './reports/day.component';
import { MonthComponent } from './reports/month.component';
import { WeekComponent } from './reports/week.component';

/**
 * The position in this list is the tab number, in both directions: MONTH shows as tab 2, and
 * segmentChanged(2) asks for MONTH.
 */
const TABS: ReportType[] = ['DAY', 'WEEK', 'MONTH'];
const PERIOD_NAMES: Record<ReportType, string> = { DAY: '天', WEEK: '周', MONTH: '月' };

/** Whether a pillow is in reach, and how its sleeper slept in a night, a week or a month. Its texts are always Chinese. */
@Component({
  selector: 'page-pillow',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DayComponent,
    MonthComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    SegmentsComponent,
    WeekComponent,
  ],
  providers: [PillowPresence, SleepReports],
  templateUrl: './pillow.page.html',
  styleUrl: './pillow.page.scss',
  host: { lang: 'zh-CN' },
})
export class PillowPage extends BaseComponent implements OnInit {
  readonly iuData = input.required<SbrCard>();

  protected readonly reports = inject(SleepReports);
  protected readonly presence = inject(PillowPresence);
  private readonly monthScores = inject(MonthScores);
  private readonly overlays = inject(Overlays);

  /**
   * Read once, when the page is created, so reports, calendar and settings all stay with the same
   * home.
   */
  private readonly homeId = StaticVariable.currentHomeId;
  private readonly mac = computed(() => this.iuData().deviceMac ?? '');
  /**
   * A rename is written here directly and holds until iuData changes, which brings back the name
   * on the card.
   */
  protected readonly deviceName = linkedSignal(() => this.iuData().deviceName);
  protected readonly tab = computed(() => TABS.indexOf(this.reports.segment()));
  protected readonly periodName = computed(() => PERIOD_NAMES[this.reports.segment()]);
  /** The request whose answer opens the calendar. Whatever else the user does meanwhile gives it up. */
  private awaitedScores?: Promise<unknown>;

  ngOnInit(): void {
    this.reports.open({ homeId: this.homeId, mac: this.mac() });
    this.subscribe('changed', ({ kind, id, name }) => {
      if (kind === 'pillow' && sameIuId(String(id), this.mac()) && name) this.deviceName.set(name);
    });
    void this.presence.open(this.mac());
  }

  ionViewWillLeave(): void {
    this.awaitedScores = undefined;
    this.presence.stopScan();
  }

  protected segmentChanged(tab: number): void {
    this.awaitedScores = undefined;
    this.reports.segmentChanged(TABS[tab]);
  }

  protected step(by: -1 | 1): void {
    this.awaitedScores = undefined;
    this.reports.step(by);
  }

  /**
   * A further tap does nothing while the request runs or its calendar is open, since awaitedScores
   * stays set until the calendar has answered or another action clears it.
   */
  protected async openCalendar(): Promise<void> {
    if (this.awaitedScores) return;
    const [date, homeId, mac] = [this.reports.myDate(), this.homeId, this.mac()];
    const scores = (this.awaitedScores = this.monthScores.read(homeId, mac, date));
    // The answer is wrapped in an object, so that even an empty one counts as a reply. Only a
    // failure gives undefined, and then no calendar opens and a later tap may ask again.
    const reply = await scores.then((data) => ({ data })).catch(() => undefined);
    // Comparing with this very promise, and not just checking that one is set, also drops an old
    // answer when the user gave up and then tapped again.
    if (this.awaitedScores !== scores || this.destroyRef.destroyed) return;
    const inputs = { date, ...reply, homeId, mac, showStar: true };
    const picked = reply && (await showCalendar(this.overlays, inputs).answer);
    this.awaitedScores = undefined;
    if (picked) this.reports.pickNight(picked.date);
  }

  protected toIuSetting(): void {
    // The name is left out here because deviceName may already hold a newer one than the card.
    const { updateTime, groupId, deviceType2 } = this.iuData();
    void this.pages.push('DeviceSetPage', {
      homeId: this.homeId,
      iuId: this.mac(),
      iuName: this.deviceName(),
      updateTime,
      tiroCode: '',
      groupId,
      virtualExperience: false,
      deviceType2,
      deviceType: 1,
      mac: this.mac(),
      blueStatus: this.presence.deviceStatus() === '离线' ? '0' : '1',
    });
  }
}
