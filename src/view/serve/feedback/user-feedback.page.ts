/*
 * Gathers two remarks and two grades and sends them as one record. The page closes only when the
 * sending succeeded; otherwise it stays open with its entries. The question before leaving comes
 * from AskingPage, which gets its wording and its back key topic from here.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Busy } from '../../../core/busy';
import { SoftKeyboard } from '../../../platform/screen/soft-keyboard';
import { Feedback, withinLimit } from '../../../services/after-sales/feedback';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { AskingPage } from '../form/asking-page';
import { StarsComponent } from './stars.component';

/** What the user likes, what should be better, and two grades. Its words are Chinese in both languages. */
@Component({
  selector: 'page-user-feedback',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, ScrollEndsTypingDirective, StarsComponent],
  templateUrl: './user-feedback.page.html',
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    .field {
      padding-right: var(--space-edge);
    }
    .button {
      white-space: pre;
    }
  `,
})
export class UserFeedbackPage extends AskingPage {
  private readonly feedback = inject(Feedback);
  private readonly keyboard = inject(SoftKeyboard);

  protected readonly leaveQuestion = 'SERVE.NO_YES_FEEDBACK';
  protected readonly backTopic = 'userFeedback';
  /**
   * The two spaces show only because the button's style keeps white space as it is.
   */
  protected readonly submitText = '提  交';
  protected readonly goodText = signal('');
  protected readonly feedText = signal('');
  /**
   * Each entry holds the signal itself, not its text, so what is written through a box is what
   * submit reads. The signals must be declared above.
   */
  protected readonly boxes = [
    { label: '您觉得满意的地方', text: this.goodText },
    { label: '您觉得我们需要改进的地方', text: this.feedText },
  ];
  protected readonly appGrade = signal(0);
  protected readonly ktGrade = signal(0);
  protected readonly sending = new Busy();

  /** What goes beyond the limit leaves the box at once, but not while letters are still turning into characters. */
  protected textOf(box: HTMLTextAreaElement, isComposing = false): string {
    const text = withinLimit(box.value);
    // Writing to the box moves the caret and would disturb an unfinished composition, so it
    // happens only when something was cut. The returned text is within the limit even while the
    // box still shows more.
    if (text !== box.value && !isComposing) box.value = text;
    return text;
  }

  protected async submit(): Promise<void> {
    void this.keyboard.close();
    // The values are taken before the sending starts, so later typing does not change what is
    // sent.
    const feedback = {
      appFeedback: this.goodText(),
      ktFeedback: this.feedText(),
      appGrade: this.appGrade(),
      ktGrade: this.ktGrade(),
    };
    const isSent = await this.sending.run(() => this.feedback.send(feedback));
    // Closes directly and not through back, so the question about giving up is not asked after a
    // success.
    if (isSent) await this.closePage();
  }
}
