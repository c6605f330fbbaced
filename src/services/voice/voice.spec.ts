/*
 * Checks the voice services from the device report to the spoken outcome. One small home of two
 * gateways feeds both the report and the request builders, so the identifiers that the report
 * gives out are the ones that the commands come back with. The reply and type tables are tried
 * directly. The last suite sends a whole engine answer through VoiceCommands against the canned
 * replies of SessionFixture and collects the lines that a page would show.
 */
import { TestBed } from '@angular/core/testing';
import { PlcType } from '../../core/codes/device-codes';
import type { GatewayRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture } from '../../testing/session-fixture';
import { nameWarnings, reportOf, voiceDevicesOf } from './device-report';
import { filterVoiceResultWords } from './voice-answer';
import { VoiceCommands } from './voice-commands';
import { parseIuVoice, parsePlcVoice } from './voice-request';
import { getPlcControlJson } from './voice-types';

/**
 * The case of iuId differs from that of iuNo on purpose: finding iuType "0D" depends on sameIuId
 * matching "GA000a" with "GA000A", whereas iuSn is found by the exact voice identifier.
 */
const unit = { iuId: 'GA000A', systemNo: '00', iuNo: '0a', iuName: '书房', iuSn: 'SN', iuType: '0D' };
/**
 * Only the first way has a name of its own, so the second is reported under the plain name of the
 * curtain.
 */
const curtain = { plcCode: 'P', plcType: PlcType.DOUBLE_CURTAIN, plcName: '窗帘', plcName1: '布' };
const homeWith = (...deviceList: object[]) => voiceDevicesOf({ deviceList: deviceList as GatewayRecord[] });
const devices = homeWith(
  { tiroCode: 'GB', type: '2', plcList: [curtain, { plcType: PlcType.FOUR_KEY_SCENE_PANEL }] },
  { tiroCode: 'GA', type: '1', versionModbusProtocol: 3, plcGatewayMac: 'MAC', iuList: [unit] },
);
/**
 * A command is a count followed by that many pairs of code and value: "2,9,1,12,26.5" sets code 9
 * to 1 and code 12 to 26.5.
 */
const toUnit = (command: string, deviceID = 'GA|00|0a') => ({ deviceType: '013', deviceID, command });
const toCurtain = (command: string) => ({ deviceType: '010009key2', deviceID: 'GB|P', command });
const quiet = () => undefined;

// The location is static and outlives a test; left in place, it would add position fields to
// requests that later tests build.
afterEach(() => void (StaticVariable.ctrlLocationObj = null));

describe('the report', () => {
  it('names the units first, then each accessory and its ways, and no panel', () => {
    expect(reportOf(devices).map((entry) => Object.values(entry).join(' '))).toEqual([
      ' GA|00|0a 013 书房',
      ' GB|P 010077 窗帘',
      ' GB|P 010009key1 窗帘布',
      ' GB|P 010009key2 窗帘',
    ]);
  });

  // Dashes are dropped before the digits are looked for, so "1-2" counts as a number, while "-"
  // leaves nothing and does not. Two such units still give one warning.
  it.each([
    [['1-2', '00-00'], '7', ['VOICE.VOICE_IN_TIP', 'VOICE.VOICE_IN_TIP_2']],
    [['A-1', '-', undefined], '灯1', []],
  ])('warns once about names of digits among %j', (names, plcName, warnings) => {
    const home = homeWith({ iuList: names.map((iuName) => ({ iuName })), plcList: [{ plcName }] });
    expect(nameWarnings(home)).toEqual(warnings);
  });
});

