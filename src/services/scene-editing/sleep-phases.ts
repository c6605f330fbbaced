import type { PlcControlJson } from '../../core/records/command';
import { type SceneIuEntry, type ScenePlcEntry, SleepTypeEnum } from '../../core/records/scene';
import { type Kind, kindOfAccessory } from '../home/device-card';
import { WAYS } from '../accessories/ways';
import { SceneWind } from '../scenes/scene-codes';

const { BEFORE_SLEEP, IN_SLEEPPING, AFTER_SLEEP } = SleepTypeEnum;

/** Minutes for which a socket stays on unless the user says otherwise. */
export const SOCKET_MINUTES = 60;

/** In the order of a night: the kinds of accessories that act in each phase, and what they set their ways to. */
export const PHASES: readonly {
  phase: SleepTypeEnum;
  title: string;
  ways: Partial<Record<Kind | '', number>>;
}[] = [
  { phase: BEFORE_SLEEP, title: '睡前', ways: { chuang: 0, cha: 1 } },
  { phase: IN_SLEEPPING, title: '入睡时', ways: { deng: 0 } },
  { phase: AFTER_SLEEP, title: '睡醒后', ways: { chuang: 1 } },
];

/** The actions of one phase, without those that a stored curve holds there and that do not belong there. */
export function inPhase(
  phase: SleepTypeEnum,
  units: readonly SceneIuEntry[],
  accessories: readonly ScenePlcEntry[],
) {
  const { ways } = PHASES.find((one) => one.phase === phase)!;
  return {
    units: units.filter(({ ctrlPhase }) => ctrlPhase === phase && phase !== BEFORE_SLEEP),
    accessories: accessories.filter(
      ({ ctrlPhase, plcType }) => ctrlPhase === phase && kindOfAccessory(plcType) in ways,
    ),
  };
}

/** A unit cools a little as sleep deepens, and goes off in the morning. */
export function unitInPhases(unit: SceneIuEntry): SceneIuEntry[] {
  return [
    { ...unit, ctrlPhase: IN_SLEEPPING, curveMode: 1, ctrlJson: { wind: SceneWind.WIND_LOW, curveMode: 1 } },
    { ...unit, ctrlPhase: AFTER_SLEEP, onoff: '0', ctrlJson: { onoff: 0 } },
  ];
}

/** One entry for each phase that the accessory acts in. One that the dashboard does not know has no action yet. */
export function accessoryInPhases(accessory: ScenePlcEntry, isKnown: boolean): ScenePlcEntry[] {
  const kind = kindOfAccessory(accessory.plcType);
  return PHASES.filter(({ ways }) => kind in ways).map(({ phase, ways }) => {
    const action: PlcControlJson = Object.fromEntries(
      WAYS[accessory.plcType]!.map((way) => [way, ways[kind]]),
    );
    if (kind === 'cha') action.onoffPlugMinute = SOCKET_MINUTES;
    return { ...accessory, ctrlPhase: phase, ctrlJson: isKnown ? action : {} };
  });
}
