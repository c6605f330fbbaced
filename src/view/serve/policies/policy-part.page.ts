/*
 * Supplies `ChargePage` with a title key and charge type '3'; the loading is done there and the
 * layout is in `charge.html`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CHARGE_PARTS, ChargePage } from './charge-page';

/** What maintenance and its parts cost. */
@Component({
  selector: 'page-policy-part',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CHARGE_PARTS],
  templateUrl: './charge.html',
})
export class PolicyPartPage extends ChargePage {
  protected readonly title = 'POLICY_ABROAD.CHARGE_1';
  protected readonly type = '3';
}