describe('the request', () => {
  it('has a group for each gateway in the order spoken, and an item for each change', () => {
    const commands = [toUnit('2,9,1,12,26.5'), toUnit('1,9,0', 'GX|01|02'), toCurtain('1,1,1')];
    const address = { systemNo: '00', iuNo: '0a', iuSn: 'SN', iuType: '0D' };
    // The last command names GA again after GX and joins the first group. In it, code 13 changes
    // nothing, wind 8 becomes 3, and wind 16 has no entry and becomes the empty text. The curtain
    // command is passed over without a group, so it does not stop the rest.
    expect(parseIuVoice([...commands, toUnit('4,10,516,13,2,11,8,11,16')], devices, quiet)).toStrictEqual({
      homeId: StaticVariable.currentHomeId,
      ctrlType: 'VX440',
      ctrlList: [
        {
          ...{ tiroCode: 'GA', deviceType: '1', versionModbusProtocol: 3 },
          iuCtrlInfo: [{ onoff: 1 }, { temp: 26.5 }, { mode: 9 }, { wind: 3 }, { wind: '' }].map(
            (ctrlJson) => ({ ...address, ctrlJson }),
          ),
        },
        {
          ...{ tiroCode: 'GX', deviceType: '', versionModbusProtocol: 0 },
          iuCtrlInfo: [{ systemNo: '01', iuNo: '02', iuSn: '', iuType: '', ctrlJson: { onoff: 0 } }],
        },
      ],
    });
  });

  // Half a pair gives a count of 0.5, which is not "1". In the last case the curtain does yield an
  // item, but code 9 is no switch code for accessories, so the group of GA stays empty and the
  // whole sentence is dropped.
  it.each([
    ['half a pair', parseIuVoice, [toUnit('1,9')]],
    ['too few pairs', parseIuVoice, [toUnit('2,9,1')]],
    ['half an address', parseIuVoice, [toUnit('1,9,1', 'GA|00')]],
    ['a gateway left with nothing to do', parsePlcVoice, [toCurtain('1,1,1'), toUnit('1,9,1')]],
  ])('is not made with %s', (_, parse, commands) => {
    expect(parse(commands, devices, quiet)).toBeUndefined();
  });

  // A region code must have six characters; with "3301" no position field is sent at all, not even
  // a blank one.
  it.each([
    [
      { regionCode: '330106', lng: 120, provinceName: '浙江省', districtName: '西湖区' },
      { regionCode: '330106', positionLng: 120, positionLat: 0, position1: '浙江省西湖区' },
      { position2: '', positionCity: '' },
    ],
    [{ regionCode: '3301', lng: 120 }, {}, {}],
  ])('for an accessory says where the phone is, if it knows: %j', (phone, place, blanks) => {
    StaticVariable.ctrlLocationObj = phone as never;
    // Code 23 is a switch code and 9 is not, so one item remains, and "key2" in the type directs
    // it to the second curtain.
    const request = parsePlcVoice([toCurtain('2,23,0,9,1')], devices, quiet)!;
    const { homeId: _, ctrlType: _type, ctrlList, ...position } = request;
    expect(position).toEqual({ ...place, ...blanks });
    const plcCtrlInfo = [{ plcCode: 'P', plcType: 7, ctrlJson: { onoffCurtain2: 0 } }];
    expect(ctrlList).toMatchObject([{ plcGatewayMac: '0', iuCtrlInfo: [], plcCtrlInfo }]);
  });

  // The type of the whole sets every way, a type with "key" sets one, and a type that belongs to a
  // light of two ways sets nothing on one of three.
  it.each([
    [PlcType.AMPERE_SOCKET_16, '010011', ['onoffPlug']],
    [PlcType.TWO_KEY_LIGHT, '010008', ['onoffLamp1', 'onoffLamp2']],
    [PlcType.THREE_KEY_LIGHT, '010010key3', ['onoffLamp3']],
    [PlcType.FOUR_KEY_LIGHT, '010008key4', ['onoffLamp4']],
    [PlcType.THREE_KEY_LIGHT, '010009key1', []],
    [null, '010008', []],
  ])('sets the ways of kind %s spoken to as %s', (kind, type, fields) => {
    expect(Object.keys(getPlcControlJson(kind, type, 1))).toEqual(fields);
  });
});

describe('the reply', () => {
  // Code 13 counts only as a code: in "1,9,13" it is a value, and the reply stays as it is.
  it.each([
    ['负责负5度', [], '责5度'],
    ['请先绑定，并到CorvelDorixAPP中授权后使用', [], '请先绑定'],
    ['请在手机端Pellam查看，指令不明确。', [], '请在查看，说法有些模糊'],
    ['好的', [toUnit('2,9,1,13,2')], '暂不支持相关功能'],
    ['好的', [toUnit('1,9,13')], '好的'],
  ])('%s is reworded for %j', (ttscontent, data, shown) => {
    expect(filterVoiceResultWords({ ttscontent, data })).toBe(shown);
  });
});

describe('VoiceCommands', () => {
  // Single quotes make this invalid as strict JSON, so the test also holds the service to reading
  // the looser JSON5.
  const meaning = (sort: string) =>
    JSON.stringify({ sort, ttscontent: '好', data: [toUnit('1,9,1')] }).replaceAll('"', "'");
  const accepted = { code: '200', data: [{ tiroCode: 'GA', vxiotToken: 'token' }] };

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // JSON5 reads data only, so the arrow function is a syntax error and nothing follows the title.
  // A reply without an entry in data leaves no result to follow, and the general failure text is
  // shown.
  it.each([
    ['code in place of data', "{'sort': (() => 'SMART_HOME')()}", accepted, []],
    ['another sort', meaning('WEATHER'), accepted, ['好']],
    ['no acknowledgement', meaning('SMART_HOME'), { code: '200', data: [] }, ['好', 'VOICE.SHOW_TOAST_2']],
    ['a refused result', meaning('SMART_HOME'), accepted, ['好', '网关忙']],
  ])('tells the outcome of %s', async (_, semanticResult, reply, expected) => {
    // The fixture sets up the TestBed, so it must be made before VoiceCommands is injected.
    new SessionFixture().answers = {
      'POST /api/appcontrol/cmds/multiIuOuCtrl': reply,
      'POST /api/appcontrol/cmds/ctrlResult': { code: '220', message: '网关忙' },
    };
    const shown: string[] = [];
    const answer = { speechResult: '开，。', semanticResult };
    // Not awaited, because the outcome may depend on timers that move only when the next line
    // advances the fake clock.
    void TestBed.inject(VoiceCommands).dealVoiceResult(answer, devices, (text) => shown.push(text));
    await vi.advanceTimersByTimeAsync(30_000);
    // Only one closing mark is taken off the sentence, so the comma stays.
    expect(shown).toEqual(['开，', ...expected]);
  });
});
