import { Injectable, inject } from '@angular/core';
import { StorageService } from '../storage.service';
import { Policies } from './policies';

/** The charges "3" within and "4" outside the warranty, "5" of standard and "6" of fine maintenance. */
export type ChargeType = '3' | '4' | '5' | '6';

/** These stand in one line with the name of their service. */
const IN_LINE: ChargeType[] = ['5', '6'];

/** What the services cost. The text that came last is kept, and stands in only for one of its own type. */
@Injectable({ providedIn: 'root' })
export class ChargeTexts {
  private readonly policies = inject(Policies);
  private readonly storage = inject(StorageService);

  /** Markup, or the empty text where there is nothing to show. Never fails. */
  async read(type: ChargeType): Promise<string> {
    const reply = await this.policies.ask(type);
    if (!reply) return '';
    if (String(reply.code) !== '200') return this.stored(type);
    const content = reply.data?.content;
    if (!content) return '';
    const text = IN_LINE.includes(type) ? content.replace('<p>', '').replace('</p>', '') : content;
    this.storage.set('SERVE_POLICE_RULE', text);
    this.storage.set('SERVE_POLICE_RULE_TYPE', type);
    return text;
  }

  private stored(type: ChargeType): string {
    const isOwn = String(this.storage.get('SERVE_POLICE_RULE_TYPE')) === type;
    return (isOwn && this.storage.get('SERVE_POLICE_RULE')) || '';
  }
}
