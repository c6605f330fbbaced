import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { UserInfo } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { DeviceService } from '../device/device.service';
import { StorageService } from '../storage.service';
import { type AccountReply, AccountRequests } from './account-requests';

export type LinkKind = 'WeChat' | 'appleId';

const UNLINK = { WeChat: 'UNBIND_WE_CHAT', appleId: 'UNBIND_APPLE_ID' } as const;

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

  /** A refusal is told. */
  async read(): Promise<{ userInfo: UserInfo; avatar: string } | undefined> {
    const data = await this.requests.read<{ userInfo: UserInfo; avatar: string }>('SELECT_USER');
    if (!data?.userInfo) return undefined;
    if (!StaticVariable.isShowModel) this.storage.set('userinfo', data.userInfo);
    return data;
  }

  /** The address of the user's picture, empty without one. A refusal is told. */
  async readAvatar(): Promise<string | undefined> {
    const data = await this.requests.read<{ avatar?: string }>('AVATAR');
    if (!data) return undefined;
    if (StaticVariable.isShowModel) return DEMONSTRATION_PORTRAIT;
    const avatar = data.avatar ?? '';
    this.storage.set('userAvatar', avatar);
    return avatar;
  }

  /** Tells what the service says, and returns whether it has taken the change. */
  async change(fields: Partial<UserInfo>): Promise<boolean> {
    const reply = await this.requests.put('AMEND_USER', fields);
    this.commonService.showToast(reply?.message);
    if (reply?.code !== '200') return false;
    // The repair form starts with the sex of the sign-in's record.
    if (fields.sex) this.keepInSignIn({ sex: fields.sex });
    return true;
  }

  async changeBirthday(birthday: number): Promise<void> {
    if (await this.change({ birthday })) this.keep({ birthday });
  }

  /** The reply comes back only when the service has taken the setting; some refusals are told. */
  async changeSetting(setting: Pick<UserInfo, 'leaveMode' | 'language'>): Promise<AccountReply> {
    const reply = await this.requests.put('AMEND_USER', setting);
    if (reply && TOLD_REFUSALS.includes(reply.code)) this.commonService.showToast(reply.message);
    return reply?.code === '200' ? reply : undefined;
  }

  /** Keeps the service, the stored records and the running check in step. Answers like `changeSetting`. */
  async changeLeaveMode(leaveMode: '0' | '1'): Promise<AccountReply> {
    const reply = await this.changeSetting({ leaveMode });
    if (!reply || StaticVariable.isShowModel) return reply;
    this.keep({ leaveMode });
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
    const isSameUser = this.requests.mark();
    const reply = await this.requests.put(UNLINK[kind]);
    const isGone = reply?.code === '200';
    const own = this.translate.instant(isGone ? 'SETTING.UNBIND_SUCCESS' : 'SETTING.UNBIND_FAIL');
    if (isSameUser()) this.commonService.showToast(reply && !isGone ? reply.message : own);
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
