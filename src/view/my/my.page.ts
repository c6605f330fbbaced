/*
 * Shows the user's name, sex and avatar, two stored counts and the number of unread messages. The
 * constructor subscribes to the events and starts the first reads; each entry copies the stored
 * counts again and asks for the user and the version. The signals start with what session and
 * storage hold, and the answers replace this as they arrive, in whatever order that is.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import messageOutline from '@mdi/svg/svg/message-outline.svg' with { loader: 'text' };
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import { StaticVariable } from '../../core/static-variable';
import { nicknameOf } from '../../services/account/profile';
import { UserRecord } from '../../services/account/user-record';
import { VersionCheck } from '../../services/account/version-check';
import { CommonService } from '../../services/common.service';
import { MessageStore } from '../../services/messages/message-store';
import { LogOut } from '../../services/session/log-out';
import { Session } from '../../services/session/session';
import { StorageService } from '../../services/storage.service';
import { AvatarComponent } from '../../ui/avatar/avatar.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import { restDashboard } from './rest-dashboard';

addPictures({ icon_message: messageOutline });

/**
 * The user's value is made a string before the lookup, so 1 and '1' find the same label. A user
 * without a sex, or no user at all, finds none.
 */
const SEXES: Partial<Record<string, string>> = { 1: 'MY_ACCOUNT.MAN_TWO', 2: 'MY_ACCOUNT.WOMAN_TWO' };

/** The user's own place. */
@Component({
  selector: 'page-my',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AvatarComponent, PictureComponent, TranslatePipe],
  templateUrl: './my.page.html',
  styleUrl: './my.page.scss',
  providers: [VersionCheck],
  host: { class: 'cooling' },
})
export class MyPage extends BaseComponent {
  protected readonly version = inject(VersionCheck);
  private readonly userRecord = inject(UserRecord);
  private readonly messages = inject(MessageStore);
  private readonly session = inject(Session);
  private readonly storage = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly logOut = inject(LogOut);

  /**
   * Read once, as the page is created. It decides whether the avatar is asked for here or at each
   * entry.
   */
  protected readonly isShowModel = StaticVariable.isShowModel;
  /** The sign-in's record does not follow the profile, so it serves only until the service has answered once. */
  private readonly user = signal(this.session.user);
  protected readonly name = computed(() => nicknameOf(this.user()));
  /** In letters. Chinese has no words that must stay whole. */
  protected readonly longestWord = computed(() =>
    Math.max(
      1,
      ...this.name()
        .split(/[^\p{Script=Latin}]+/u)
        .map(({ length }) => length),
    ),
  );
  protected readonly sex = computed(() => SEXES[String(this.user()?.sex)]);
  protected readonly headImg = signal<string | null>(null);
  /** Nobody knows them before the dashboard has the list of homes. */
  protected readonly familyNum = signal(this.storage.get('familyNum'));
  protected readonly airNum = signal(this.storage.get('airNum'));
  /**
   * Stands at 0 until the store has counted for the first time.
   */
  protected readonly unread = signal(0);
  private readonly asking = new Busy();

  constructor() {
    super();
    // It calls `inject`, so it has to run within the constructor and not in a later callback.
    restDashboard();
    this.subscribe('avatarIsChange', () => this.showStoredAvatar());
    this.subscribe('changed', ({ kind }) => {
      // If nothing is stored, the user already on the screen stays, rather than giving way to an
      // empty one.
      if (kind === 'user') this.user.update((user) => this.userRecord.stored ?? user);
    });
    this.subscribe('msgIsChange', () => void this.countUnread());
    // The settings page sends this event after it has stored the new language.
    this.subscribe('translateChange', () => this.commonService.useStoredLang());
    void this.countUnread();
    // In the other mode `ionViewWillEnter` asks for it each time, and a request here would come on
    // top of the first of those.
    if (!this.isShowModel) void this.getAvatar();
  }

  ionViewWillEnter(): void {
    // The signals hold copies of what was stored when the page was built, so both counts are taken
    // afresh at each entry.
    this.familyNum.set(this.storage.get('familyNum'));
    this.airNum.set(this.storage.get('airNum'));
    if (this.isShowModel) void this.getAvatar();
    else this.showStoredAvatar();
    // None of these reads is waited for: the page appears with the values it has, and each signal
    // changes when its answer comes.
    void this.getUser();
    void this.version.checkVersion();
  }

  protected async outConfirm(): Promise<void> {
    // `exit` runs only after a yes.
    if (await this.asking.run(() => this.showConfirm('是否退出登录？'))) await this.logOut.exit();
  }

  private async getUser(): Promise<void> {
    const read = await this.userRecord.read();
    // Without an answer the user shown so far stays.
    if (read) this.user.set(read.userInfo);
  }

  private async getAvatar(): Promise<void> {
    const avatar = await this.userRecord.readAvatar();
    // Only undefined leaves the present picture in place; any other value, null included, replaces
    // it.
    if (avatar !== undefined) this.headImg.set(avatar);
  }

  private showStoredAvatar(): void {
    this.headImg.set(this.storage.get('userAvatar'));
  }

  private async countUnread(): Promise<void> {
    // Counts in the store again each time instead of adding or subtracting, so a missed event
    // cannot leave the number wrong for good.
    this.unread.set(await this.messages.countUnread());
  }
}
