import { SceneType } from '../../core/codes/scene-types';
import type { SmartScene } from '../../core/records/home';

/** A scene that is offered before the home has one of its type. It lives on the phone only. */
export interface RecommendedScene extends Pick<SmartScene, 'smartName' | 'type' | 'favoriteFlg'> {
  smartId: number;
  isFirstUse: boolean;
}

const RECOMMENDED = {
  1: { smartId: 10000001, smartName: '安心离家' },
  2: { smartId: 10000002, smartName: '回家即享' },
  A: { smartId: 10000005, smartName: '元气复苏' },
  B: { smartId: 10000006, smartName: '睡前娱乐' },
  C: { smartId: 10000007, smartName: '阳光叫醒' },
  D: { smartId: 10000008, smartName: '防晒节能' },
  E: { smartId: 10000009, smartName: '极致观影' },
  F: { smartId: 10000003, smartName: '睡眠管理' },
};

/** The scenes of these types, one character each. Sleep management is the service's to create, never ours. */
export function recommend(types: string, favourites = ''): RecommendedScene[] {
  return [...types].map((type) => ({
    ...RECOMMENDED[type as keyof typeof RECOMMENDED],
    type,
    favoriteFlg: favourites.includes(type) ? '1' : '0',
    isFirstUse: type !== SceneType.SLEEP_MANAGEMENT,
  }));
}

/** The timed wake-up starts at seven on working days. */
const FIRST_TIME_RULES: Partial<Record<string, string>> = { C: '0 00 07 1,2,3,4,5' };

/** A recommended scene as it becomes one of the home's own, still without devices. */
export function asFirstMade(
  { smartName, type }: Pick<SmartScene, 'smartName' | 'type'>,
  favoriteFlg?: string,
): Pick<SmartScene, 'smartName' | 'type'> & Partial<SmartScene> {
  return { smartName, type, iuList: [], plcList: [], favoriteFlg, timeRule: FIRST_TIME_RULES[type] };
}
