/*
 * Shows the warranty text, with two tabs, and leads on to the two charge pages. The constructor
 * starts `load`, which asks `Policies` for the text and puts it in `rule`; `kit` holds which side
 * is showing. The text is asked for once as the page is built, and again only when `load` is
 * called.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import receiptTextOutline from '@mdi/svg/svg/receipt-text-outline.svg' with { loader: 'text' };
import tools from '@mdi/svg/svg/tools.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { Policies } from '../../../services/after-sales/policies';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { PolicyBase } from './policy-base';
import { PolicyTextComponent } from './policy-text.component';

// Runs at module load, so both names are registered before the page is drawn.
addPictures({ baowaifeiyong: receiptTextOutline, guzhang: tools });

/** What the warranty covers, and the way to what a repair costs. */
@Component({
  selector: 'page-policy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, PolicyTextComponent, SegmentsComponent, TranslatePipe],
  templateUrl: './policy.page.html',
  styleUrl: '../offer-cards.scss',
})
export class PolicyPage extends PolicyBase {
  private readonly policies = inject(Policies);

  protected readonly tabs = [this.text('POLICY.GUARANTEE_POLICY'), this.text('POLICY.COST_STANDARD')];
  /** The warranty shows; else the charges. */
  protected readonly kit = signal(true);
  /**
   * Undefined until the first answer arrives.
   */
  protected readonly rule = signal<string | undefined>(undefined);

  /**
   * Field initialisers run straight after `super()`, so `load`, `policies` and `rule` all exist
   * when this call is made.
   */
  constructor() {
    super();
    void this.load();
  }

  /**
   * An arrow function keeps its `this`, so it can be handed on as a callback.
   */
  protected readonly load = async (): Promise<void> => {
    this.rule.set(await this.policies.warranty());
  };

  protected choose(tab: number): void {
    this.kit.set(tab === 1);
  }

  protected toAbroad(): void {
    void this.pages.push('PolicyAbroadPage');
  }

  protected toPart(): void {
    void this.pages.push('PolicyPartPage');
  }

  /** No control leads there yet. */
  toPalicySecond(): Promise<void> {
    return this.pages.push('PolicySecondPage');
  }
}
