import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { twoDigits } from '../core/numbers';
import { type DialogAnswer, Dialogs } from '../core/overlays/dialogs';
import type { Overlay } from '../core/overlays/overlays';
import type { VersionInfo } from '../core/records/session';
import { settings } from '../core/settings';
import { Links } from '../platform/other-apps/links';
import { Phone } from '../platform/phone';

/** A newer version of the app, whoever has told of it. */
export interface Release extends Omit<VersionInfo, 'updateTime'> {
  date: string;
}

/** Year, month and day: 2019-05-8. The day has no leading zero. */
export function toTime(time: number): string {
  const date = new Date(time);
  const month = twoDigits(date.getMonth() + 1);
  return `${date.getFullYear()}-${month}-${date.getDate()}`;
}

export function releaseOf(info: VersionInfo | null | undefined): Release {
  return { ...info, date: toTime(info?.updateTime ?? 0) };
}

/** Tells of a newer version of the app and leads to it. */
@Injectable({ providedIn: 'root' })
export class NewVersionAlert {
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly phone = inject(Phone);
  private readonly links = inject(Links);
  private open?: { message: string; alert: Promise<Overlay<DialogAnswer>> };

  /** For every reply that says that this version is too old. One alert shows at a time, that of the newest reply. */
  async show(data: unknown): Promise<void> {
    const release = releaseOf(data as VersionInfo | null);
    const message = this.describe(release);
    if (this.open?.message === message) return;
    void this.open?.alert.then((alert) => alert.close());
    const buttons = { right: this.text('ALERT_CONFIRM'), cross: false };
    const alert = this.dialogs.show({ title: this.text('ALERT_TITLE'), message, ...buttons });
    const open = (this.open = { message, alert });
    const answer = await (await alert).answer;
    if (this.open === open) this.open = undefined;
    if (answer) this.leadTo(release);
  }

  /** For a version that the user may do without. */
  async offer(release: Release): Promise<void> {
    const buttons = { left: this.text('ALERT_CANCEL'), right: this.text('ALERT_CONFIRM') };
    if (await this.dialogs.confirm(this.describe(release), buttons)) this.leadTo(release);
  }

  private describe({ version, date, content }: Release): string {
    return [
      `${this.text('VERSION')}：${version ?? ''}`,
      `${this.text('TIME')}：${date}`,
      `${this.text('UPDATE_NOTE')}：${content ?? ''}`,
    ].join('\n');
  }

  private leadTo({ url }: Release): void {
    if (this.phone.isIos) this.links.leaveFor(settings.iosUpgradeUrl);
    else if (url) this.links.open(url);
  }

  private text(key: string): string {
    return this.translate.instant(`CHECK_VERSION.${key}`);
  }
}
