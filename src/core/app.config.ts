import { type ApplicationConfig, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { phoneKind } from '../platform/phone';
import { TextFiles } from './text-files';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideIonicAngular({
      useSetInputAPI: true,
      mode: phoneKind() === 'ios' ? 'ios' : 'md',
      // The app decides what the back key does, see `BackKey`.
      hardwareBackButton: true,
    }),
    provideTranslateService({
      loader: provideTranslateLoader(TextFiles),
      lang: 'zh_CN',
      fallbackLang: 'zh_CN',
    }),
  ],
};
