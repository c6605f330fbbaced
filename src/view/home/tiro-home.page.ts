import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { PageStackComponent } from '../../core/page-stack.component';

/** What a signed-in user sees: the tabs, and what they open. */
@Component({
  selector: 'page-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent],
  template: `<app-page-stack root="TabsPage" />`,
})
export class TiroHomePage extends BaseComponent {}
