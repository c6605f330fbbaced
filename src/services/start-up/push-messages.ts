import { Injectable, inject } from '@angular/core';
import { isPresent } from '../../core/ids';
import type { MessageRecord } from '../../core/records/session';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { PushClient, type PushMessage } from '../../platform/push-client';
import { CommonService } from '../common.service';
import { MessageStore } from '../messages/message-store';
import { Session } from '../session/session';
import { homeNameKey } from '../storage-keys';
import { StorageService } from '../storage.service';
import { HOME_NAME, PushActions } from './push-actions';

/** Keeps the messages that the cloud service pushes and acts on them. Without a stored sign-in there are none. */
@Injectable({ providedIn: 'root' })
export class PushMessages {
  private readonly push = inject(PushClient);
  private readonly phone = inject(Phone);
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);
  private readonly messages = inject(MessageStore);
  private readonly logger = inject(Logger);
  private readonly actions = inject(PushActions);

  listen(): void {
    if (this.phone.kind === 'browser') return;
    this.push.notificationReceived.subscribe((message) => void this.dealNotifyMsg(message));
    this.push.messageReceived.subscribe((message) => void this.dealPushMessage(message));
  }

  /** The phone itself shows notifications; one kind is also kept for the user to read. */
  private async dealNotifyMsg(message: PushMessage | undefined): Promise<void> {
    this.logger.info(`A notification of type ${message?.msgType} has come.`);
    if (!this.isLogin() || message?.msgType !== '77') return;
    this.keep(message, await this.textOf(message));
  }

  private async dealPushMessage(message: PushMessage | undefined): Promise<void> {
    this.logger.info(`A message of type ${message?.msgType} has come.`);
    if (!this.isLogin() || !message || message.msgType === '88') return;
    const text = this.withHomeName(await this.textOf(message), message.homeId);
    // Once the user has logged out, nothing that would be kept is acted on either.
    if (this.actions.areForUser(message) && !this.keep(message, text)) return;
    this.actions.run(message, text);
  }

  /** The stored form outlives a log-out. */
  private isLogin(): boolean {
    return !!this.storage.get('userLogin');
  }

  private async textOf({ msg, msgEn }: PushMessage): Promise<string> {
    const language = await this.commonService.languageOf(this.storage.get('translate') ?? 'en_US');
    return (language === 'zh_CN' ? msg : msgEn) ?? '';
  }

  private withHomeName(text: string, homeId: PushMessage['homeId']): string {
    const name = isPresent(homeId) && this.storage.get(homeNameKey(homeId));
    return name ? text.replace(HOME_NAME, () => name) : text;
  }

  /** Newest first, for the signed-in user. */
  private keep({ msgType, msgGroup = '' }: PushMessage, text: string): boolean {
    const user = this.session.user;
    if (!user) return false;
    const { phoneNo } = user;
    const record: MessageRecord = {
      phoneNo,
      msgType,
      msgGroup,
      title: text,
      msg: text,
      date: Date.now(),
      status: 0,
    };
    this.messages.add(record);
    return true;
  }
}
