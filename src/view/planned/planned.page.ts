import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** Stands where a page is still to be built, and says so. */
@Component({
  selector: 'page-planned',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [hasBack]="pages.hasWayBack()" />
    <p class="planned">{{ 'PLANNED' | translate }}</p>
  `,
  styles: `
    .planned {
      margin: auto;
      padding: var(--space-edge);
      color: var(--text-quiet);
    }
  `,
})
export class PlannedPage extends BaseComponent {}
