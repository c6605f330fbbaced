import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** The user's own place. */
@Component({
  selector: 'page-my',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'TAB.MY' | translate" [hasBack]="false" />
    <p>{{ 'PLANNED' | translate }}</p>
  `,
})
export class MyPage extends BaseComponent {}
