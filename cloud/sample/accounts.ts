/*
 * Supplies the accounts, policy texts and app release that the cloud's sample data begins with.
 * The three sample functions build new objects on each call, so whoever changes an account or a
 * policy changes only that copy. Accounts pass through one helper that fills in what an entry
 * leaves out, and the policies take their text from here or from the service policies. User ids
 * and default homes are plain numbers that have to agree with the sketches of the homes.
 */
import type { UserInfo, UserPolicy, VersionInfo } from '../../src/core/records/session.ts';
import { maintenanceCharges, repairCharges, warrantyPolicy } from './service-policies.ts';
import type { Account } from '../state.ts';
import { portrait } from './big-family.ts';

/** Everybody's password. */
export const samplePassword = 'abc123';

/**
 * The order of the spreads decides what wins. An offer may replace the password or policyVersion
 * but not the user, which is written after it, while the caller's user fields come last and beat
 * the defaults, as sex '1' does for 503.
 */
const account = (
  user: Partial<UserInfo> & { userId: number; phoneNo: string },
  offers?: Partial<Account>,
): Account => ({
  password: samplePassword,
  policyVersion: 1,
  ...offers,
  user: {
    token: '',
    sex: '2',
    avatar: '',
    leaveMode: '0',
    remindFlg: '1',
    defaultHomeId: '',
    delFlg: '0',
    version: 7,
    createTime: Date.UTC(2024, 2, 8),
    openId: '',
    appleId: '',
    ...user,
  },
});

/**
 * A defaultHomeId is the id of a sketched home: 501 has 1001, the courtyard, and 503 has 1006, the
 * lakeside flat. Change both sides together.
 */
export const sampleAccounts = (): Account[] => [
  account({
    userId: 501,
    phoneNo: '13800138000',
    realName: '林知夏',
    userName: '知夏',
    language: 'zh_CN',
    defaultHomeId: 1001,
    openId: 'wechat-13800138000',
    appleId: 'apple-13800138000',
  }),
  account({
    userId: 502,
    phoneNo: '13900139000',
    realName: 'Emma Clark',
    userName: 'Emma',
    language: 'en_US',
  }),
  account({
    userId: 503,
    phoneNo: '13700137000',
    realName: 'Oliver Reed',
    userName: 'Oliver',
    sex: '1',
    language: 'en_US',
    defaultHomeId: 1006,
  }),
  account({
    userId: 509,
    phoneNo: '13800138009',
    realName: '苏晴',
    userName: '苏晴',
    avatar: portrait(1),
    language: 'zh_CN',
    defaultHomeId: 1009,
  }),
  account({
    userId: 512,
    phoneNo: '13800138012',
    realName: '顾南',
    userName: '顾南',
    language: 'zh_CN',
    defaultHomeId: 1012,
  }),
  account({
    userId: 571,
    phoneNo: '13500135071',
    realName: '何雨',
    userName: '何雨',
    language: 'zh_CN',
    defaultHomeId: 1071,
  }),
  // Each of these is asked something at sign-in.
  account({ userId: 506, phoneNo: '13600136001', realName: '周屿', language: 'zh_CN', delFlg: '1' }),
  account({ userId: 507, phoneNo: '13600136002', realName: '沈安', language: 'zh_CN' }, { policyVersion: 0 }),
  account(
    { userId: 508, phoneNo: '13600136003', realName: '许宁', language: 'zh_CN' },
    { offerService: true },
  ),
];

const terms = `<h3>软件使用条款</h3>
<p>欢迎使用本应用。使用前请阅读以下条款。</p>
<p><b>一、服务内容</b><br>您可以通过本应用查看和控制家中的中央空调及其配套设备。</p>
<p><b>二、账号安全</b><br>请妥善保管您的密码和短信验证码，不要告诉他人。</p>
<p><b>三、个人信息</b><br>位置信息仅用于室外天气、离家提醒和售后服务，您可以随时在手机设置中关闭。</p>
<p><b>四、条款更新</b><br>条款更新后，我们会在您下次登录时提示您重新阅读。</p>`;

/**
 * Months count from 0 in Date.UTC, so (2026, 3, 1) is 1 April 2026. Version 1 of the first entry
 * equals the default policyVersion, and 507 with 0 is behind it.
 */
export const samplePolicies = (): Record<string, UserPolicy> => ({
  1: { content: terms, version: 1, updateTime: Date.UTC(2026, 0, 15) },
  2: { content: warrantyPolicy, version: 1, updateTime: Date.UTC(2026, 3, 1) },
  3: { content: maintenanceCharges, version: 1, updateTime: Date.UTC(2026, 3, 1) },
  4: { content: repairCharges, version: 1, updateTime: Date.UTC(2026, 3, 1) },
  5: { content: '<p>300元/次</p>', version: 1, updateTime: Date.UTC(2026, 3, 1) },
  6: { content: '<p>800元/次</p>', version: 1, updateTime: Date.UTC(2026, 3, 1) },
});

/** Newer than the app of the simulated phone. */
export const sampleRelease = (): Required<VersionInfo> => ({
  version: '2.2.0',
  updateTime: Date.UTC(2026, 6, 8, 4),
  content: '首页打开更快，并修复了已知问题',
  url: 'https://download.example/app/android',
});
