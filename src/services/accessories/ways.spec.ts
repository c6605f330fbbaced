import type { PlcRecord } from '../../core/records/home';
import { getPlcOnOffX } from './ways';

it('knows what the timer of a way will do', () => {
  const lamp = { plcType: 3, ctrlJson1: { onoffLamp1: 1 }, ctrlJson2: { onoffLamp2: 0 } } as PlcRecord;
  expect(([1, 2, 3] as const).map((way) => getPlcOnOffX(lamp, way))).toEqual([1, 0, undefined]);
});
