import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { Dialogs } from '../../core/overlays/dialogs';
import type { ResponseEnvelope } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { settings } from '../../core/settings';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { Phone, runsInShell } from '../../platform/phone';
import { StatusError, TextRequest } from '../../platform/text-request';
import { CommonService } from '../common.service';
import { NewVersionAlert } from '../new-version-alert';
import { Session } from '../session/session';
import { StorageService } from '../storage.service';
import { HttpError } from './http-error';
import { readScriptForm, runScript } from './jsonp';
import { UrlService } from './url.service';
import { keepUsableLists } from './usable-lists';

export const timeoutValue = 60000;
const SCRIPT_TIMEOUT = 5000;

/** A GET or DELETE takes these as its second argument, a POST or PUT inside its body. */
export interface RequestOptions {
  /** True for what the user did not ask for: its failure shows nothing. */
  noNetTip?: boolean;
}

interface Sent {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  address: string | undefined;
  body?: object;
  timeout?: number;
  noNetTip?: boolean;
}

export const kindOf = (reason: unknown) =>
  (reason as Error)?.name === 'TimeoutError' ? 'timeout' : 'transport';

/**
 * Sends every request of the app, and tells the user once when nothing answers. Callers judge the reply's code. What
 * was asked in a session that is over brings nothing back.
 */
@Injectable({ providedIn: 'root' })
export class HttpService {
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly sessionLife = inject(SessionLife);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly events = inject(EventBus);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly phone = inject(Phone);
  private readonly logger = inject(Logger);
  private readonly textRequest = inject(TextRequest);
  private readonly newVersionAlert = inject(NewVersionAlert);
  private readonly timers = new Timers();
  /** What has no answer yet. */
  private readonly underWay = new Set<Sent>();

  httpGet<T = unknown>(address: string | undefined, options?: RequestOptions, timeout?: number) {
    return this.send<T>({ method: 'GET', address, noNetTip: options?.noNetTip, timeout });
  }

  httpPost<T = unknown>(address: string | undefined, body?: object, timeout?: number) {
    return this.write<T>('POST', address, body, timeout);
  }

  httpPut<T = unknown>(address: string | undefined, body?: object, timeout?: number) {
    return this.write<T>('PUT', address, body, timeout);
  }

  httpDelete<T = unknown>(address: string | undefined, options?: RequestOptions, timeout?: number) {
    if (StaticVariable.isShowModel) return this.httpGet<T>(address, options);
    return this.send<T>({ method: 'DELETE', address, noNetTip: options?.noNetTip, timeout });
  }

  /** Asks an outside service that answers in the form of a script, which is read and never run where possible. */
  async jsonp<T>(
    address: string,
    callback: string,
    options?: RequestOptions,
    timeout = SCRIPT_TIMEOUT,
  ): Promise<T> {
    try {
      return await this.sessionLife.answer(this.readScript<T>(address, callback, timeout));
    } catch (reason) {
      const error = new HttpError(kindOf(reason), `GET ${address.split('?')[0]}`);
      this.handleFailure(error, { method: 'GET', address, noNetTip: options?.noNetTip });
      throw error;
    }
  }

  private async readScript<T>(address: string, callback: string, timeout: number): Promise<T> {
    let text: string;
    try {
      text = await this.textRequest.get(address, timeout);
    } catch (reason) {
      const mayRun = reason instanceof TypeError && !runsInShell() && address.startsWith('https:');
      if (!mayRun) throw reason;
      return runScript<T>(address, callback, timeout);
    }
    return readScriptForm<T>(text, callback);
  }

  /** In demonstration mode nothing is written: the same local file answers. */
  private write<T>(method: 'POST' | 'PUT', address: string | undefined, body?: object, timeout?: number) {
    const { noNetTip } = (body ?? {}) as RequestOptions;
    if (StaticVariable.isShowModel) return this.httpGet<T>(address, { noNetTip });
    return this.send<T>({ method, address, body, noNetTip, timeout });
  }

  private async send<T>(sent: Sent): Promise<ResponseEnvelope<T>> {
    const isInSession = this.sessionLife.isOn;
    try {
      const reply = await this.sessionLife.answer(this.fetch<T>(sent));
      // The lists of another host may have the same names and other entries.
      if (this.isOurs(sent.address!)) keepUsableLists(reply?.data);
      if (Number(reply?.code) === 300) void this.newVersionAlert.show(reply.data);
      StaticVariable.showNetError = false;
      return reply;
    } catch (error) {
      this.handleFailure(error as HttpError, sent);
      if ((error as HttpError).status === 401 && isInSession) this.endSession();
      throw error;
    }
  }

