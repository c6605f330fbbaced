/*
 * Leads the user through the steps on the controller and turns them into a gateway code. `start`
 * resets the run, `locate` fetches the phone's position, and each `nextClick` either moves one
 * step on or asks the service for the unit. Once a unit is found, its gateway is told to locate
 * itself and the two places are compared until the service decides. `isWaiting` locks the button
 * meanwhile, and every finished run goes through `end`, which drops what is pending before it
 * calls back.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import type { PhoneLocation } from '../../../core/records/session';
import { StaticVariable, milliseconds } from '../../../core/static-variable';
import { CommonService } from '../../common.service';
import { DeviceService } from '../../device/device.service';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { Steps } from '../steps';

/** How the wired controller stands before the search. */
export interface ControllerSetting {
  onoff: string;
  mode: string;
  temp: number;
}

/**
 * A mode that is missing here is sent as 0.
 */
const MODE_CODES: Partial<Record<string, number>> = { 制冷: 1, 除湿: 2, 送风: 3, 制热: 4, 地暖: 16 };
/** The controller's change has reached the service by then. */
const STEP_TIME = 6000;
/**
 * The button stays locked this much longer after the step has changed, so a quick second tap
 * cannot hit the new step.
 */
const UNCOVER_DELAY = 200;
/**
 * Counts from the service's acceptance of the locating command and covers a late position as well
 * as all comparisons, which have no other limit in time.
 */
const LOCATING_LIMIT = 180_000;
const POLL_PAUSE = 2000;
const FAILED = '搜索失败';

/** Five temperatures in a row that every controller has. */
const targetsFrom = (temp: number) => [1, 2, 3, 4, 5].map((n) => (temp >= 24 ? temp - n : temp + n));

/**
 * Finds a gateway's code without its label: the user sets a row of temperatures on a wired controller, the service
 * looks for the unit that reports them, and makes sure that the phone is where that unit is.
 */
@Injectable()
export class LostCodeSearch {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly steps = new Steps();
  /**
   * Until `start` is called these values give five steps, as a controller that is on needs no step
   * for switching it on.
   */
  private readonly setting = signal<ControllerSetting>({ onoff: '开机', mode: '', temp: 26 });
  /**
   * Outlives a run: `start` leaves it alone, and `locate` replaces it only when a new one arrives.
   */
  private position?: PhoneLocation;
  private onEnd: (code?: string) => void = () => undefined;

  readonly steptitleArr = computed(() => [
    ...(this.setting().onoff === '开机' ? [] : ['在线控器上完成开机操作']),
    ...targetsFrom(this.setting().temp).map((target) => `在线控器上将温度调至${target}℃`),
  ]);
  /** Counted from 1. */
  readonly step = signal(1);
  readonly isSureTodo = signal(false);
  readonly isWaiting = signal(false);

  /** `onEnd` gets the code, or nothing when the search has failed; the user has been told by then. */
  start(setting: ControllerSetting, onEnd: (code?: string) => void): void {
    // Comes first, so that no timer or reply of an earlier run reaches the new one.
    this.steps.giveUp();
    this.setting.set(setting);
    this.onEnd = onEnd;
    this.step.set(1);
    this.isSureTodo.set(false);
    this.isWaiting.set(false);
  }

  async locate(): Promise<void> {
    this.position = (await this.steps.reply(this.deviceService.theLocation())) ?? this.position;
  }

  async nextClick(): Promise<void> {
    // A second tap during a wait would advance twice or ask twice.
    if (this.isWaiting()) return;
    if (!this.isSureTodo()) return this.commonService.showToast('请勾选确认');
    this.isWaiting.set(true);
    // The service is asked after each of the last three temperatures.
    const count = this.step() - this.steptitleArr().length + 3;
    // With six steps, steps 1 to 3 give -2 to 0 and only advance; steps 4, 5 and 6 give 1, 2 and 3
    // and ask the service.
    await (count < 1 ? this.advance() : this.lookForUnit(count));
  }

  private async advance(): Promise<void> {
    await this.steps.wait(STEP_TIME);
    this.isSureTodo.set(false);
    // The last step repeats itself, so an undecided service can be asked there again and again.
    this.step.update((step) => Math.min(step + 1, this.steptitleArr().length));
    await this.steps.wait(UNCOVER_DELAY);
    this.isWaiting.set(false);
  }

  private async lookForUnit(count: number): Promise<void> {
    await this.steps.wait(milliseconds(String(StaticVariable.deviceDiscoverLoadingTime), 6));
    const { temp, mode } = this.setting();
    // Question 1 sends three temperatures, question 3 all five: the row that the unit should have
    // reported so far.
    const temps = targetsFrom(temp).slice(0, count + 2);
    const body = { temp: temps.join(), mode: MODE_CODES[mode] ?? 0, count, onoff: 1 };
    const reply = await this.post<{ imei: string }>('BIND_NOCODE_ONE', body);
    // No answer at all costs nothing: step and tick stay, and the same tap can be made again. A
    // "202" means undecided and leads to the next temperature; other replies without a unit end
    // the search.
    if (!reply) this.isWaiting.set(false);
    else if (reply.code === '202') await this.advance();
    else if (reply.code === '200' && reply.data) await this.locateUnit(reply.data.imei);
    else this.fail();
  }

  private async locateUnit(imei: string): Promise<void> {
    // The unit's `imei` from the first answer is sent as `tiroCode`; the gateway's code comes only
    // with the reply.
    const body = { homeId: StaticVariable.currentHomeId, ctrlType: 'VX600', tiroCode: imei };
    const reply = await this.post<{ tiroCode: string; locationTime: number }>('BIND_NOCODE_TWO', body);
    if (reply?.code !== '200' || !reply.data) return this.fail();
    this.steps.after(LOCATING_LIMIT, () => this.fail());
    if (!this.position) {
      this.commonService.showToast('定位未获取,请重试');
      await this.locate();
    }
    if (this.position) await this.comparePlaces(this.position, reply.data.tiroCode, reply.data.locationTime);
    else this.fail();
  }

  private async comparePlaces(
    { lat, lng }: PhoneLocation,
    imei: string,
    locationTime: number,
  ): Promise<void> {
    const homeId = String(StaticVariable.currentHomeId);
    const body = { homeId, latitude: lat, longitude: lng, imei, locationTime };
    for (;;) {
      const reply = await this.post('BIND_NOCODE_THREE', body);
      if (reply?.code === '200') return this.end(imei);
      // Only a "203" shows the service's own words. A lost reply ends the search here too, unlike
      // in `lookForUnit`.
      if (reply?.code !== '202') return this.fail(reply?.code === '203' ? reply.message : '');
      await this.steps.wait(POLL_PAUSE);
    }
  }

  private post<T>(key: `BIND_NOCODE_${'ONE' | 'TWO' | 'THREE'}`, body: object) {
    const address = this.urlService.getUrl(key, { homeId: StaticVariable.currentHomeId });
    return this.steps.reply(this.http.httpPost<T | null>(address, body));
  }

  private fail(message?: string): void {
    this.commonService.showToast(message || FAILED);
    this.end();
  }

  private end(code?: string): void {
    // Without this the limit could strike after the end, or a comparison go on after the limit,
    // and `onEnd` would be called twice.
    this.steps.giveUp();
    this.onEnd(code);
  }
}
