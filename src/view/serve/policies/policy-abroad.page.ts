/*
 * Sets the title key and charge type '4' for `ChargePage`, which reads the matching text on init
 * and keeps it in `rule`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CHARGE_PARTS, ChargePage } from './charge-page';

/** What a repair costs outside the warranty. */
@Component({
  selector: 'page-policy-abroad',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CHARGE_PARTS],
  templateUrl: './charge.html',
})
export class PolicyAbroadPage extends ChargePage {
  protected readonly title = 'POLICY_ABROAD.ABROAD';
  protected readonly type = '4';
}
