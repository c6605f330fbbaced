import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { PageStackComponent } from '../../core/navigation/page-stack.component';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { UserRecord } from '../../services/account/user-record';
import { VersionCheck } from '../../services/account/version-check';
import { CommonService } from '../../services/common.service';
import { StorageService } from '../../services/storage.service';

/** What a signed-in user sees: the tabs, and what they open. Every sign-in makes a new one. */
@Component({
  selector: 'page-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent],
  providers: [VersionCheck],
  template: `<app-page-stack root="TabsPage" />`,
})
export class TiroHomePage extends BaseComponent {
  private readonly userRecord = inject(UserRecord);
  private readonly version = inject(VersionCheck);
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  constructor() {
    super();
    // A dashboard of the session before may still be at work.
    this.events.publish('device');
    this.subscribe('translateChange', () => this.commonService.useStoredLang());
    this.subscribe('leaveModeChange', () => void this.switchReminderOff());
    void this.readUser();
    // A version that is too old is told of by every reply; here the service and the store only hear that it runs.
    void this.version.checkVersion();
    void this.userRecord.readAvatar();
  }

  private async readUser(): Promise<void> {
    const data = await this.userRecord.read();
    if (!data || this.destroyRef.destroyed) return;
    const { languageKey } = this.commonService;
    if (StaticVariable.isShowModel) {
      if (!this.storageService.get(languageKey)) this.storageService.set(languageKey, 'zh_CN');
    } else {
      // The picture that is there was read by itself, or has just been chosen.
      if (!this.storageService.get('userAvatar')) this.storageService.set('userAvatar', data.avatar);
      const { language } = data.userInfo;
      if (language) this.storageService.set(languageKey, language);
    }
    this.commonService.useStoredLang();
  }

  /** The phone does not let the app follow its position, so the account must not promise a reminder. */
  private async switchReminderOff(): Promise<void> {
    if (StaticVariable.isShowModel) return;
    this.userRecord.stopReminder();
    this.logger.warn('The leave-home reminder is switched off: the position is not allowed.');
    await this.userRecord.changeLeaveMode('0');
  }
}
