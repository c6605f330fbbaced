import { Injectable, computed, inject, signal } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import { subMonths } from 'date-fns/subMonths';
import { sameId } from '../../core/ids';
import type { EnergyDetail, EnergyListItem, GatewayEnergyItem } from '../../core/records/energy';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';

/** An index below 100 is bad; one that is absent is not. */
export const goodOrBad = (energyIndex: number | null | undefined) => !((energyIndex ?? 100) < 100);

/** The monthly reports of the home that was the current one when the page opened, and the one of them that shows. */
@Injectable()
export class MonthlyReport {
  /** The last report that had gateways. It outlasts a month without any. */
  readonly shown = signal<EnergyDetail | undefined>(undefined);
  readonly dataEmpty = signal(false);
  /** The last request was refused or lost. */
  readonly hasFailed = signal(false);
  readonly energyDetail = computed(() => this.shown()?.energyList ?? []);
  readonly currentDeviceIndex = signal(0);
  /** None while the month has no report. */
  readonly currentDevice = computed<GatewayEnergyItem | undefined>(() =>
    this.dataEmpty() ? undefined : this.energyDetail()[this.currentDeviceIndex()],
  );
  /** "1" to "12". */
  readonly month = computed(() => `${this.shown()?.yearMonth ?? ''}`.slice(-2).replace(/^0/, ''));

  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);
  private readonly homeId = StaticVariable.currentHomeId;
  private asked = 0;

  /** Without a month, the one before the present. */
  async load(month?: string): Promise<void> {
    const asked = ++this.asked;
    const yearMonth = month || lightFormat(subMonths(new Date(), 1), 'yyyyMM');
    const data = await this.read<EnergyDetail>('ENERGY_DETAIL', { yearMonth });
    if (asked !== this.asked) return;
    this.hasFailed.set(!data);
    if (!data) return;
    this.dataEmpty.set(!Object.keys(data).length || data.energyList?.length === 0);
    if (!data.energyList?.length) return;
    if (this.currentDeviceIndex() >= data.energyList.length) this.currentDeviceIndex.set(0);
    this.shown.set({ ...data, yearMonth: data.yearMonth ?? yearMonth });
  }

  async list(): Promise<EnergyListItem[] | undefined> {
    const data = await this.read<{ energyList?: EnergyListItem[] }>('ENERGY_LIST');
    this.hasFailed.set(!data);
    return data ? (data.energyList ?? []) : undefined;
  }

  /** Nothing comes back from a request that was refused or failed. */
  private async read<T>(key: 'ENERGY_DETAIL' | 'ENERGY_LIST', values?: object): Promise<T | undefined> {
    try {
      const address = this.urlService.getUrl(key, { homeId: this.homeId, ...values });
      const { code, data } = await this.httpService.httpGet<T>(address);
      this.logger.info(`Energy report ${address}: ${code}`);
      if (sameId(code, 200)) return data;
    } catch (error) {
      this.logger.warn(`${key} failed`, String(error));
    }
    return undefined;
  }
}
