import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';

/** The door to everything else. */
@Component({
  selector: 'page-login',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <h1>{{ 'LOGIN.LOGIN_TITLE' | translate }}</h1>
    <button type="button" class="button" (click)="enter()">{{ 'LOGIN.TRY' | translate }}</button>
  `,
})
export class LoginPage extends BaseComponent {
  protected enter(): void {
    void this.pages.push('TiroHomePage');
  }
}
