import {
  type UnitToSet,
  dealDeviceListBySmartType,
  dealIuSettingParmaBySmartType,
  dealPlcSettingParmaBySmartType,
} from './scene-defaults';

describe('a device that is picked for a scene', () => {
  const asItIs = { onoffLamp1: 1, onoffLamp2: 0, onoffLamp3: 1, onoffLamp4: 0, onoffPlug: 1 };

  it.each([
    ['B', 3, { onoffLamp1: 1, onoffLamp2: 1, onoffLamp1Minute: 60, onoffLamp2Minute: 60 }],
    ['B', 6, { onoffCurtain1: 0 }],
    ['B', 9, { onoffPlug: 0, onoffPlugMinute: 60 }],
    ['2', 3, { onoffLamp1: 1, onoffLamp2: 1 }],
    ['3', 4, { onoffLamp1: 0, onoffLamp2: 0, onoffLamp3: 1 }],
    ['C', 7, { onoffCurtain1: 1, onoffCurtain2: 1 }],
    ['1', 8, { onoffPlug: 0 }],
    ['5', 5, { onoffLamp1: 1, onoffLamp2: 0, onoffLamp3: 1, onoffLamp4: 0 }],
    ['F', 2, asItIs],
    ['1', 13, undefined],
  ] as const)('of type %s starts, as an accessory of kind %i, with %j', (type, plcType, ctrlJson) => {
    const accessory = { plcType, ctrlJson: { ...asItIs } };
    expect(dealPlcSettingParmaBySmartType(type, accessory)).toBe(accessory);
    expect(accessory).toEqual({ plcType, ctrlJson, canChangeSetting: true });
  });

  it.each([
    ['1', '01', { onoff: 0 }],
    ['C', '01', { onoff: 0 }],
    ['A', '4D', { onoff: 1 }],
    ['D', '01', { tempUp: 1, ctrlJson: { tempUp: 1 } }],
    ['E', '01', { wind: '3' }],
    ['5', '01', {}],
  ])('of type %s starts, as a unit of kind %s, with %j', (type, iuType, changes) => {
    const before: UnitToSet = { iuType, onoff: '1', wind: '2', ctrlJson: {} };
    const unit = dealIuSettingParmaBySmartType(type, { ...before });
    expect(unit).toEqual({ ...before, ...changes, canChangeSetting: true });
  });

  it('is never a scene panel', () => {
    const accessories = [{ plcType: 13 } as const, { plcType: 9 } as const, { plcType: 10 } as const];
    expect(dealDeviceListBySmartType(accessories)).toBe(accessories);
    expect(accessories).toEqual([{ plcType: 9 }]);
  });
});
