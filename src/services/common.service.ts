import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Toasts } from '../core/overlays/toasts';
import type { LoginResult } from '../core/records/session';
import { StaticVariable } from '../core/static-variable';
import { Phone } from '../platform/phone';
import { StorageService } from './storage.service';

type Language = 'zh_CN' | 'en_US';

@Injectable({ providedIn: 'root' })
export class CommonService {
  private readonly translate = inject(TranslateService);
  private readonly phone = inject(Phone);
  private readonly toasts = inject(Toasts);
  private readonly storage = inject(StorageService);

  /** Where the language setting is kept; the demonstration has one of its own. */
  get languageKey(): 'translate' | 'translateTryOnce' {
    return StaticVariable.isShowModel ? 'translateTryOnce' : 'translate';
  }

  /** One sentence for two seconds, without its full stop. */
  showToast(message: string | undefined): void {
    if (message) void this.toasts.show(message.replace(/[.。!！]$/, ''));
  }

  /** The language for texts that the language in use lacks. */
  async setLang(setting: string): Promise<void> {
    this.translate.setFallbackLang(await this.languageOf(setting));
  }

  async useLang(setting: string): Promise<void> {
    const language = await this.languageOf(setting);
    this.translate.use(language);
    document.documentElement.lang = language === 'en_US' ? 'en' : 'zh-CN';
  }

  useStoredLang(): void {
    const setting = this.storage.get(this.languageKey) ?? 'zh_CN';
    void this.setLang(setting);
    void this.useLang(setting);
  }

  /** Any setting but the two languages follows the phone. */
  async languageOf(setting: string): Promise<Language> {
    if (setting === 'zh_CN' || setting === 'en_US') return setting;
    const preferred = await this.phone.preferredLanguage().catch(() => 'zh-CN');
    const language = preferred === 'zh-CN' || preferred.includes('zh-Hans') ? 'zh_CN' : 'en_US';
    StaticVariable.sysLang = language;
    return language;
  }

  /** Takes over how often the service wants to be asked. */
  setRefreshTime(periods: Partial<LoginResult>): void {
    StaticVariable.statRefTime = periods.statRefTime || '2';
    StaticVariable.ctrlRefTime = periods.ctrlRefTime || '2';
    StaticVariable.ctrlTimeOut = periods.ctrlTimeOut || '20';
    StaticVariable.onlineRefTime = periods.onlineRefTimeNB || '900';
    StaticVariable.leaveModeRefTime = periods.leaveModeRefTime || '300';
    StaticVariable.weatherRefTime = periods.weatherRefTime || '3600';
  }
}
