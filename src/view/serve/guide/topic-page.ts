import { Directive, input } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import type { PageName } from '../../../core/pages';
import { type GuideTopic, TOPICS } from './topics';

export const topicOf = (name: PageName): GuideTopic => TOPICS.find(({ page }) => page === name)!;

/** One topic of the guide. Its button leads to the next; going back leaves the whole guide. */
@Directive({ host: { class: 'cooling' } })
export abstract class TopicPage extends BaseComponent {
  protected abstract readonly topic: GuideTopic;
  private stopHearing?: () => void;

  ionViewWillEnter(): void {
    this.stopHearing = this.subscribe('demonstration', () => this.back());
  }

  ionViewWillLeave(): void {
    this.stopHearing?.();
  }

  protected back(): void {
    void this.pages.popTo(this.origin()?.tip === 'intelligent' ? 'AddPage' : 'DemonstrationPage');
  }

  protected async next(): Promise<void> {
    const following = TOPICS.at(TOPICS.indexOf(this.topic) + 1);
    if (!following) return this.back();
    await this.pages.push(following.page, this.origin());
    // A swipe back leaves the guide as well, so no topic stays below the next.
    await this.closePage();
  }

  /** Where the guide was entered; nothing for its menu. */
  protected origin(): { tip: string } | undefined {
    return undefined;
  }
}

/** The topics from the scenes on, which the chooser of scene kinds leads to as well. */
@Directive()
export abstract class MarkedTopicPage extends TopicPage {
  /** "intelligent": the guide was entered from that chooser. */
  readonly tip = input<string>();

  protected override origin(): { tip: string } | undefined {
    const tip = this.tip();
    return tip ? { tip } : undefined;
  }
}
