import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { Questions } from '../../core/questions';
import type { UserInfo } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { SureWrites, type Write } from '../requests/sure-writes';
import { StorageService } from '../storage.service';
import { type AccountReply, AccountRequests } from './account-requests';
import { isLinked } from './profile';

export type LinkKind = 'WeChat' | 'appleId';

const UNLINK = {
  WeChat: { key: 'UNBIND_WE_CHAT', field: 'openId' },
  appleId: { key: 'UNBIND_APPLE_ID', field: 'appleId' },
} as const;
/** With this refusal there was no link any more. */
const IS_GONE = ['202'];

interface Profile {
  userInfo: UserInfo;
  avatar: string;
}

/** The refusals of a setting that have something to say to the user. */
const TOLD_REFUSALS = ['400', '500', '201'];

export const DEMONSTRATION_PORTRAIT = 'assets/imgs/demonstration-portrait.svg';

/** Reads and changes the record of the signed-in user, and keeps its stored copies. The demonstration stores nothing. */
@Injectable({ providedIn: 'root' })
export class UserRecord {
  private readonly requests = inject(AccountRequests);
  private readonly storage = inject(StorageService);
  private readonly commonService = inject(CommonService);
  private readonly deviceService = inject(DeviceService);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(EventBus);
  private readonly questions = new Questions();
  private readonly avatarQuestions = new Questions();
  private readonly writes = new SureWrites<Profile>({
    read: async () => {
      const reply = await this.requests.get<Profile>('SELECT_USER');
      return reply?.code === '200' && reply.data?.userInfo ? reply.data : undefined;
    },
  });

  /** What is known of the user by now. */
  get stored(): UserInfo | undefined {
    return (!StaticVariable.isShowModel && this.storage.get('userinfo')) || undefined;
  }

  /** A refusal is told. */
  async read(): Promise<Profile | undefined> {
    const isNewest = this.questions.ask();
    const data = await this.requests.read<Profile>('SELECT_USER');
    if (!data?.userInfo) return undefined;
    if (!StaticVariable.isShowModel && (isNewest() || !this.stored))
      this.storage.set('userinfo', data.userInfo);
    return { ...data, userInfo: this.stored ?? data.userInfo };
  }

  /** The address of the user's picture, empty without one. A refusal is told. */
  async readAvatar(): Promise<string | undefined> {
    const isNewest = this.avatarQuestions.ask();
    const data = await this.requests.read<{ avatar?: string }>('AVATAR');
    if (!data) return undefined;
    if (StaticVariable.isShowModel) return DEMONSTRATION_PORTRAIT;
    if (!isNewest()) return this.storage.get('userAvatar') ?? '';
    const avatar = data.avatar ?? '';
    this.storage.set('userAvatar', avatar);
    return avatar;
  }

  /** Tells what the service says, and returns whether it has taken the change. */
  async change(fields: Partial<UserInfo>): Promise<boolean> {
    const reply = await this.amend(fields);
    this.commonService.showToast(reply?.message);
    if (reply?.code !== '200') return false;
    // The repair form starts with the sex of the sign-in's record.
    if (fields.sex) this.keepInSignIn({ sex: fields.sex });
    return true;
  }

  /** The reply comes back only when the service has taken the setting; some refusals are told. */
  async changeSetting(setting: Pick<UserInfo, 'leaveMode' | 'language'>): Promise<AccountReply> {
    const reply = await this.amend(setting);
    if (reply && TOLD_REFUSALS.includes(reply.code)) this.commonService.showToast(reply.message);
    return reply?.code === '200' ? reply : undefined;
  }

  private amend(fields: Partial<UserInfo>): Promise<AccountReply> {
    const avatarBefore = this.storage.get('userAvatar') || '';
    const isDone = ({ userInfo, avatar }: Profile) =>
      Object.entries(fields).every(([field, value]) =>
        // The service may keep a picture under an address of its own.
        field === 'avatar'
          ? (avatar || '') !== avatarBefore
          : String(userInfo[field as keyof UserInfo] ?? '') === String(value),
      );
    return this.write({ send: () => this.requests.put('AMEND_USER', fields), isDone }, fields);
  }

  /**
   * Changes the user, who has these fields then. What turns out to be done is answered like what the service has
   * taken, in the app's own words.
   */
  async write<T>(write: Write<T, Profile>, fields: Partial<UserInfo> = {}): Promise<AccountReply<T | null>> {
    const { isDone, reply } = await this.writes.write(write);
    if (!isDone) return reply;
    const { avatar, ...kept } = fields;
    this.questions.outdate();
    if (avatar) this.avatarQuestions.outdate();
    this.keep(kept);
    this.events.publish('changed', { kind: 'user' });
    if (reply?.code === '200') return reply;
    const message = this.translate.instant('COMMON.SAVE_SUCCESS');
    return { code: '200', message, messageEn: message, data: null };
  }

  /** Keeps the service, the stored records and the running check in step. Answers like `changeSetting`. */
  async changeLeaveMode(leaveMode: '0' | '1'): Promise<AccountReply> {
    const reply = await this.changeSetting({ leaveMode });
    if (!reply || StaticVariable.isShowModel) return reply;
    this.keepInSignIn({ leaveMode });
    this.storage.set('leaveMode', leaveMode);
    if (leaveMode === '1') void this.deviceService.leaveMode();
    else {
      this.deviceService.saveLeaveHomeDistanceList(true);
      this.deviceService.stopLeaveMode();
    }
    return reply;
  }

  /** Ends the reminder on this phone at once, whatever the service knows. */
  stopReminder(): void {
    this.storage.set('leaveMode', '0');
    this.deviceService.stopLeaveMode();
  }

  /** Tells the outcome, and returns whether the link is gone. */
  async unlink(kind: LinkKind): Promise<boolean> {
    const { key, field } = UNLINK[kind];
    const reply = await this.write(
      {
        send: () => this.requests.put(key),
        isDone: ({ userInfo }) => !isLinked(userInfo[field]),
        stale: IS_GONE,
      },
      { [field]: '' },
    );
    const isGone = reply?.code === '200';
    const own = this.translate.instant(isGone ? 'SETTING.UNBIND_SUCCESS' : 'SETTING.UNBIND_FAIL');
    this.commonService.showToast(reply && !isGone ? reply.message : own);
    return isGone;
  }

  /** The other fields stay as they are stored now: a page's own copy may be old, or blank after a failed read. */
  private keep(fields: Partial<UserInfo>): void {
    const userinfo = this.storage.get('userinfo');
    if (userinfo && !StaticVariable.isShowModel) this.storage.set('userinfo', { ...userinfo, ...fields });
  }

  private keepInSignIn(fields: Partial<UserInfo>): void {
    const result = this.storage.get('logininfo');
    if (result) this.storage.set('logininfo', { ...result, user: { ...result.user, ...fields } });
  }
}
