/*
 * Gives its template the reminder switch, the list of languages and a way into the phone's
 * settings, and holds the whole course of a language change. `languageChoose` hands the choice to
 * `commonService` at once and sends it to the service; only after a reply does it store the
 * choice, tell the other pages and close this one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { ReminderSwitch } from '../../../services/account/reminder-switch';
import { UserRecord } from '../../../services/account/user-record';
import { CommonService } from '../../../services/common.service';
import { DeviceService } from '../../../services/device/device.service';
import { StorageService } from '../../../services/storage.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';

/** The settings: the leave-home reminder, and the way to the phone's own for notifications. */
@Component({
  selector: 'page-translate-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, ToggleComponent, TranslatePipe],
  templateUrl: './translate-list.page.html',
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    label {
      padding-block: 0;
    }
  `,
  providers: [ReminderSwitch],
})
export class TranslateListPage extends BaseComponent {
  /**
   * Provided by this component, so each page has a switch of its own, which is destroyed together
   * with the page.
   */
  protected readonly reminder = inject(ReminderSwitch);
  private readonly userRecord = inject(UserRecord);
  private readonly storage = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);

  /**
   * Must stay above `languages`, since fields are set in their order and `isCurrent` compares with
   * this one. With nothing stored it is 'auto', so the first entry is the current one.
   */
  private readonly getTranslate = this.storage.get(this.commonService.languageKey) ?? 'auto';
  /** What `languageChoose` takes. */
  readonly languages = [
    { value: 'auto', label: this.translate.getCurrentLang() === 'en_US' ? 'Auto' : '跟随系统' },
    { value: 'en_US', label: 'English' },
    { value: 'zh_CN', label: '简体中文' },
  ].map((language) => ({ ...language, isCurrent: language.value === this.getTranslate }));

  constructor() {
    super();
    // Where the setting follows the phone, this finds out what the phone speaks by now.
    void this.commonService.languageOf(this.getTranslate);
  }

  ionViewWillEnter(): void {
    void this.userRecord.read();
  }

  /** The screen has no control for this yet. */
  async languageChoose(language: 'zh_CN' | 'en_US' | 'auto'): Promise<void> {
    void this.commonService.setLang(language);
    void this.commonService.useLang(language);
    this.logger.info(`The language is saved as ${language}.`);
    const reply = await this.whileLoading(this.userRecord.changeSetting({ language }));
    // Without a reply nothing is stored, no event goes out and the page stays open.
    if (!reply) return;
    // 'auto' is no language in itself, so it is resolved first: on a phone set to 'en-GB' it leads
    // to 'en_US', and the toast takes `messageEn`.
    const isEnglish = (await this.commonService.languageOf(language)) === 'en_US';
    this.commonService.showToast(isEnglish ? reply.messageEn : reply.message);
    // Comes before the event, because `MyPage` answers that with `useStoredLang` and must find the
    // new choice in storage.
    this.storage.set(this.commonService.languageKey, language);
    this.events.publish('translateChange', true);
    await this.closePage();
  }

  /**
   * Changes no setting itself, whatever the name says; it only leads the user to another page.
   */
  protected updateNoDisturb(): void {
    this.deviceService.toAppDetailPage();
  }
}
