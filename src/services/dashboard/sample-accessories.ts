import { PlcType } from '../../core/codes/device-codes';
import type { PlcControlJson } from '../../core/records/command';
import type { HomeDetail } from '../../core/records/home';
import {
  NO_PANEL_SCENES,
  SAMPLE_CARD,
  SAMPLE_CURTAIN,
  SAMPLE_LAMP,
  SAMPLE_SOCKET,
  SAMPLE_TIMERS,
} from '../accessories/sample-records';
import type { PlcCard } from '../home/device-card';
import { HomeFlag } from './home-store';

/** Enough of a home for a page that only demonstrates. */
const SAMPLE_HOME: HomeDetail = {
  homeId: 102401,
  homeName: '测试987',
  adminId: 102401,
  regionCode: '330106',
  position1: '浙江省 杭州市 西湖区',
  position2: '文三路 90 号',
  positionCity: '杭州市',
  leaveMode: '0',
  commonSmartFlg: '0',
  plcSmartFlg: '0',
  deviceList: [],
  groupList: [],
  boxList: [],
  smartList: [],
  userList: [
    { userId: 102401, userName: '小林' },
    { userId: 102402, userName: '小陈' },
  ],
};

interface Sample {
  /** What the page shows of the card that was tapped; absent states are off. */
  states: readonly (keyof PlcControlJson)[];
  record: object;
}

const common = {
  tiroCode: '861500041009001',
  tiroName: '演示机组',
  ...SAMPLE_CARD,
  ...SAMPLE_TIMERS,
  ...NO_PANEL_SCENES,
};

const lamp = (timerSimpleFlg1: string): Sample => ({
  states: ['onoffLamp1', 'onoffLamp2'],
  record: { ...common, ...SAMPLE_LAMP, timerSimpleFlg1 },
});

const curtain: Sample = {
  states: ['onoffCurtain1', 'onoffCurtain2'],
  record: { ...common, ...SAMPLE_CURTAIN, timerSimpleFlg1: '1' },
};

const socket: Sample = {
  states: ['onoffPlug'],
  record: { ...common, ...SAMPLE_SOCKET, plcType: PlcType.AMPERE_SOCKET_10, ctrlJson2: { onoff: '1' } },
};

const SAMPLES: Partial<Record<PlcType, Sample>> = {
  [PlcType.ONE_KEY_LIGHT]: lamp('0'),
  [PlcType.TWO_KEY_LIGHT]: lamp('1'),
  [PlcType.MONORAIL_CURTAIN]: curtain,
  [PlcType.DOUBLE_CURTAIN]: curtain,
  [PlcType.AMPERE_SOCKET_10]: socket,
  [PlcType.AMPERE_SOCKET_16]: socket,
};

/** In demonstration mode an accessory's page works with a sample. Kinds without one open with their own card. */
export function sampleAccessoryParams(card: PlcCard): object | undefined {
  const sample = SAMPLES[card.plcType];
  if (!sample) return undefined;
  const { plcType, plcCode, plcName } = card;
  const states = Object.fromEntries(sample.states.map((way) => [way, card[way] ?? 0]));
  return {
    virtualExperience: true,
    functionDiscover: true,
    iuData: { plcType, plcCode, ...sample.record, plcName, ...states },
    iuFunction: '',
    groupx: '',
    addFamilyFlag: HomeFlag.BARE,
    flag: HomeFlag.BARE,
    homeDetail: SAMPLE_HOME,
  };
}
