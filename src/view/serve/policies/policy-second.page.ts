/*
 * Shows a fixed table of fees with one column for each unit size. Nothing is loaded: the sizes
 * stand in the class, the amount in the template, and the remaining words come from translations.
 * Both table rows loop over the same `sizes`, which keeps the amounts under their sizes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PolicyBase } from './policy-base';

/** When the guarantee begins, and the basic fee of a repair by the size of the unit. */
@Component({
  selector: 'page-policy-second',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'POLICY.SERVICE_POLICY' | translate" />
    <main>
      <section class="group card">
        <p>{{ 'POLICY.REMARK_001' | translate }}</p>
        <table>
          <tr>
            <th scope="col">{{ 'POLICY.REMARK_004' | translate }}</th>
            @for (size of sizes; track size) {
              <th scope="col">{{ size }}{{ 'POLICY.REMARK_004' | translate }}</th>
            }
          </tr>
          <tr>
            <td>{{ 'POLICY.REMARK_003' | translate }}</td>
            @for (size of sizes; track size) {
              <td>100</td>
            }
          </tr>
        </table>
      </section>
    </main>
  `,
  styleUrl: './policy-second.page.scss',
})
export class PolicySecondPage extends PolicyBase {
  /**
   * Strings, so they appear as written. Each is also its own tracking key, so a size should not
   * appear twice.
   */
  protected readonly sizes = ['1', '1.5', '2', '3', '5', '10'];
}
