import { Injectable, inject } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { PushClient } from '../../platform/push-client';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';
import { LinkProbe } from '../start-up/link-probe';
import { PushStart } from '../start-up/push-start';
import { StorageService } from '../storage.service';

const KEY = 'registrationID';
const PAUSE = 15_000;

/**
 * Makes sure that push messages reach this phone: the sign-in may have been faster than the push client, or the
 * client may have given the phone another id since.
 */
@Injectable()
export class PushRegistration {
  private readonly linkProbe = inject(LinkProbe);
  private readonly pushStart = inject(PushStart);
  private readonly pushClient = inject(PushClient);
  private readonly phone = inject(Phone);
  private readonly storageService = inject(StorageService);
  private readonly session = inject(Session);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private readonly oldId = this.storageService.get(KEY);

  async initJpush(): Promise<void> {
    if (!(await this.linkProbe.ask()) || this.phone.kind === 'browser') return;
    if (StaticVariable.isJPushInit === '0') await this.pushStart.startClient();
    this.timers.every(PAUSE, () => void this.askForId(), 'registration');
  }

  private async askForId(): Promise<void> {
    const newId = await this.pushClient.registrationId().catch(() => '');
    if (!newId || !this.timers.isRunning('registration')) return;
    this.timers.stop('registration');
    this.storageService.set(KEY, newId);
    StaticVariable.isJPushInit = '1';
    if (newId !== this.oldId) await this.getRegistrationId(newId);
  }

  /** Tells the service by which id it reaches this phone from now on. */
  private async getRegistrationId(newId: string): Promise<void> {
    const userId = this.session.user?.userId;
    const address = this.urlService.getUrl('REGISTRATION_ID', { userId });
    await this.httpService
      .httpPut(address, { oldId: this.oldId, newId })
      .catch((error: Error) => this.logger.warn(error.message));
  }
}
