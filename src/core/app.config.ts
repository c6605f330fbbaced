import {
  type ApplicationConfig,
  inject,
  provideBrowserGlobalErrorListeners,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { ignoreHastyTaps } from '../platform/screen/hasty-taps';
import { KeyboardRoom } from '../platform/screen/keyboard-room';
import { phoneKind } from '../platform/phone';
import { slidePage } from './navigation/transitions';
import { provideIonic } from './ionic';
import { prefersStillness } from './motion';
import { TextFiles } from './text-files';

/** A start in another language than the one before would show. Whatever else is set is found out later. */
function lastLanguage(): string {
  return localStorage.getItem('translate') === '"en_US"' ? 'en_US' : 'zh_CN';
}

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideEnvironmentInitializer(() => inject(KeyboardRoom).start()),
    provideEnvironmentInitializer(ignoreHastyTaps),
    provideIonic({
      mode: phoneKind() === 'ios' ? 'ios' : 'md',
      animated: !prefersStillness(),
      // The framework's own slide for these phones moves nothing but its own headers and contents.
      navAnimation: phoneKind() === 'ios' ? slidePage : undefined,
      // The app decides what the back key does, see `BackKey`.
      hardwareBackButton: true,
    }),
    provideTranslateService({
      loader: provideTranslateLoader(TextFiles),
      lang: lastLanguage(),
      fallbackLang: 'zh_CN',
    }),
  ],
};
