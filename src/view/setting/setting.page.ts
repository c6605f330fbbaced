/*
 * Shows the user's record and leads from it to the page, picker or question that changes a part of
 * it. Entering the page loads the record into one signal, from which name, sex, birthday and link
 * states are derived. Birthday and link states can also be written here, and keep such a value
 * until the record signal changes. Events bring in a new avatar or a changed record, or send the
 * user back to the first page.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
  type WritableSignal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { format } from 'date-fns/format';
import { BaseComponent } from '../../core/base-component';
import { Busy } from '../../core/busy';
import { isPresent } from '../../core/ids';
import { Overlays } from '../../core/overlays/overlays';
import { PageOverlays } from '../../core/overlays/page-overlays';
import { Reading } from '../../core/reading';
import { StaticVariable } from '../../core/static-variable';
import { birthdayOn, isLinked, nicknameOf } from '../../services/account/profile';
import { type LinkKind, UserRecord } from '../../services/account/user-record';
import { IdentityRoad } from '../../services/session/identity-road';
import { StorageService } from '../../services/storage.service';
import { AvatarComponent } from '../../ui/avatar/avatar.component';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { WheelPickers } from '../../ui/wheel-picker/wheel-pickers';

/**
 * Object keys are strings, so a sex of 1 and one of '1' both find the first label. Other values
 * find nothing, which is why the type is partial.
 */
const SEXES: Partial<Record<string, string>> = { 1: 'MY_ACCOUNT.MAN', 2: 'MY_ACCOUNT.WOMAN' };

/**
 * The plus also accepts a time that arrives as a text of digits. What is no finite number gives
 * undefined and not an invalid date, on which format would throw.
 */
const dayOf = (time?: number) => (isPresent(time) && Number.isFinite(+time) ? new Date(+time) : undefined);

/** The user's profile, and the way into every change of it. It reads the record again whenever it shows. */
@Component({
  selector: 'page-setting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AvatarComponent, NotLoadedComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './setting.page.html',
  styleUrl: './setting.page.scss',
})
export class SettingPage extends BaseComponent {
  private readonly userRecord = inject(UserRecord);
  private readonly identityRoad = inject(IdentityRoad);
  private readonly storage = inject(StorageService);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(WheelPickers);

  protected readonly isShowModel = StaticVariable.isShowModel;
  /**
   * An unknown version counts as 0 and so hides Apple. Sign in with Apple came with iOS 13: 12
   * gives false, 13 gives true.
   */
  protected readonly hasApple = (StaticVariable.iosSysVer ?? 0) >= 13;
  protected readonly headImg = signal<string | null>(null);
  /** Whoever is not known yet cannot be changed: a linked account would be taken for an unlinked one. */
  protected readonly record = new Reading(async () => (await this.userRecord.read())?.userInfo);
  /**
   * This is the reading's own signal and no copy, so the update on a 'changed' event reaches
   * whatever is derived from it.
   */
  protected readonly user = this.record.value;
  protected readonly nickname = computed(() => nicknameOf(this.user()));
  protected readonly sex = computed(() => SEXES[String(this.user()?.sex)] ?? '');
  /**
   * Linked rather than computed, because unbindWeChat must be able to set it to false before the
   * record has been read again.
   */
  protected readonly isBindWeChat = linkedSignal(() => isLinked(this.user()?.openId));
  protected readonly isBindAppleId = linkedSignal(() => isLinked(this.user()?.appleId));
  /**
   * Writable for the same reason: getBirthday shows the chosen day without waiting for a new
   * record.
   */
  private readonly birthday = linkedSignal(() => dayOf(this.user()?.birthday));
  protected readonly birthdayText = computed(() => {
    const day = this.birthday();
    // Capital MM is the month, where mm would be minutes. Without a birthday the text is
    // undefined.
    return day && format(day, 'yyyy-MM-dd');
  });
  private readonly asking = new Busy();

  constructor() {
    super();
    this.subscribe('avatarIsChange', () => this.headImg.set(this.storage.get('userAvatar')));
    this.subscribe('changed', ({ kind }) => {
      // Takes over the record as stored after a change of the user. If none is stored, the one on
      // the screen stays.
      if (kind === 'user') this.user.update((user) => this.userRecord.stored ?? user);
    });
    this.subscribe('settingPage', () => this.back());
  }

