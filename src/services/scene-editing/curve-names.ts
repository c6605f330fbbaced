import type { HomeDetail } from '../../core/records/home';
import type { SleepCurve } from '../../core/records/scene';
import { HomeIndex } from '../home/home-index';
import { accessoryKey, byKey, pillowKey, unitKey } from './device-offer';

/** Gives the curves' devices the names that they have in the home. One that is not there keeps its own. */
export function namedCurves(
  curves: readonly SleepCurve[],
  home: Omit<Partial<HomeDetail>, 'sbrList'> & Pick<SleepCurve, 'sbrList'>,
): SleepCurve[] {
  const index = new HomeIndex(home);
  const pillows = byKey(home.sbrList, pillowKey);
  return curves.map((curve) => ({
    ...curve,
    iuList: curve.iuList?.map((unit) => ({ ...unit, iuName: index.unit(unit.iuId)?.iuName ?? unit.iuName })),
    plcList: curve.plcList?.map((one) => ({
      ...one,
      plcName: index.accessory(one.plcCode)?.plcName ?? one.plcName,
    })),
    sbrList: curve.sbrList?.map((pillow) => ({
      ...pillow,
      deviceName: pillows.get(pillowKey(pillow))?.deviceName ?? pillow.deviceName,
    })),
  }));
}

/** Each device once, in however many phases it acts; the units come first. */
export function getDeviceStr({ iuList, plcList }: SleepCurve): string {
  const units = [...byKey(iuList, unitKey).values()].map(({ iuName }) => iuName);
  const accessories = [...byKey(plcList, accessoryKey).values()].map(({ plcName }) => plcName);
  return [...units, ...accessories].filter(Boolean).join('、');
}
