import { Injectable, inject } from '@angular/core';
import { hear } from '../../core/event-bus';
import { isPresent } from '../../core/ids';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { PushClient } from '../../platform/push-client';

const ATTEMPTS = 5;
const PAUSE = 60000;

/**
 * Which push messages this phone gets: those for its user's phone number and those for the user's homes. The newest
 * wish counts; a failed one is tried again, once a minute, five times in all.
 */
@Injectable({ providedIn: 'root' })
export class PushTags {
  private readonly push = inject(PushClient);
  private readonly phone = inject(Phone);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers({ outlivesSession: true });
  private wanted: string[] = [];
  /** Until the next user: a list of homes that arrives late must not bring their messages back. */
  private isForgotten = false;

  constructor() {
    // Clearing the tags may still succeed later; asking for the homes of somebody who is gone may not.
    hear('Login', () => {
      if (!this.wanted.length) return;
      this.wanted = [];
      this.timers.stop('retry');
    });
  }

  /** One tag for each home; no homes, no tags. */
  follow(homes: { homeId: number | string }[]): void {
    if (this.phone.kind === 'browser' || this.isForgotten) return;
    this.timers.stop('retry');
    this.wanted = homes
      .map(({ homeId }) => homeId)
      .filter(isPresent)
      .map(String);
    void this.setTags(this.wanted, ATTEMPTS);
  }

  /** One home more. A list that is still being tried takes it along. */
  add(homeId: number | string): void {
    if (this.phone.kind === 'browser' || this.isForgotten) return;
    const tag = String(homeId);
    if (!this.wanted.includes(tag)) this.wanted.push(tag);
    this.push.addTags([tag]).catch((error) => this.logger.info(`添加tag失败${JSON.stringify(error)}`));
  }

  /** The user's phone number. */
  setAlias(phoneNo: string): void {
    if (this.phone.kind === 'browser') return;
    this.isForgotten = false;
    this.push.setAlias(phoneNo).catch(() => this.phoneDidNot('set the alias'));
  }

  /** From now on this phone gets nobody's messages. */
  forgetUser(): void {
    if (this.phone.kind === 'browser') return;
    this.push.deleteAlias().catch(() => this.phoneDidNot('delete the alias'));
    this.follow([]);
    this.isForgotten = true;
  }

  private async setTags(tags: string[], attemptsLeft: number): Promise<void> {
    try {
      await (tags.length ? this.push.setTags(tags) : this.push.cleanTags());
    } catch {
      this.phoneDidNot('set the tags');
      // A newer list has its own attempts.
      if (tags !== this.wanted || attemptsLeft === 1) return;
      this.timers.after(PAUSE, () => void this.setTags(tags, attemptsLeft - 1), 'retry');
    }
  }

  private phoneDidNot(what: string): void {
    this.logger.info(`The push client did not ${what}.`);
  }
}
