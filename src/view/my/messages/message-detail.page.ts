/*
 * Shows a message whole, marks it as read as the page starts, and lets the user delete it after a
 * question. The message and its position come in as inputs, and the store gets both of them for
 * either change.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import type { MessageRecord } from '../../../core/records/session';
import { ageOf } from '../../../services/messages/message-age';
import { MessageStore } from '../../../services/messages/message-store';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { groupOf } from './message-groups';
import { MessageCardComponent } from './message-card.component';

/** One message in full. Whoever sees it has read it. */
@Component({
  selector: 'page-message-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MessageCardComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="group()?.label ?? '' | translate">
      <button type="button" class="text-button" (click)="deleteMessage()">{{ 'DELETE' | translate }}</button>
    </app-page-header>
    <main>
      <app-message-card class="group card" [message]="item()" [age]="age()" [isWhole]="true" />
    </main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
  `,
})
export class MessageDetailPage extends BaseComponent implements OnInit {
  readonly item = input.required<MessageRecord>();
  /** Its position in the stored list when that was last read. */
  readonly i = input(0);
  private readonly messages = inject(MessageStore);
  private readonly asking = new Busy();

  /**
   * Read by the heading only; the card inside finds the group again for itself.
   */
  protected readonly group = computed(() => groupOf(this.item()));
  /**
   * The clock is no signal, so the passing of time alone does not renew the age while the page is
   * open.
   */
  protected readonly age = computed(() => ageOf(this.item().date, Date.now(), (key) => this.text(key)));

  ngOnInit(): void {
    // A required input has no value in the constructor yet, and reading it there would throw, so
    // the marking waits for `ngOnInit`.
    this.messages.markRead({ item: this.item(), i: this.i() });
  }

  protected async deleteMessage(): Promise<void> {
    // Anything but a yes leaves both the message and the page where they are.
    if (!(await this.asking.run(() => this.showConfirm(this.text('MESSAGE.DEL_MESSAGE_MSG'))))) return;
    // The inputs are still at hand here, so the removal comes before the page closes.
    this.messages.remove({ item: this.item(), i: this.i() });
    await this.closePage();
  }
}
