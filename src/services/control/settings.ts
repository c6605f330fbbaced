import { isPresent } from '../../core/ids';
import type { IuControlJson } from '../../core/records/command';
import type { IuStatusRecord } from '../../core/records/unit';

/** What a person sets on a unit's page, by its names in commands and in the order of commands. */
const SETTINGS = ['humi', 'onoff', 'temp', 'mode', 'iu37Bit1Rg', 'iu37Bit78', 'wind'] as const;
type Setting = (typeof SETTINGS)[number];
export type Settings = Pick<IuControlJson, Setting>;

/** Commands name the settings of the motion sensor twice. */
const SECOND_NAMES: Partial<Record<Setting, keyof IuControlJson>> = {
  iu37Bit1Rg: 'rgCtrl',
  iu37Bit78: 'fxCtrl',
};

/** What a unit does not report may arrive as null; it must not be sent back so. */
export function reportedSettings(status: Partial<IuStatusRecord>): Settings {
  return {
    humi: status.iu32Humi ?? undefined,
    onoff: Number(status.iu28Onoff ?? 0),
    temp: status.iu31Temp ?? 24,
    mode: status.iu29Mode,
    iu37Bit1Rg: status.iu37Bit1Rg ?? undefined,
    iu37Bit78: status.iu37Bit78 ?? undefined,
    wind: status.iu30Wind,
  };
}

/** The part of a command that tells the unit what it does not know yet. */
export function changedSettings(staged: Settings, known: Settings): IuControlJson {
  const changed = SETTINGS.filter((name) => staged[name] !== undefined && staged[name] !== known[name]);
  return Object.fromEntries(
    changed.flatMap((name) => [name, SECOND_NAMES[name] ?? name].map((field) => [field, staged[name]])),
  );
}

const REPORTED_AS = {
  humi: 'iu32Humi',
  onoff: 'iu28Onoff',
  temp: 'iu31Temp',
  mode: 'iu29Mode',
  iu37Bit1Rg: 'iu37Bit1Rg',
  iu37Bit78: 'iu37Bit78',
  wind: 'iu30Wind',
  adCtrl1: 'iu33Ad1',
  adCtrl2: 'iu33Ad2',
} as const satisfies Partial<Record<keyof IuControlJson, keyof IuStatusRecord>>;
type Told = keyof typeof REPORTED_AS;

/** These stay texts. Of the others, which are numbers, scenes hold texts as well. */
const TEXTS: readonly Told[] = ['iu37Bit78', 'adCtrl1', 'adCtrl2'];

/** How a unit that has taken a command will report itself, as far as the command tells. */
export function takenSettings(command: IuControlJson): Partial<IuStatusRecord> {
  // A scene may raise or lower a temperature that only the unit knows.
  const isRelative = !!(command.tempUp || command.tempDown || command.curveMode);
  const told = (Object.keys(REPORTED_AS) as Told[]).filter(
    (name) => isPresent(command[name]) && !(isRelative && name === 'temp'),
  );
  return Object.fromEntries(
    told.map((name) => [
      REPORTED_AS[name],
      TEXTS.includes(name) ? String(command[name]) : Number(command[name]),
    ]),
  );
}
