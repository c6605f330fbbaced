/*
 * Shows the latest readings of one monitor and leads to the pages for a single reading, the clean
 * index report and the settings. The page provides its own `LatestAir`, which holds what was
 * fetched: `ngOnInit` hands it the monitor, and the cards, the battery and the light are computed
 * from its signals, so they follow a load without being set by hand. The pages pushed from here
 * get the monitor's ids and plain values as they stood at the tap, so a later refresh here does
 * not change them.
 */
import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import batteryCharging from '@mdi/svg/svg/battery-charging.svg' with { loader: 'text' };
import batteryHigh from '@mdi/svg/svg/battery-high.svg' with { loader: 'text' };
import batteryLow from '@mdi/svg/svg/battery-low.svg' with { loader: 'text' };
import gestureTap from '@mdi/svg/svg/gesture-tap.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { MonitorModel } from '../../../core/codes/device-codes';
import { sameId, sameIuId } from '../../../core/ids';
import type { BoxRecord } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { LatestAir } from '../../../services/air-monitor/latest-air';
import {
  CO2,
  HUMI,
  OWN_READING,
  PM25,
  READINGS,
  type ReadingCode,
  TEMP,
  isClimate,
} from '../../../services/air-monitor/readings';
import { StorageService } from '../../../services/storage.service';
import { LiveListComponent } from '../../../ui/lists/live-list.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { Logger } from '../../../platform/logger';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';
import { CleanIndexComponent, lightOf } from '../parts/clean-index.component';
import { ReadingCardComponent } from './reading-card.component';

// Runs once, when the module is loaded, so the names are registered before this page is first
// drawn.
addPictures({
  icon_battery_charging: batteryCharging,
  icon_battery_high: batteryHigh,
  icon_battery_low: batteryLow,
  icon_pointing_finger: gestureTap,
});

/**
 * Stands in for a reading that today's record lacks, and for the humidity when the detail page
 * opens for a reading outside the climate pair.
 */
const NO_READING = { latest: 0, max: 0, avg: 0 };

/** How good the air around one monitor is. It is read when the page opens and when the user pulls, never by itself. */
@Component({
  selector: 'page-control-qp',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CleanIndexComponent,
    DecimalPipe,
    LiveListComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    ReadingCardComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  providers: [LatestAir],
  templateUrl: './control-qp.page.html',
  styleUrls: ['../parts/panels.scss', './control-qp.page.scss'],
  host: { '[class]': 'light()' },
})
export class ControlQpPage extends BaseComponent implements OnInit {
  readonly iuData = input.required<BoxRecord & { onLineFake?: boolean }>();

  protected readonly air = inject(LatestAir);
  private readonly storageService = inject(StorageService);
  private readonly logger = inject(Logger);
  /**
   * Read once when the page is created, so a later change of the current home does not reach it.
   */
  private readonly homeId = Number(StaticVariable.currentHomeId);
  private readonly monitor = computed(() => ({ homeId: this.homeId, boxCode: this.iuData().boxCode }));

  /**
   * Can be overwritten by a rename while the page is open; a new `iuData` puts the name from the
   * input back.
   */
  protected readonly pageTitle = linkedSignal(() => this.iuData().boxName);
  protected readonly isFirstEnter = signal(!!this.storageService.get('isFirstBindBox'));
  protected readonly light = computed(() => lightOf(this.air.cleanIndexStr()));
  /**
   * A model without a reading of its own gets four cards, as the missing code is dropped. While
   * the air is unknown the value is undefined, which a card shows as dashes; a known record
   * without the field gives 0 instead.
   */
  protected readonly cards = computed(() =>
    ([TEMP, HUMI, PM25, CO2, OWN_READING[this.iuData().subType]] as const).flatMap((code) =>
      code ? [{ code, value: this.air.isUnknown() ? undefined : this.reading(code).latest }] : [],
    ),
  );
  /**
   * Undefined for every model but the WIFI one. There, an unknown percentage stays undefined,
   * while a known record without a battery counts as 0.
   */
  protected readonly battery = computed(() => {
    if (!sameId(this.iuData().subType, MonitorModel.WIFI)) return undefined;
    const battery = this.air.today()?.battery;
    return {
      isCharging: sameId(battery?.status, 1),
      percentage: this.air.isUnknown() ? undefined : (battery?.percentage ?? 0),
    };
  });

  ngOnInit(): void {
    const { boxCode, subType, version, onLineFake } = this.iuData();
    this.logger.debug(`Air monitor: ${JSON.stringify({ boxCode, subType, version, onLineFake })}`);
    // A rename without a name is ignored. Only the title changes, as `iuData` keeps the old name.
    this.subscribe('changed', ({ kind, id, name }) => {
      if (kind === 'monitor' && sameIuId(String(id), boxCode) && name) this.pageTitle.set(name);
    });
    this.air.getBoxData(this.monitor(), onLineFake);
  }

  /**
   * Waits half a second before asking, so a pull lasts at least that long. Being an arrow
   * function, it keeps `this` when handed over as a callback.
   */
  protected readonly doRefresh = async () => {
    await new Promise<void>((resolve) => this.timers.after(500, resolve));
    await this.air.getBoxInfoData();
  };

  /**
   * The signal hides the hint at once; the stored flag keeps it hidden when the page is next
   * created.
   */
  protected isShowMask(): void {
    this.isFirstEnter.set(false);
    this.storageService.set('isFirstBindBox', false);
  }

  /**
   * Temperature and humidity share one detail page, so either tap sends both: for HUMI, `index` is
   * HUMI but `indexInfo` is the temperature and `humiInfo` the humidity. PM25 sends its own
   * reading and `NO_READING`.
   */
  protected toDetail(index: ReadingCode): void {
    void this.pages.push('QpControlDetailPage', {
      ...this.monitor(),
      index,
      indexInfo: this.reading(isClimate(index) ? TEMP : index),
      humiInfo: isClimate(index) ? this.reading(HUMI) : NO_READING,
    });
  }

  protected toCleanReport(): void {
    void this.pages.push('QpCleanReportPage', {
      ...this.monitor(),
      subType: this.iuData().subType,
      cleanIndex: this.air.cleanIndex(),
      cleanIndexStr: this.air.cleanIndexStr(),
      time: this.air.today()?.timestamp ?? Date.now(),
    });
  }

  /**
   * Sends the title rather than the name in `iuData`, so a rename heard meanwhile is carried
   * along.
   */
  protected toBoxSetting(): void {
    void this.pages.push('QpControlSetPage', {
      ...this.monitor(),
      boxName: this.pageTitle(),
      version: this.iuData().version,
    });
  }

  /**
   * Makes `latest` a number: "21.5" becomes 21.5, and a missing or unreadable one becomes 0. The
   * other fields are copied as they are.
   */
  private reading(code: ReadingCode) {
    const reading = this.air.today()?.[READINGS[code].field] ?? NO_READING;
    return { ...reading, latest: Number(reading.latest) || 0 };
  }
}
