import { Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { IuSearchResult, NbIotInfo } from '../../../core/records/binding';
import type { HomeDetail } from '../../../core/records/home';
import type { ResponseEnvelope } from '../../../core/records/session';
import { CommonService } from '../../common.service';
import type { HomeOutcome } from '../../home/home-writes';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { BoundDevices } from '../bound-devices';
import { phonePosition } from '../phone-position';
import { Steps } from '../steps';

/** The scanner has closed by then. */
const START_DELAY = 1500;
const BINDING_LIMIT = 60_000;
const SEARCH_LIMIT = 600_000;
const POLL_PAUSE = 2000;
const RESULT_DELAY = 1000;
const BOUND_ELSEWHERE = ['201', '203', '204', '205'];

export type GatewayState =
  'preparing' | 'scanning' | 'binding' | 'bindingFailed' | 'searching' | 'searchFailed' | 'found' | 'naming';

/** The service's way to say that a gateway has not reported yet. */
const isEmptyObject = (data: unknown) => !!data && typeof data === 'object' && !Object.keys(data).length;

type Bound = HomeOutcome<{ updateTime: number } | null, HomeDetail>;

const gatewayIn = (home: HomeDetail | undefined, code: string) =>
  home?.deviceList?.find(({ tiroCode }) => tiroCode === code);

/** Binds a gateway to a home by its code, and has it search its indoor units. */
@Injectable()
export class GatewayBinding {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly devices = inject(BoundDevices);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly steps = new Steps();

  homeId: number | string = 0;
  deviceType?: string;
  nbUpdateTime = 0;
  /** What follows once the gateway is bound. */
  afterBinding = (isNew: boolean) => void this.search(isNew ? '1' : '0');

  readonly tiroCode = signal('');
  readonly state = signal<GatewayState>('preparing');
  readonly result = signal<IuSearchResult>({});
  readonly isWorking = computed(() => this.state() === 'binding' || this.state() === 'searching');
  private bindRequest?: Promise<Bound>;

  awaitCode(): void {
    this.steps.giveUp();
    this.state.set('scanning');
  }

  /** An empty code: the user has given the scan up. One code is worked on at a time. */
  takeCode(code: string): void {
    if (this.isWorking()) return;
    this.steps.giveUp();
    if (!code) return this.state.set('preparing');
    this.tiroCode.set(code);
    this.state.set('binding');
    this.steps.after(START_DELAY, () => void this.startBindNb());
  }

  retrySearchIu(): void {
    if (!this.isWorking()) void this.search('0');
  }

  /** Nothing further is sent. Whoever comes back to the page finds a way to try again. */
  stop(): void {
    if (this.isWorking()) this.fail();
    else this.steps.giveUp();
  }

  private get address() {
    return { homeId: this.homeId, tiroCode: this.tiroCode() };
  }

  private async startBindNb(): Promise<void> {
    this.bindRequest = undefined;
    this.steps.after(BINDING_LIMIT, () => void this.runOutOfTime(), 'limit');
    const accepted = await this.command<{ bindTime: number; deviceType: string }>('NOTIFY_NB_UP_DATA', {
      ctrlType: 'VX100',
    });
    if (!accepted) return;
    this.deviceType = accepted.deviceType;
    const report = await this.awaitReport<NbIotInfo>('GET_DEVICE_INFO', accepted.bindTime);
    if (report) await this.bindNBDevice(report);
  }

  private async bindNBDevice({ tiroCode, version, versionModbus, versionModbusProtocol }: NbIotInfo) {
    const body = { tiroCode, version, versionModbus, versionModbusProtocol, type: '1' };
    const address = this.urlService.getUrl('BIND_NB_IOT', this.address);
    const change = { kind: 'home', id: this.homeId } as const;
    this.bindRequest = this.devices.write(this.homeId, change, {
      send: () => this.http.httpPost<{ updateTime: number } | null>(address, body),
      isDone: (home) => !!gatewayIn(home, tiroCode),
      stale: BOUND_ELSEWHERE,
    });
    const outcome = await this.steps.reply(this.bindRequest);
    if (outcome?.isDone) this.bound(outcome);
    else if (BOUND_ELSEWHERE.includes(outcome?.reply?.code ?? ''))
      this.fail(this.text('BINDING.NB_IS_BOUND'));
    else this.failWith(outcome?.reply);
  }

  /** A gateway that is bound after all could never be bound again, so that one late answer still counts. */
  private async runOutOfTime(): Promise<void> {
    this.fail();
    const outcome = this.bindRequest && (await this.steps.reply(this.bindRequest));
    if (outcome?.isDone) this.bound(outcome);
  }

  private bound({ reply, held }: Bound): void {
    this.steps.stop('limit');
    const gateway = gatewayIn(held, this.tiroCode());
    this.nbUpdateTime = (gateway ?? reply?.data)?.updateTime ?? 0;
    this.state.set('binding');
    // Where the answer was lost, only units tell that the home had the gateway before.
    const wasRefused = !!reply && reply.code !== '200';
    this.afterBinding(!wasRefused && !gateway?.iuList?.length);
  }

  /** With `cleanFlg` "1" the gateway forgets what it has found before. */
  private async search(cleanFlg: '0' | '1'): Promise<void> {
    this.state.set('searching');
    this.steps.after(SEARCH_LIMIT, () => this.fail(), 'limit');
    const order = { ctrlType: 'VX200', deviceType: this.deviceType, cleanFlg };
    const accepted = await this.command<{ searchTime: number }>('NOTIFY_IU_UP_DATA', order);
    const result = accepted && (await this.awaitReport<IuSearchResult>('GET_IU_INFO', accepted.searchTime));
    if (!result) return;
    this.steps.stop('limit');
    await this.steps.wait(RESULT_DELAY);
    if (!result.iuList?.length) return this.fail();
    this.result.set(result);
    this.state.set('found');
  }

  /** Nothing when the service did not accept it; the failure shows by then. */
  private async command<T>(key: 'NOTIFY_NB_UP_DATA' | 'NOTIFY_IU_UP_DATA', order: object) {
    const body = { ...this.address, ...order, ...phonePosition() };
    const reply = await this.steps.reply(this.http.httpPost<T | null>(this.urlService.getUrl(key), body));
    if (reply?.code === '200' && reply.data) return reply.data;
    return this.failWith(reply);
  }

  /** Asks until the gateway has reported, in silence while nothing answers. */
  private async awaitReport<T>(key: 'GET_DEVICE_INFO' | 'GET_IU_INFO', ctrlTime: number) {
    const address = this.urlService.getUrl(key, { ...this.address, ctrlTime });
    for (;;) {
      const reply = await this.steps.reply(this.http.httpGet<T | null>(address, { noNetTip: true }));
      if (reply && (reply.code !== '200' || !reply.data)) return this.failWith(reply);
      if (reply && !isEmptyObject(reply.data)) return reply.data;
      await this.steps.wait(POLL_PAUSE);
    }
  }

  /** The message of a "200" that lacks its data would speak of success. */
  private failWith(reply: ResponseEnvelope | undefined): undefined {
    if (!reply) this.fail(this.text('COMMON.HTTP_ERROR'));
    else this.fail(reply.code === '200' ? undefined : reply.message);
  }

  private fail(message?: string): void {
    this.steps.giveUp();
    this.state.update((state) => (state === 'binding' ? 'bindingFailed' : 'searchFailed'));
    this.commonService.showToast(message);
  }

  private text(key: string): string {
    return this.translate.instant(key);
  }
}
