/*
 * Draws one message from its inputs alone, without reading the store or marking anything.
 * `groupOf` finds the picture, label and tone, while the page around the card works out the age
 * and says whether the message is read and how much of it to show.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { MessageRecord } from '../../../core/records/session';
import { PictureComponent } from '../../../core/picture/picture.component';
import { groupOf } from './message-groups';

/** What stands on a message's card: two lines of it in the list, all of it on its own page. */
@Component({
  selector: 'app-message-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    @if (group(); as group) {
      <span class="disc" [class]="isRead() ? 'read' : group.tone"
        ><app-picture [name]="group.picture"
      /></span>
      <strong>{{ group.label | translate }}</strong>
    }
    <time>{{ age() }}</time>
    <span class="text">{{ isWhole() ? message().msg : message().title }}</span>
  `,
  styleUrl: './message-card.component.scss',
  host: { '[class.whole]': 'isWhole()' },
})
export class MessageCardComponent {
  readonly message = input.required<MessageRecord>();
  readonly age = input.required<string>();
  /**
   * A read message gets the class `read` in place of its group's tone, so even a fault loses its
   * `alarm`.
   */
  readonly isRead = input(false);
  readonly isWhole = input(false);
  /**
   * Undefined for an unknown group: the template then leaves out disc and label and keeps the time
   * and the text.
   */
  protected readonly group = computed(() => groupOf(this.message()));
}
