import { Injectable, inject } from '@angular/core';
import { settings } from '../../core/settings';
import { Logger } from '../../platform/logger';
import { Phone } from '../../platform/phone';
import { StorageService } from '../storage.service';

/** The app's version as every request carries it. */
@Injectable({ providedIn: 'root' })
export class AppVersion {
  private readonly phone = inject(Phone);
  private readonly storage = inject(StorageService);
  private readonly logger = inject(Logger);

  /** What the phone cannot tell stays as an earlier run left it. */
  async store(): Promise<void> {
    if (this.phone.kind === 'browser') return;
    try {
      this.storage.set('versionCode', await this.read());
    } catch {
      this.logger.info('The phone does not tell the version of the app.');
    }
  }

  private async read(): Promise<string> {
    if (!this.phone.isIos) return this.phone.versionNumber();
    return (await this.phone.versionCode()) + (settings.isDevelopmentBuild ? '_alpha' : '_release');
  }
}
