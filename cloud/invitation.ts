import QRCode from 'qrcode';
import type { HomeDetail } from '../src/core/records/home.ts';

/** What the code says that invites to a home, by the name that its administrator has for it. */
export function invitationText(home: HomeDetail, homeName: string, token: string): string {
  const behindGateways = (home.deviceList ?? []).flatMap(({ iuList = [], plcList = [] }) => [
    ...iuList,
    ...plcList.filter(({ syncFlg }) => syncFlg === '1'),
  ]);
  const iuCount = behindGateways.length + (home.boxList?.length ?? 0) + (home.sbrList?.length ?? 0);
  const values = {
    brand: 1,
    homeName,
    token,
    iuCount,
    userCount: home.userList?.length,
    adminId: home.adminId,
  };
  const query = Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value ?? '')}`);
  return `https://cloud.example/join/${home.homeId}?${query.join('&')}`;
}

/** A PNG in Base64. */
export async function pictureOf(text: string): Promise<string> {
  return (await QRCode.toBuffer(text, { margin: 2, scale: 10 })).toString('base64');
}
