/*
 * Draws a card for each entry of TOPICS, in the order of that list, and pushes the page that the
 * tapped entry names. No parameters go with it, so a topic opened from here has no origin, and
 * going back from it leads to this menu.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Busy } from '../../../core/busy';
import { IllustrationComponent } from '../../../ui/illustrations/illustration.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { type GuideTopic, TOPICS } from './topics';

/** The menu of the guide: a card for each topic. */
@Component({
  selector: 'page-demonstration',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IllustrationComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.DEMONSTRATION' | translate" />
    <main>
      <div class="group">
        @for (topic of topics; track topic.page) {
          <button type="button" class="card" (click)="open(topic)">
            <app-illustration [name]="topic.card" />
            <span>{{ topic.title | translate }}</span>
          </button>
        }
      </div>
    </main>
  `,
  styleUrl: './demonstration.page.scss',
})
export class DemonstrationPage extends BaseComponent {
  protected readonly topics = TOPICS;
  private readonly opening = new Busy();

  /** A second tap opens no other topic on top of the first. */
  protected open({ page }: GuideTopic): void {
    // The callback returns the promise of the push, so that the run can last as long as the
    // opening does.
    void this.opening.run(() => this.pages.push(page));
  }
}
