import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { ServiceReply } from '../../core/records/service-order';
import { settings } from '../../core/settings';
import { Phone } from '../../platform/phone';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { HttpError } from '../requests/http-error';
import { HttpService, kindOf } from '../requests/http.service';
import type { ServiceUrlKey } from '../requests/servicer-uls';
import type { SureWrites } from '../requests/sure-writes';
import { UrlService } from '../requests/url.service';

/** Tells the server whose orders are meant. */
export const BRAND_ID = 'QM';

/** The values of a request, in the order in which they are sent. */
export type ServiceParams = Readonly<Record<string, string | number>>;

/** Which values the signature covers. With "none" the request has neither `time` nor `sign`. */
export type Signing = 'all' | 'none' | readonly string[];

/** "unverified": the server did not accept the signature. */
export type Outcome = 'done' | 'unverified' | 'refused';

export function outcomeOf({ flag }: ServiceReply): Outcome {
  return String(flag) === '1' ? 'done' : String(flag) === '2' ? 'unverified' : 'refused';
}

/** The key of the text that tells how a request went. A refused signature has the same words everywhere. */
export function outcomeText(reply: ServiceReply, done: string, refused: string): string {
  return { done, refused, unverified: 'COMMON.VALIDATION_FAILED' }[outcomeOf(reply)];
}

/** The values one after the other, by the character codes of their names. */
export function objKeySortForStr(values: ServiceParams): string {
  return Object.keys(values)
    .sort()
    .map((name) => values[name])
    .join('');
}

const digest = (text: string) => bytesToHex(md5(utf8ToBytes(text)));

export function getServiceSign(values: ServiceParams): string {
  return digest(objKeySortForStr(values) + digest(settings.serviceSalt)).slice(0, 24);
}

/** Byte by byte, as the signature reads it: `encodeURIComponent` lets "!'()*" pass and throws on half an emoji. */
function percentEncoded(value: string | number): string {
  const escaped = (run: string) => bytesToHex(utf8ToBytes(run)).toUpperCase().replace(/../g, '%$&');
  return String(value).replace(/[^\w.~-]+/g, escaped);
}

function queryOf(params: ServiceParams, signing: Signing): string {
  // A row of the server may lack a field; that must not travel as "undefined".
  const pairs = Object.entries(params).map(([name, value]) => [name, value ?? ''] as const);
  const query = pairs.map(([name, value]) => `&${name}=${percentEncoded(value)}`).join('');
  if (signing === 'none') return query;
  const signed = pairs.filter(([name]) => signing === 'all' || signing.includes(name));
  return `${query}&time=&sign=${getServiceSign(Object.fromEntries(signed))}`;
}

/** The one way to the service-order server. It keeps nothing between requests. */
@Injectable({ providedIn: 'root' })
export class ServiceOrderClient {
  private readonly urlService = inject(UrlService);
  private readonly httpService = inject(HttpService);
  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly phone = inject(Phone);

  /** Brings the reply whatever its `flag`, and fails when none arrived. */
  async sendServiceRequest<Fields = object>(
    key: ServiceUrlKey,
    params: ServiceParams,
    signing: Signing = 'all',
  ): Promise<ServiceReply<Fields>> {
    const base = this.urlService.getServiceUrl(key);
    if (!base) throw new HttpError('no address', `GET ${key}`);
    const address = base + queryOf(params, signing);
    const reply: unknown = await (this.phone.isIos
      ? this.deviceService.networkByIOS(address).catch((reason) => {
          throw new HttpError(kindOf(reason), `GET ${key}`);
        })
      : this.httpService.httpGet(address));
    if (!reply || typeof reply !== 'object') throw new HttpError('transport', `GET ${key}`);
    return reply as ServiceReply<Fields>;
  }

  /** The reply if it is a success, and nothing where the server refuses. Fails when no answer came. */
  async ask<Fields>(key: ServiceUrlKey, params: ServiceParams): Promise<ServiceReply<Fields> | undefined> {
    const reply = await this.sendServiceRequest<Fields>(key, params).catch((error) => {
      if (error instanceof HttpError && error.kind === 'status') return undefined;
      throw error;
    });
    return reply && outcomeOf(reply) === 'done' ? reply : undefined;
  }

  /** For what only fills a page: the reply if it is a success, else nothing, and nothing is said. */
  read<Fields>(key: ServiceUrlKey, params: ServiceParams): Promise<ServiceReply<Fields> | undefined> {
    return this.ask<Fields>(key, params).catch(() => undefined);
  }

  /** For what the user sends off: when it is lost they are told, and nothing comes back. */
  async submit<Fields = object>(
    key: ServiceUrlKey,
    params: ServiceParams,
  ): Promise<ServiceReply<Fields> | undefined> {
    try {
      return await this.sendServiceRequest<Fields>(key, params);
    } catch (error) {
      this.tellOfLoss(error);
      return undefined;
    }
  }

  /** `submit` for what must not be sent twice: what turns out to be done is answered like a success. */
  async submitSurely<Thing>(
    writes: SureWrites<Thing>,
    key: ServiceUrlKey,
    params: ServiceParams,
    isDone: (now: Thing) => boolean,
  ): Promise<ServiceReply | undefined> {
    let failure: unknown;
    const outcome = await writes.write<ServiceReply>({
      isDone,
      send: async () => {
        const data = await this.sendServiceRequest(key, params).catch((error) => void (failure = error));
        // An error page may arrive as an object, too, but says nothing of the order.
        return data?.flag === undefined
          ? undefined
          : { code: outcomeOf(data) === 'done' ? '200' : '', message: '', data };
      },
    });
    if (outcome.isDone) return { flag: 1 };
    if (!outcome.reply) this.tellOfLoss(failure);
    return outcome.reply?.data;
  }

  tellOfLoss(error: unknown): void {
    const isLate = error instanceof HttpError && error.kind === 'timeout';
    const words = isLate ? 'COMMON.TIMEOUT' : 'COMMON.CHECK_NET';
    if (!needsNoWord(error)) this.commonService.showToast(this.translate.instant(words));
  }
}

/** The user has been told already, or the session has ended; and the demonstration has no server to miss. */
export function needsNoWord(error: unknown): boolean {
  if (!(error instanceof HttpError)) return false;
  return error.wasTold || error.kind === 'no address' || error.status === 401;
}
