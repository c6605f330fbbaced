import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { MessageRecord } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';
import { StorageService } from '../storage.service';

/** A message with the position that it had in the stored list when that was read. */
export interface ListedMessage {
  item: MessageRecord;
  i: number;
}

export const UNREAD = 0;
export const READ = 1;

/** Messages have no id; together these tell them apart. */
const MARKS = ['date', 'phoneNo', 'msgType', 'msgGroup', 'msg'] as const;

/**
 * The push messages kept on this phone: one list for all its accounts, newest first. A message may arrive at any time,
 * so every change reads, changes and writes in one step. The demonstration shows samples and changes nothing.
 */
@Injectable({ providedIn: 'root' })
export class MessageStore {
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly events = inject(EventBus);
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);

  add(record: MessageRecord): void {
    this.storage.set('message', [record, ...this.stored()]);
    this.announce();
  }

  /** Those of the signed-in user. */
  async list(): Promise<ListedMessage[]> {
    const listed = (records: MessageRecord[]) => records.map((item, i) => ({ item, i }));
    if (StaticVariable.isShowModel) return listed(await this.samples());
    const phoneNo = this.session.user?.phoneNo;
    return listed(this.stored()).filter(({ item }) => sameId(item.phoneNo, phoneNo));
  }

  async countUnread(): Promise<number> {
    return (await this.list()).filter(({ item }) => sameId(item.status, UNREAD)).length;
  }

  markRead(message: ListedMessage): void {
    this.change(message, (record) => [{ ...record, status: READ }]);
    this.announce();
  }

  remove(message: ListedMessage): void {
    this.change(message, () => []);
    this.announce();
  }

  /** Removes those of the signed-in user. */
  clear(): void {
    if (!StaticVariable.isShowModel) {
      const phoneNo = this.session.user?.phoneNo;
      const others = this.stored().filter((record) => !sameId(record.phoneNo, phoneNo));
      if (others.length) this.storage.set('message', others);
      else this.storage.remove('message');
    }
    this.announce();
  }

  private announce(): void {
    this.events.publish('msgIsChange', true);
  }

  private change({ item, i }: ListedMessage, replace: (record: MessageRecord) => MessageRecord[]): void {
    if (StaticVariable.isShowModel) return;
    const records = this.stored();
    const isIt = (record?: MessageRecord) => !!record && MARKS.every((mark) => record[mark] === item[mark]);
    const index = isIt(records[i]) ? i : records.findIndex(isIt);
    if (index < 0) return;
    records.splice(index, 1, ...replace(records[index]));
    this.storage.set('message', records);
  }

  private stored(): MessageRecord[] {
    const stored: unknown = this.storage.get('message');
    return Array.isArray(stored) ? stored.filter((record) => !!record && typeof record === 'object') : [];
  }

  private async samples(): Promise<MessageRecord[]> {
    const reply = await this.http
      .httpPost<{ information?: MessageRecord[] } | null>(this.urls.getUrl('MESSAGELIST'), { noNetTip: true })
      .catch(() => undefined);
    return (sameId(reply?.code, 200) && reply?.data?.information) || [];
  }
}
