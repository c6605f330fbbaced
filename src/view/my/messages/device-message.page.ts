/*
 * Shows the kept messages in two tabs, unread and read, a slice at a time. `start` reads the whole
 * list from the store into `msgList`; the tab filters it, `drawn` limits it, and `rows` adds the
 * age that a card shows. The list is read when the page is created, on 'msgIsChange' and on a
 * refresh. The methods that change messages leave `msgList` alone, so the screen follows the store
 * only through those reads.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { sameId } from '../../../core/ids';
import { CommonService } from '../../../services/common.service';
import { ageOf } from '../../../services/messages/message-age';
import { type ListedMessage, MessageStore, READ, UNREAD } from '../../../services/messages/message-store';
import { LiveListComponent } from '../../../ui/lists/live-list.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { MessageCardComponent } from './message-card.component';

/** So many cards are drawn at first, and so many more whenever the user reaches their end. */
const AT_ONCE = 20;
/**
 * In milliseconds: how long a refresh lasts before its toast. The list may be on the screen
 * sooner, as it is set as soon as the store has answered.
 */
const REFRESH_TIME = 2000;

/** The push messages that this phone has kept for the user, unread and read. */
@Component({
  selector: 'page-device-message',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LiveListComponent, MessageCardComponent, PageHeaderComponent, SegmentsComponent, TranslatePipe],
  templateUrl: './device-message.page.html',
  styleUrl: './device-message.page.scss',
})
export class DeviceMessagePage extends BaseComponent {
  private readonly messages = inject(MessageStore);
  private readonly commonService = inject(CommonService);

  protected readonly msgList = signal<ListedMessage[]>([]);
  protected readonly tab = signal(0);
  /**
   * Tab 0 is the unread one, any other number the read one.
   */
  private readonly status = computed(() => (this.tab() ? READ : UNREAD));
  /**
   * Filters the pairs without numbering them anew: `i` stays the message's place in the whole
   * list, which is what the store is later given, and not its place in the tab.
   */
  private readonly ofTab = computed(() =>
    this.msgList().filter(({ item }) => sameId(item.status, this.status())),
  );
  /**
   * Falls back to 20 when the tab changes, but not when a new list arrives: a user who has
   * scrolled to 60 cards still has 60 after a refresh.
   */
  private readonly drawn = linkedSignal({ source: this.tab, computation: () => AT_ONCE });
  /** The ages are those of this moment, until the list is built again. */
  private builtAt = 0;
  private readonly asking = new Busy();

  /**
   * With 45 messages in the tab this is true at 20 and at 40 drawn, and false at 60.
   */
  protected readonly hasMore = computed(() => this.drawn() < this.ofTab().length);
  protected readonly rows = computed(() =>
    this.ofTab()
      .slice(0, this.drawn())
      .map(({ item, i }) => ({ item, i, age: ageOf(item.date, this.builtAt, (key) => this.text(key)) })),
  );

  constructor() {
    super();
    this.subscribe('msgIsChange', () => void this.start());
    void this.start();
  }

  /**
   * It may go past the end, since `slice` simply stops at the last message.
   */
  protected readonly showMore = async () => this.drawn.update((drawn) => drawn + AT_ONCE);

  protected readonly doRefresh = async () => {
    void this.start();
    await new Promise<void>((done) => this.timers.after(REFRESH_TIME, done));
    this.commonService.showToast(this.text('COMMON.LOADING_SUCCESS'));
  };

  /** Its page marks it as read: of two quick taps only one opens anything. */
  protected getMessage({ item, i }: ListedMessage): void {
    void this.pages.push('MessageDetailPage', { item, i });
  }

  protected async removeAll(): Promise<void> {
    const question = this.text('MESSAGE.CLEAR_MESSAGE_MSG');
    // Without a yes nothing is cleared.
    if (await this.asking.run(() => this.showConfirm(question))) this.messages.clear();
  }

  private async start(): Promise<void> {
    const list = await this.messages.list();
    // This is no signal, so setting it redraws nothing by itself: `rows` works the ages out again
    // when `msgList` takes another array.
    this.builtAt = Date.now();
    this.msgList.set(list);
  }
}
