import { Directive, type OnInit, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChargeTexts, type ChargeType } from '../../../services/after-sales/charge-texts';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PolicyBase } from './policy-base';
import { PolicyTextComponent } from './policy-text.component';

export const CHARGE_PARTS = [PageHeaderComponent, PolicyTextComponent, TranslatePipe];

/** One table of charges, asked for anew at each visit. Its screen is `charge.html`. */
@Directive()
export abstract class ChargePage extends PolicyBase implements OnInit {
  /** The key of the page's title. */
  protected abstract readonly title: string;
  protected abstract readonly type: ChargeType;

  private readonly chargeTexts = inject(ChargeTexts);
  protected readonly rule = signal<string | undefined>(undefined);

  ngOnInit(): void {
    void this.load();
  }

  protected readonly load = async (): Promise<void> => {
    this.rule.set(await this.chargeTexts.read(this.type));
  };
}
