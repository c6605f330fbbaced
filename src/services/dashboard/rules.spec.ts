import type {
  GatewayOnline,
  OtaStrategy,
  PlcRecord,
  PlcStatusRecord,
  SmartScene,
} from '../../core/records/home';
import { dealTimerDate } from '../home/device-card';
import { isAccessoryOffline } from '../home/device-look';
import { satisfiedTimers } from '../home/satisfied-timers';
import { popupOffer } from './firmware-offers';
import { conflictingScene } from '../scenes/conflicting-scene';
import { placeOf } from './surroundings';

const MINUTE = 60_000;

it.each([
  [-5, 0.5],
  [0, 0.5],
  [10, 0.5],
  [30, 1],
  [60, 1.5],
  [89, 1.5],
  [90, 2],
  [179, 3],
])('a timer due in %i minutes has %f hours left', (minutes, hours) => {
  expect(dealTimerDate(1000 + minutes * MINUTE, 1000)).toBe(hours);
});

it.each([
  [
    '天津市 滨海新区 滨海新区',
    { province: '天津市', city: '滨海新区', area: '滨海新区', isMunicipality: true },
  ],
  ['浙江省 杭州市', { province: '浙江省', city: '杭州市', area: undefined, isMunicipality: false }],
  ['杭州市', undefined],
  [undefined, undefined],
  [null, undefined],
])('the place of "%s"', (address, place) => {
  expect(placeOf(address)).toEqual(place);
});

describe('an accessory is offline', () => {
  const accessory = { tiroCode: 'T1', plcEnableFlg: 1, onlineFlg: '1' };
  const heard = (lastOnline: GatewayOnline['lastOnline']) => [{ tiroCode: 'T1', lastOnline }];

  it.each([
    ['while nothing says so', {}, undefined, false],
    ['when it does not answer', { onlineFlg: 0 }, undefined, true],
    ['when its gateway has no accessories enabled', { plcEnableFlg: 0 }, undefined, true],
    ['when its gateway is not known', { plcEnableFlg: false }, undefined, true],
    ['when its gateway is', {}, heard(0), true],
    ['behind a gateway that is back', { offline: true }, heard(true), false],
    ['as before when its gateway was not asked', { offline: true }, [], true],
  ])('%s: %o', (_when, changes, gateways, expected) => {
    expect(isAccessoryOffline({ ...accessory, ...changes }, gateways)).toBe(expected);
  });
});

describe('a simple timer has nothing left to do', () => {
  const timers = (plcType: number, targets: object[]) =>
    Object.assign(
      { plcType },
      ...targets.map((target, index) => ({
        [`timerSimpleFlg${index + 1}`]: '1',
        [`ctrlJson${index + 1}`]: target,
      })),
    ) as PlcRecord;

  it.each([
    [
      'a lamp of three ways',
      4,
      [{}, { onoffLamp2: 1 }, { onoffLamp3: 0 }],
      { onoffLamp2: 0, onoffLamp3: 0 },
      [3],
    ],
    [
      'the second curtain',
      7,
      [{ onoffCurtain1: 1 }, { onoffCurtain2: 1 }],
      { onoffCurtain1: 0, onoffCurtain2: 1 },
      [2],
    ],
    ['a socket', 8, [{ onoffPlug: 0 }], { onoffPlug: 0 }, [1]],
    ['a target that came as text', 8, [{ onoffPlug: '0' }], { onoffPlug: 0 }, []],
    ['the fourth way', 5, [{}, {}, {}, { onoffLamp4: 0 }], { onoffLamp4: 0 }, []],
    ['a panel', 13, [{ onoffLamp1: 0 }], { onoffLamp1: 0 }, []],
  ])('%s', (_what, plcType, targets, states, ways) => {
    expect(satisfiedTimers(timers(plcType, targets), { plcType, ...states } as PlcStatusRecord)).toEqual(
      ways,
    );
  });

  it('only while it runs', () => {
    const accessory = { ...timers(8, [{ onoffPlug: 0 }]), timerSimpleFlg1: '0' };
    expect(satisfiedTimers(accessory, { plcType: 8, onoffPlug: 0 } as PlcStatusRecord)).toEqual([]);
  });
});

it('offers the firmware of the first gateway that has some to offer, each package once', () => {
  const offer = (otaId: number, otaDesc: string, otaProcess = '3', popupFlg = '1') => ({
    ...{ otaId, otaDesc, otaProcess, popupFlg },
  });
  const gateways: OtaStrategy[] = [
    { deviceCode: 'T0', otaList: null },
    { deviceCode: 'T1', otaList: [offer(1, 'hidden', '3', '0')] },
    { deviceCode: 'T2', otaList: [offer(2, 'A'), offer(2, 'again'), offer(3, 'B', '1')] },
    { deviceCode: 'T3', otaList: [offer(4, 'C')] },
  ];
  expect(popupOffer(gateways)).toEqual({ description: 'AB', progress: '1' });
  expect(popupOffer(gateways.slice(0, 2))).toBeUndefined();
});

it('a linkage scene closes another that is on and sets the same unit', () => {
  const scene = (type: string, iuIds: string[], rest = {}) =>
    ({ type, smartName: type, openFlg: '1', iuList: iuIds.map((iuId) => ({ iuId })), ...rest }) as SmartScene;
  const summer = scene('G', ['u1', 'u2', 'u3'], { openFlg: '0' });
  const others = [
    summer,
    scene('H', ['U1']),
    scene('J', ['u2'], { openFlg: '0' }),
    scene('K', ['u3'], { falseFlg: true }),
  ];
  expect(conflictingScene(summer, others)?.type).toBe('H');
  expect(conflictingScene(summer, others.slice(2))).toBeUndefined();
});
