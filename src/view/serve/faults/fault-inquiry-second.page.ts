/*
 * Looks up a fault code once, as the page opens, and shows the code that was found with up to
 * three reasons. The answer lands in one signal from which the ring and the reasons are drawn, so
 * both stay empty until it comes. From here one button opens the repair page and the other closes
 * this one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { TroubleCode } from '../../../core/records/service-information';
import { FirstHelp } from '../../../services/after-sales/first-help';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** What a fault code means, and the way to a repair. */
@Component({
  selector: 'page-fault-inquiry-second',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.FAULT_NUMBER' | translate" />
    <main>
      <div class="ring">
        <svg viewBox="0 0 200 200" aria-hidden="true"><path d="M36.4 163.6a90 90 0 1 1 127.2 0" /></svg>
        <p class="code" [class.long]="isLong()">{{ trouble()?.code }}</p>
        <p class="label">{{ 'SERVE.FAULT_NUMBER' | translate }}</p>
      </div>
      @if (reasons().length) {
        <section class="group card">
          @for (reason of reasons(); track $index) {
            <p>{{ reason }}</p>
          }
        </section>
      }
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toRepair()">
        {{ 'SERVE.ONLINE_REPAIR' | translate }}
      </button>
      <button type="button" class="button second" (click)="toQuery()">
        {{ 'SERVE.CONTINUE_QUERY' | translate }}
      </button>
    </div>
  `,
  styleUrl: './fault-inquiry-second.page.scss',
})
export class FaultInquirySecondPage extends BaseComponent implements OnInit {
  /** Exactly as it was typed. */
  readonly code = input('');
  private readonly firstHelp = inject(FirstHelp);

  protected readonly trouble = signal<TroubleCode | undefined>(undefined);
  /**
   * True for more than three characters or for one outside printable ASCII: "E12" is not long,
   * "E123" and "故障" are. An empty code is not long either.
   */
  protected readonly isLong = computed(() => !/^[ -~]{0,3}$/.test(this.code()));
  protected readonly reasons = computed(() => {
    // Before the answer the empty object yields three undefined values, which the filter drops, so
    // the card is left out. An empty reason between two others falls out in the same way and
    // leaves two paragraphs.
    const { reason, reason_two, reason_three } = this.trouble() ?? {};
    return [reason, reason_two, reason_three].filter(Boolean);
  });

  /**
   * In the constructor the input would still have its default, an empty string, so the lookup has
   * to wait until here.
   */
  ngOnInit(): void {
    void this.firstHelp
      .lookUp(this.code(), this.text('SERVE.SORRY'))
      .then((found) => this.trouble.set(found));
  }

  protected toRepair(): void {
    void this.pages.push('RepairPage');
  }

  protected toQuery(): void {
    // Closing uncovers the page below instead of opening a second query on top.
    void this.closePage();
  }
}
