import { settings } from '../../core/settings';

const TEST_SHARE_HOST = 4;

export interface SharedReport {
  userId: number | string;
  month: string;
  nickName: string;
  energyIndex: number;
}

/** The address at which others see a report. `shareUrl` is that of the service's page for it. */
export function shareLink(shareUrl: string, { userId, month, nickName, energyIndex }: SharedReport): string {
  const qrCodeFlg = shareUrl === `${settings.hostServer[TEST_SHARE_HOST]}/energyShare` ? 'test' : 'pro';
  const query = Object.entries({ userId, month, nickName, energyIndex, qrCodeFlg }).map(
    ([key, value]) => `${key}=${encodeURIComponent(value)}`,
  );
  return `${shareUrl}?${query.join('&')}`;
}
