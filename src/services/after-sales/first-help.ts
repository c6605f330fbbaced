import { Injectable, inject } from '@angular/core';
import type { CommonProblem, TroubleCode } from '../../core/records/service-information';
import type { Rows, ServiceReply } from '../../core/records/service-order';
import { HttpService } from '../requests/http.service';
import { StorageService } from '../storage.service';
import { rowsOf } from './service-order';

/** The common questions and the fault codes. Both ship with the app, so no server is asked. */
@Injectable({ providedIn: 'root' })
export class FirstHelp {
  private readonly httpService = inject(HttpService);
  private readonly storage = inject(StorageService);

  /** None where the file cannot be read. */
  async problems(): Promise<CommonProblem[]> {
    const file = await this.read<CommonProblem>('./assets/data/common-problem');
    return file?.flag === '1' ? rowsOf(file) : [];
  }

  /** The entry of exactly this code, or the code with the reason `unknown`. Nothing where the file cannot be read. */
  async lookUp(code: string, unknown: string): Promise<TroubleCode | undefined> {
    const file = await this.read<TroubleCode>('assets/data/trouble-code');
    return file && (rowsOf(file).findLast((entry) => entry.code === code) ?? { code, reason: unknown });
  }

  private async read<Row>(name: string): Promise<ServiceReply<Rows<Row>> | undefined> {
    const ending = this.storage.get('translate') === 'en_US' ? '-english.json' : '.json';
    return this.httpService.httpGet<Row[]>(name + ending).catch(() => undefined);
  }
}
