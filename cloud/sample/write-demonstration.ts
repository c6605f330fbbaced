/**
 * Writes the demonstration's homes into src/assets/data, from the same sketches as the stand-in's:
 * `node cloud/sample/write-demonstration.ts`. The other files there are written by hand.
 */
import { writeFileSync } from 'node:fs';
import type { HomeDetail } from '../../src/core/records/home.ts';
import { accessoriesBehind } from '../devices-of.ts';
import { invitationText, pictureOf } from '../invitation.ts';
import { reportOf } from '../paths/reports/energy-reports.ts';
import { asListItem } from '../paths/homes.ts';
import { sceneDetail } from '../scenes/detail.ts';
import { sampleAccounts, sampleRelease } from './accounts.ts';
import { buildSample, type HomeSketch } from './build.ts';
import { courtyard, emptyHome, newHome, parentsHome } from './homes.ts';
import { sampleWeather } from './weather.ts';

const now = Date.parse('2026-07-18T14:30:00+08:00');
/** Nobody reports in the demonstration, so its monitor reported in the far future and never grows silent. */
const never = Date.UTC(2100, 0);
/** The pages take this user for the administrator of every home here. */
const me = { userId: 100011, userName: '知夏' };

/** The accessories that can be opened without a service. */
const shownTypes = [2, 3, 6, 7, 8, 9];

/**
 * Seven scenes have a file with their detail, and whatever is created gets one and the same id. So the before-sleep
 * scene gives its id to the one recommended scene that the home lacks.
 */
const recommended = {
  smartId: 3,
  smartName: '防晒节能',
  type: 'D',
  favoriteFlg: '1',
  iuList: [],
  plcList: [],
};

function demonstrationOf(sketch: HomeSketch, id: number): HomeSketch {
  return {
    ...sketch,
    id,
    members: [me, ...sketch.members.filter(({ userName }) => userName !== me.userName)],
    gateways: sketch.gateways?.map((gateway) => ({
      ...gateway,
      accessories: gateway.accessories?.filter(({ type }) => shownTypes.includes(type)),
    })),
    scenes: sketch.scenes?.filter(({ type }) => !'37BF'.includes(type)),
  };
}

const sample = buildSample(
  [courtyard(now), parentsHome(), newHome(), emptyHome()].map((sketch, index) =>
    demonstrationOf(sketch, [-1, 1, 2, 3][index]),
  ),
  now,
);
const homes = sample.homes;

function write(file: string, data: unknown, envelope: object = { code: '200', message: '操作成功' }): void {
  const text = JSON.stringify({ ...envelope, data }, null, 2);
  writeFileSync(new URL(`../../src/assets/data/${file}.json`, import.meta.url), `${text}\n`);
}

function statusOf({ deviceList = [], boxList = [] }: HomeDetail) {
  const isOffline = (tiroCode: string) => sample.offlineGateways.includes(tiroCode);
  const accessories = accessoriesBehind(deviceList).map(({ plcCode }) => sample.accessories[plcCode]);
  return {
    statusList: deviceList
      .filter(({ iuList }) => iuList?.length)
      .map(({ tiroCode, iuList = [] }) => ({
        tiroCode,
        otaFlg: '0',
        values: iuList.map(({ iuId }) => ({
          ...sample.units[iuId.toUpperCase()],
          offline: isOffline(tiroCode),
        })),
      })),
    plcStatusList: accessories.map((status) => ({
      ...status,
      offline: isOffline(status.tiroCode) || !status.onlineFlg,
    })),
    boxStatusList: boxList.map(({ boxCode }) => ({ ...sample.monitors[boxCode], timestamp: never })),
  };
}

/** The weather at the four homes: temperature, humidity, kind, PM2.5 and air-quality index. */
const skies = [
  ['31', '62', '01', '18', '36'],
  ['28', '71', '07', '35', '58'],
  ['33', '55', '00', '22', '41'],
  ['30', '64', '02', '18', '36'],
];

const [{ user }] = sampleAccounts();
const userInfo = { ...user, ...me, token: 'demonstration', defaultHomeId: -1 };
const homeList = homes.map(asListItem);