  private async fetch<T>(sent: Sent): Promise<ResponseEnvelope<T>> {
    const { method, address, body, timeout } = sent;
    const request = `${method} ${address?.split('?')[0]}`;
    if (!address) throw new HttpError('no address', request);
    const isOurs = this.isOurs(address);
    if (!isOurs && method === 'GET' && runsInShell()) return this.readNatively(address, request, timeout);
    const limit = new AbortController();
    // eslint-disable-next-line no-restricted-globals -- it ends with its request
    const timer = setTimeout(() => limit.abort(), timeout || timeoutValue);
    let response: Response;
    let said: { message?: string } | undefined;
    const isHeldBack = this.isHeldBack(sent);
    this.underWay.add(sent);
    try {
      response = await fetch(address, {
        method,
        cache: isHeldBack ? 'no-store' : 'default',
        // The session token is nobody else's.
        headers: isOurs ? this.headers() : undefined,
        credentials: isOurs ? 'include' : 'omit',
        body: body && JSON.stringify(body),
        signal: limit.signal,
      });
      if (response.ok) return await response.json();
      said = await response.json().catch(() => undefined);
    } catch {
      throw new HttpError(limit.signal.aborted ? 'timeout' : 'transport', request);
    } finally {
      clearTimeout(timer);
      this.underWay.delete(sent);
    }
    throw new HttpError('status', request, response.status, { message: said?.message });
  }

  /**
   * For its cache, a browser lets a GET wait while another one to the same address hangs. Only such a GET goes past the
   * cache, because a browser asks another host for leave before each request that does.
   */
  private isHeldBack({ method, address }: Sent): boolean {
    return (
      method === 'GET' && [...this.underWay].some((one) => one.method === 'GET' && one.address === address)
    );
  }

  /** The cloud service, or a local file. */
  private isOurs(address: string): boolean {
    return !/^https?:/.test(address) || address.startsWith(this.urlService.getHostServer() + '/');
  }

  /** A phone's web view would refuse the answer of another host. */
  private async readNatively<T>(address: string, request: string, timeout?: number): Promise<T> {
    try {
      return JSON.parse(await this.textRequest.get(address, timeout || timeoutValue));
    } catch (reason) {
      if (reason instanceof StatusError) throw new HttpError('status', request, reason.status);
      throw new HttpError(kindOf(reason), request);
    }
  }

  private headers(): Record<string, string> {
    const token = this.session.token;
    const language = this.storage.get('translate') ?? 'zh_CN';
    return {
      'Content-Type': 'application/json',
      'X-Crv-AppId': this.phone.packageId,
      'X-Crv-AppTag': 'V2',
      'X-Crv-APIKey': settings.apiKey,
      'X-Crv-Version': this.storage.get('versionCode') ?? settings.defaultVersion,
      'X-Crv-OS': this.phone.isAndroid ? 'Android' : 'IOS',
      'X-Crv-Timestamp': String(Date.now()),
      'X-Crv-Locale': language === 'auto' ? StaticVariable.sysLang : language,
      Authorization: token ? `Bearer ${token}` : 'Bearer',
    };
  }

  private handleFailure(error: HttpError, { address, noNetTip }: Sent): void {
    const isFirst = !noNetTip && !StaticVariable.showNetError;
    if (error.kind === 'timeout' && isFirst) {
      StaticVariable.showNetError = true;
      error.wasTold = true;
      this.commonService.showToast(this.translate.instant('COMMON.TIMEOUT'));
    }
    if (error.kind === 'transport' && isFirst && !StaticVariable.isShowModel) {
      if (address?.includes(settings.cloudDomain)) this.showNetworkAlert(error);
    }
    if (error.kind === 'status') {
      StaticVariable.showNetError = false;
      // The user is shown nothing, so the log is the only trace.
      if (!noNetTip) this.logger.warn(error.message);
    }
  }

  private showNetworkAlert(error: HttpError): void {
    StaticVariable.showNetError = true;
    error.wasTold = true;
    this.logger.warn(error.message);
    void this.dialogs.alert(this.translate.instant('COMMON.NETWORK_ERROR'), { cross: false });
  }

  /** The service no longer knows the session. Pages get a moment to stop what they do before they go. */
  private endSession(): void {
    this.commonService.showToast(this.translate.instant('COMMON.SESSION_TIMEOUT'));
    this.timers.after(500, () => this.events.publish('device'));
    this.timers.after(1500, () => this.events.publish('Login'));
  }
}
