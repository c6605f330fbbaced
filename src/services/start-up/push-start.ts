import { Injectable, inject } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { AppLife } from '../../platform/app-life';
import { Phone } from '../../platform/phone';
import { PushClient } from '../../platform/push-client';
import { madeUpId } from '../session/registration-id';
import { StorageService } from '../storage.service';
import { LinkProbe } from './link-probe';

const PAUSE = 2500;
const MOST_QUESTIONS = 11;

/** Starts the push client and waits for the id by which the cloud service reaches this phone. */
@Injectable({ providedIn: 'root' })
export class PushStart {
  private readonly push = inject(PushClient);
  private readonly phone = inject(Phone);
  private readonly appLife = inject(AppLife);
  private readonly linkProbe = inject(LinkProbe);
  private readonly storage = inject(StorageService);
  private readonly timers = new Timers({ outlivesSession: true });

  /** Without a network there is no use in starting. */
  async initJpush(): Promise<void> {
    if (!(await this.linkProbe.ask()) || StaticVariable.isJPushInit === '1') return;
    await this.startClient();
    let questions = 0;
    this.timers.every(PAUSE, () => void this.askForId(++questions), 'registration');
  }

  /** A plain browser has no such client, and nobody needs to know. */
  async startClient(): Promise<void> {
    await this.appLife.ready;
    const { push, phone } = this;
    await Promise.allSettled([
      phone.isIos && push.start(),
      push.init(),
      push.setBadge(0),
      push.setServiceBadge(0),
      push.resume(),
    ]);
  }

  private async askForId(question: number): Promise<void> {
    let hasFailed = false;
    const id = await this.push.registrationId().catch(() => {
      hasFailed = true;
      return '';
    });
    if (id) {
      this.storage.set('registrationID', id);
    } else {
      if (question < MOST_QUESTIONS) return;
      // The id of an earlier run is better than none, and a made-up one is better than nothing at all.
      if (!this.storage.get('registrationID')) this.storage.set('registrationID', madeUpId());
    }
    this.timers.stop('registration');
    if (id || hasFailed) StaticVariable.isJPushInit = '1';
  }
}