write(
  'login',
  { user: userInfo, serviceTel: '400-000-0000', policyFlg: '0', activeServiceTip: '0' },
  { code: '200', msg: '登录成功', homeList },
);
write('user', { userInfo: { ...userInfo, openId: undefined, appleId: undefined }, avatar: '' });
write('check-version', sampleRelease(), { code: '302', message: '有新版本' });
write('family-list', { homeList });
write('family-add', { homeId: homes[3].homeId, updateTime: now });
write('family-share', {
  QRCode: await pictureOf(invitationText(homes[1], homes[1].homeName, 'demonstration')),
});
write('remove-admin', {}, { code: '200', message: '处理成功' });
write('smart-list', { smartList: homes[0].smartList });
write('scene-add', { smartId: recommended.smartId, updateTime: now }, { code: '200', message: '添加成功' });
for (const scene of [...homes[0].smartList!, { ...homes[0].smartList![0], ...recommended }]) {
  if (Number(scene.smartId) <= 7) write(`scene-detail-${scene.smartId}`, sceneDetail(scene, homes[0]));
}
write(
  'add-device',
  homes[0].deviceList?.map(({ tiroCode }) => ({
    tiroCode,
    online: sample.offlineGateways.includes(tiroCode) ? 0 : 1,
  })),
);

const numbered = { code: 200, message: '操作成功' };
const reported = [1, 2, 3, 4, 5].map((number) => ({
  ...homes[0].deviceList![0],
  tiroCode: `86150004100100${number}`,
}));
const report = reportOf({ ...homes[0], deviceList: reported }, '201901');
write(
  'energy-detail',
  {
    ...report,
    energyIndex: 12,
    tips: '节能状态良好，请保持!',
    energyList: report.energyList.map((gateway) => ({ ...gateway, tiroName: undefined, energyIndex: 12 })),
  },
  numbered,
);
const listed = { origin: '2', type: '2', tiroCode: reported[0].tiroCode, homeId: report.homeId };
const energyList = [122, 88, 100].map((energyIndex, month) => ({
  yearMonth: `20190${month + 1}`,
  ...listed,
  energyIndex,
}));
write('energy-list', { energyList }, numbered);
write('home-elec-plug-list', { plcList: [{ plcCode: '4100100100B0', plcName: '冰箱插座', plcType: 8 }] });

/** A sample of what the speech engine answers when it is asked to switch a device on. */
function writeSpoken(file: string, name: string, deviceType: string, id: string[], command: string): void {
  const data = [{ deviceType, deviceID: id.join('|'), nickName: name, command }];
  const meaning = JSON.stringify({ sort: 'SMART_HOME', ttscontent: '好的，正在为您处理', data });
  const semanticResult = meaning.replaceAll('"', "'");
  write(file, undefined, { success: true, speechResult: `打开${name}。`, semanticResult });
}

const [{ tiroCode, iuList: [unit] = [], plcList: [lamp] = [] }] = homes[0].deviceList!;
writeSpoken('voice-iu-data', unit.iuName, '013', [tiroCode, unit.systemNo, unit.iuNo], '1,9,1');
writeSpoken('voice-plc-data', lamp.plcName, '010008', [tiroCode, lamp.plcCode], '1,1,1');

homes.forEach((homeDetail, index) => {
  const which = index ? `-${index}` : '';
  const [l1, l2, l5, p1, p2] = skies[index];
  write(`family-detail${which}`, { homeDetail });
  // Without a protocol version no gateway offers to take accessories, which could not be added here.
  const deviceList = homeDetail.deviceList?.map((gateway) => ({
    ...gateway,
    versionModbusProtocol: undefined,
  }));
  write(`home-info-nb${which}`, {
    homeDetail: { ...homeDetail, deviceList, plugTotalPower: index ? 0 : 656 },
  });
  write(`ius-status${which}`, statusOf(homeDetail));
  write(`weather${which}`, {
    ...sampleWeather(now),
    l: { createTimeStr: '2026-07-18 14:30:00', l1, l2, l5 },
    p: { p1, p2 },
  });
});
