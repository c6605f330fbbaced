import { Injectable } from '@angular/core';
import { settings } from '../../core/settings';
import { StaticVariable } from '../../core/static-variable';
import { jsonUrls } from './json-urls';
import { type ServiceUrlKey, servicerUls } from './servicer-uls';
import { type UrlKey, urls } from './urls';

/** Which of the hosts in the settings is used for what. */
const environment = 0;
const serviceEnvironment = 2;
const shareEnvironment = 5;

/** Demonstration mode knows numbered keys besides, such as "FAMILY_DETAIL_2". */
export type AnyUrlKey = UrlKey | `${UrlKey}_${number}`;

@Injectable({ providedIn: 'root' })
export class UrlService {
  private testServer = '';

  /**
   * The address of a request. Demonstration mode has one only for the keys with a local file; a request without an
   * address fails quietly.
   */
  getUrl(key: AnyUrlKey, values?: object): string | undefined {
    if (StaticVariable.isShowModel) return jsonUrls[key];
    const path = fillIn(urls[key as UrlKey], values as Record<string, unknown> | undefined);
    return path === undefined ? undefined : this.getHostServer() + path;
  }

  /** Callers append their own query. */
  getServiceUrl(key: ServiceUrlKey): string | undefined {
    if (StaticVariable.isShowModel) return undefined;
    return this.host(serviceEnvironment) + servicerUls[key];
  }

  getShareUrl(): string | undefined {
    return StaticVariable.isShowModel ? undefined : `${this.host(shareEnvironment)}/energyShare`;
  }

  getHostServer(): string {
    return this.host(environment);
  }

  /** For tests and development builds: from now on everything is asked of this address. */
  setHostServer(address: string): void {
    this.testServer = address;
  }

  private host(index: number): string {
    return this.testServer || settings.hostServer[index];
  }
}

/** Values may be scanned or typed codes, so none of them may change what the address means. */
export function fillIn(path: string, values?: Record<string, unknown>): string | undefined {
  if (!values) return path;
  let leavesItsPlace = false;
  const filled = path.replace(/:([a-zA-Z]+)/g, (_, name: string) => {
    const value = String(values[name]);
    leavesItsPlace ||= value === '.' || value === '..';
    // Bluetooth addresses keep their colons.
    return encodeURIComponent(value).replaceAll('%3A', ':');
  });
  return leavesItsPlace ? undefined : filled;
}
