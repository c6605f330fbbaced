import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { PageStackComponent } from '../../core/navigation/page-stack.component';
import type { ResponseEnvelope, UserInfo } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Phone } from '../../platform/phone';
import { CommonService } from '../../services/common.service';
import { DeviceService } from '../../services/device/device.service';
import { HttpService } from '../../services/requests/http.service';
import { UrlService } from '../../services/requests/url.service';
import { Session } from '../../services/session/session';
import { AppVersion } from '../../services/start-up/app-version';
import { StorageService } from '../../services/storage.service';

/** What a signed-in user sees: the tabs, and what they open. Every sign-in makes a new one. */
@Component({
  selector: 'page-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent],
  template: `<app-page-stack root="TabsPage" />`,
})
export class TiroHomePage extends BaseComponent {
  private readonly storageService = inject(StorageService);
  private readonly session = inject(Session);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly appVersion = inject(AppVersion);
  private readonly phone = inject(Phone);

  private readonly userId = this.session.user?.userId;
  /** Where the language is kept; the demonstration has one of its own. */
  private readonly languageKey = StaticVariable.isShowModel ? 'translateTryOnce' : 'translate';

  constructor() {
    super();
    // A dashboard of the session before may still be at work.
    this.events.publish('device');
    this.subscribe('translateChange', () => this.useStoredLanguage());
    this.subscribe('leaveModeChange', () => void this.switchReminderOff());
    void this.readUser();
    void this.checkVersion();
    void this.readAvatar();
  }

  private async readUser(): Promise<void> {
    const address = this.urlService.getUrl('SELECT_USER', { userId: this.userId });
    const data = await this.dataOf(this.httpService.httpGet<{ userInfo: UserInfo; avatar: string }>(address));
    if (!data) return;
    if (StaticVariable.isShowModel) {
      if (!this.storageService.get(this.languageKey)) this.storageService.set(this.languageKey, 'zh_CN');
    } else {
      this.storageService.set('userinfo', data.userInfo);
      this.storageService.set('userAvatar', data.avatar);
      const { language } = data.userInfo;
      if (language) this.storageService.set(this.languageKey, language);
    }
    this.useStoredLanguage();
  }

  private async readAvatar(): Promise<void> {
    const address = this.urlService.getUrl('AVATAR', { userId: this.userId });
    const data = await this.dataOf(this.httpService.httpGet<{ avatar: string }>(address));
    if (data && !StaticVariable.isShowModel) this.storageService.set('userAvatar', data.avatar);
  }

  /** A version that is too old is told of by every reply; here the service and the store only hear that it runs. */
  private async checkVersion(): Promise<void> {
    await this.appVersion.store();
    if (this.phone.isIos) await this.deviceService.versionCheck().catch(() => undefined);
    if (this.phone.isAndroid) {
      await this.dataOf(this.httpService.httpPost(this.urlService.getUrl('CHECK_VERSION')), ['200', '302']);
    }
  }

  private useStoredLanguage(): void {
    const language = this.storageService.get(this.languageKey) ?? 'zh_CN';
    void this.commonService.setLang(language);
    void this.commonService.useLang(language);
  }

  /** The phone does not let the app follow its position, so the account must not promise a reminder. */
  private async switchReminderOff(): Promise<void> {
    if (StaticVariable.isShowModel) return;
    this.storageService.set('leaveMode', '0');
    this.deviceService.stopLeaveMode();
    this.deviceService.writeLog('The leave-home reminder is switched off: the position is not allowed.');

    const leaveMode = '0';
    const address = this.urlService.getUrl('AMEND_USER', { userId: this.userId });
    const reply = await this.httpService.httpPut(address, { leaveMode }).catch(() => undefined);
    if (!reply || this.destroyRef.destroyed) return;
    if (['400', '500', '201'].includes(reply.code)) this.commonService.showToast(reply.message);
    if (reply.code !== '200') return;

    // The rest of the records may have changed since the sign-in.
    const userinfo = this.storageService.get('userinfo');
    if (userinfo) this.storageService.set('userinfo', { ...userinfo, leaveMode });
    const logininfo = this.storageService.get('logininfo');
    if (logininfo) {
      this.storageService.set('logininfo', { ...logininfo, user: { ...logininfo.user, leaveMode } });
    }
    this.storageService.set('leaveMode', leaveMode);
    this.deviceService.saveLeaveHomeDistanceList(true);
    this.deviceService.stopLeaveMode();
  }

  /** The answer to a request of this session. A refusal is told; a failure has been told by then. */
  private async dataOf<T>(request: Promise<ResponseEnvelope<T>>, accepted = ['200']): Promise<T | undefined> {
    const reply = await request.catch(() => undefined);
    if (!reply || this.destroyRef.destroyed) return undefined;
    if (accepted.includes(reply.code)) return reply.data;
    this.commonService.showToast(reply.message);
    return undefined;
  }
}
