import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../core/overlays/dialogs';
import { settings } from '../core/settings';
import { Links } from '../platform/links';
import { Phone } from '../platform/phone';

interface VersionInfo {
  version?: string;
  updateTime?: number;
  content?: string;
  url?: string;
}

/** Year, month and day: 2019-05-8. The day has no leading zero. */
export function toTime(time: number): string {
  const date = new Date(time);
  const month = String(date.getMonth() + 1).padStart(2, '0');
  return `${date.getFullYear()}-${month}-${date.getDate()}`;
}

/** Shown for every reply that says that this version of the app is too old. */
@Injectable({ providedIn: 'root' })
export class NewVersionAlert {
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly phone = inject(Phone);
  private readonly links = inject(Links);

  async show(data: unknown): Promise<void> {
    const info = (data ?? {}) as VersionInfo;
    const text = (key: string) => this.translate.instant(`CHECK_VERSION.${key}`);
    const lines = [
      `${text('VERSION')}：${info.version ?? ''}`,
      `${text('TIME')}：${toTime(info.updateTime ?? 0)}`,
      `${text('UPDATE_NOTE')}：${info.content ?? ''}`,
    ];
    const answer = await this.dialogs.ask({
      title: text('ALERT_TITLE'),
      message: lines.join('\n'),
      right: text('ALERT_CONFIRM'),
      cross: false,
    });
    if (!answer) return;
    if (this.phone.isIos) this.links.leaveFor(settings.iosUpgradeUrl);
    else if (info.url) this.links.open(info.url);
  }
}
