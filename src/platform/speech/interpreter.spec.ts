import JSON5 from 'json5';
import type { SemanticResult } from './engine';
import { interpret } from './interpreter';

describe('interpret', () => {
  const devices = [
    ['study', '013', '书房空调'],
    ['hall', '013', '玄关空调'],
    ['sofa', '013', 'Sofa-2'],
    ['nameless', '013', ''],
    ['lamp', '010008', '客厅灯'],
    ['lamp', '010009key2', '客厅灯灯带'],
    ['quoted', '010011', `Ann's "plug"`],
  ].map(([deviceID, deviceType, nickName]) => ({ wifiID: '', deviceID, deviceType, nickName }));
  const meaningOf = (sentence: string) =>
    JSON5.parse<Required<SemanticResult>>(interpret(sentence, devices).semanticResult!);

  it.each([
    ['请打开玄关空调。', 'hall 013 1,9,1'],
    ['关闭书房空调', 'study 013 1,9,0'],
    ['请将书房空调的温度调到26.5度', 'study 013 1,12,26.5'],
    ['请将书房空调的风量设置为中风', 'study 013 1,11,4'],
    ['请将书房空调的模式设置为送风', 'study 013 1,10,8'],
    ['打开书房空调，制热22度', 'study 013 3,9,1,10,16,12,22'],
    ['Please turn off sofa 2 air conditioner', 'sofa 013 1,9,0'],
    ['Please set the temperature of Sofa-2 air conditioner to 17℃', 'sofa 013 1,12,17'],
    ['Please set the speed of sofa2 air conditioner to low', 'sofa 013 1,11,8'],
    ['Please set the mode of Sofa 2 air conditioner to dehumidification', 'sofa 013 1,10,4'],
    ['打开客厅灯的开关', 'lamp 010008 1,1,1'],
    ['关闭客厅灯灯带', 'lamp 010009key2 1,1,0'],
    ['关闭客厅灯的灯带', 'lamp 010009key2 1,1,0'],
    ["turn on Ann's plug", 'quoted 010011 1,1,1'],
  ])('understands %s', (sentence, expected) => {
    const said = meaningOf(sentence).data.map((one) => `${one.deviceID} ${one.deviceType} ${one.command}`);
    expect(said).toEqual([expected]);
  });

  it.each(['关闭所有空调', 'Turn off all the conditioners'])('takes "%s" for every unit', (sentence) => {
    expect(meaningOf(sentence).data).toMatchObject(Array(4).fill({ deviceType: '013', command: '1,9,0' }));
  });

  it.each([
    ['打开车库空调', '没有找到'],
    ['turn on sofa 21', 'no device'],
    ['书房空调唱首歌', '没有听懂'],
    ['客厅灯调到26度', '没有听懂'],
    ['不要打开书房空调', '没有听懂'],
    ['书房空调调高2度', '没有听懂'],
    ['打开再关闭书房空调', '没有听懂'],
    ['关闭书房空调和玄关空调', '一个设备'],
    ['关闭二楼的所有空调', '没有找到'],
    ['Turn off all the conditioners in the attic', 'no device'],
    ['关闭所有空调和客厅灯', '一个设备'],
    ['除了书房空调，关闭所有空调', '没有听懂'],
    ['晚上10点打开书房空调', '没有听懂'],
    ['turn on sofa 2 at 7 pm', 'did not understand'],
    ['is sofa 2 on', 'did not understand'],
    ['turn off sofa 2 in 10 minutes', 'did not understand'],
  ])('does nothing about %s, and says so', (sentence, reply) => {
    expect(meaningOf(sentence)).toMatchObject({ data: [], ttscontent: expect.stringContaining(reply) });
  });
});