  /**
   * Runs at each entry, so a return from one of the editors reads the record anew. The avatar
   * comes from the record service in show mode and from storage otherwise.
   */
  ionViewWillEnter(): void {
    if (this.isShowModel) void this.getAvatar();
    else this.headImg.set(this.storage.get('userAvatar'));
    void this.record.load();
  }

  protected back(): void {
    void this.pages.popToRoot();
  }

  protected selectAvatar(): void {
    // A second tap while a sheet is open must not lay another one over it.
    if (!this.overlays.isOpen('sheet')) this.pageOverlays.show('ChoosePhotoPage', {}, 'sheet');
  }

  protected reviseRealname(): void {
    void this.pages.push('ReviseRealnamePage', { realName: this.user()?.realName });
  }

  protected reviseName(): void {
    // Hands over the name as nicknameOf works it out, so the editor starts with what this page
    // shows.
    void this.pages.push('ReviseNamePage', { userName: this.nickname() });
  }

  protected toSex(): void {
    void this.pages.push('ReviseSexPage', { sex: this.user()?.sex });
  }

  protected async getBirthday(): Promise<void> {
    // Months count from zero, so the earliest day is 1 January 1900. The latest is now, which also
    // serves as the starting day when no birthday is known.
    const limits = { earliest: new Date(1900, 0, 1), latest: new Date() };
    // Only a stored 'en_US' turns this off; a language that was never stored counts as Chinese.
    const isChinese = this.storage.get('translate') !== 'en_US';
    const title = this.text('MY_ACCOUNT.BIRTHDAY');
    const day = await this.pickers.askDate(title, this.birthday() ?? limits.latest, limits, { isChinese });
    // Closing the picker without a day changes nothing.
    if (!day) return;
    const birthday = birthdayOn(day);
    // Made from the same value that is sent, so the screen shows what the record is asked to keep.
    // It is set before the reply arrives.
    this.birthday.set(dayOf(birthday));
    await this.whileLoading(this.userRecord.change({ birthday }));
  }

  protected revisePhone(): void {
    void this.pages.push('ReviseInputPhonePage', { phoneNo: this.user()?.phoneNo });
  }

  protected revisePassword(): void {
    void this.pages.push('RevisePasswordPage');
  }

  /** The screen has no control for this yet. */
  seeClause(): void {
    void this.pages.push('ClausePage');
  }

  protected linkText(isBound: boolean): string {
    return isBound ? 'MY_ACCOUNT.BINDING' : 'MY_ACCOUNT.NO_BINDING';
  }

  /** Takes a link away where there is one, and makes one where there is none. */
  protected async unbindWeChat(isBound: WritableSignal<boolean>, kind: LinkKind): Promise<void> {
    // Linking leaves here, before the busy guard, which covers only the question and the
    // unlinking.
    if (!isBound()) return this.link(kind);
    await this.asking.run(async () => {
      const isWished = await this.ask({ title: this.text('MY_ACCOUNT.CONFIRM_UNBIND') }, 'COMMON.CONFIRM');
      // The flag falls only after both the user's yes and a successful unlinking. The caller has
      // to pass the signal that belongs to the kind.
      if (isWished && (await this.userRecord.unlink(kind))) isBound.set(false);
    });
  }

  protected async goLogout(): Promise<void> {
    // Shares its guard with unbindWeChat, so the two questions cannot lie over each other.
    await this.asking.run(async () => {
      if (await this.ask({ message: '是否申请注销' }, 'COMMON.OK'))
        await this.pages.push('ApplicationCancellationPage');
    });
  }

  private async link(kind: LinkKind): Promise<void> {
    // Either would ask the real service.
    if (this.isShowModel) return;
    // The answer of the other app may come much later. It is still wanted only if this page exists
    // and no other page covers it.
    const options = { pages: this.pages, isAwaited: () => !this.destroyRef.destroyed && this.isOnTop };
    if (kind === 'WeChat') await this.identityRoad.useWeChat('account', options);
    else await this.identityRoad.useApple('account', options);
  }

  /**
   * The right button is the yes. A dialog that closes without an answer counts as a no.
   */
  private async ask(words: { title?: string; message?: string }, yes: string): Promise<boolean> {
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text(yes) };
    return (await this.showCustomConfirm({ ...words, ...buttons }))?.button === 'right';
  }

  private async getAvatar(): Promise<void> {
    const avatar = await this.userRecord.readAvatar();
    // If no avatar comes back, the picture shown so far stays.
    if (avatar) this.headImg.set(avatar);
  }
}
