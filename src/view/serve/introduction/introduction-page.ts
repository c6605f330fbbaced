import { Directive, type OnInit, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { ChargeTexts } from '../../../services/after-sales/charge-texts';
import { MarkupComponent } from '../../../core/markup/markup.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ParticularsComponent } from '../../../ui/particulars/particulars.component';
import { SketchComponent } from '../../../ui/sketch/sketch.component';
import '../pictures';
import type { Introduction } from './introductions';

export const INTRODUCTION_PARTS = [
  MarkupComponent,
  PageHeaderComponent,
  ParticularsComponent,
  SketchComponent,
  TranslatePipe,
];

/** A charge of more characters than this is a sentence, not a price. */
const LONGEST_PRICE = 8;

/** What a service covers, what it costs and how it goes, with the way to book it at the end. */
@Directive({ host: { class: 'cooling' } })
export abstract class IntroductionPage extends BaseComponent implements OnInit {
  protected abstract readonly service: Introduction;
  private readonly chargeTexts = inject(ChargeTexts);

  protected readonly charge = signal('');
  protected readonly isPrice = computed(
    () =>
      this.charge()
        .replace(/<[^>]*>/g, '')
        .trim().length <= LONGEST_PRICE,
  );
  protected readonly facts = computed(() =>
    this.service.facts.map(({ label, text }) => ({ label, value: this.text(text) })),
  );

  ngOnInit(): void {
    const { charge } = this.service;
    if (charge) void this.chargeTexts.read(charge).then((text) => this.charge.set(text));
  }

  protected toForm(): void {
    void this.pages.push(this.service.form);
  }
}
