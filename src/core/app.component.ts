import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { StartUp } from '../services/start-up/start-up';
import { PageStackComponent } from './navigation/page-stack.component';

/** The app's own stack of pages. It lives as long as the app. */
@Component({
  selector: 'app-root',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonApp, PageStackComponent],
  template: `<ion-app><app-page-stack [root]="root" [swipeBack]="false" /></ion-app>`,
})
export class AppComponent {
  /** `#parts` in the address shows the shared parts while developing. */
  protected readonly root = ngDevMode && location.hash === '#parts' ? 'PartsPage' : 'LoginPage';

  constructor() {
    void inject(StartUp).run();
  }
}
