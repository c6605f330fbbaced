import type { IuFunctionRecord } from '../../core/records/unit';
import { isSet } from '../unit/registers';

/** One way in which a unit directs its air. */
export interface LouvreGroup {
  nameKey: string;
  /** Of each of its louvres; 0 is automatic. Far and 3D air supply have none to set. */
  positions: number[];
}

const LOUVRES: Partial<Record<string, number>> = { '01': 1, '10': 2, '11': 4 };

/** Up and down first, then left and right. */
function steerable(modbus20: string | undefined): LouvreGroup[] {
  const group = (nameKey: string, place: number) => ({
    nameKey,
    positions: Array<number>(LOUVRES[modbus20?.slice(place, place + 2) ?? ''] ?? 0).fill(0),
  });
  return [group('CONTROL.UP_DOWN_WIND', 2), group('CONTROL.LEFT_RIGHT_WIND', 0)].filter(
    ({ positions }) => positions.length,
  );
}

export const firstDirectionKey = (modbus20: string | undefined): string | undefined =>
  steerable(modbus20)[0]?.nameKey;

export function louvreGroups({ modbus19, modbus20 }: IuFunctionRecord): LouvreGroup[] {
  const supplies = [
    ...(isSet(modbus19, 4) ? ['CONTROL.SPECIAL_FUNCTION_11'] : []),
    ...(isSet(modbus19, 3) ? ['CONTROL.SPECIAL_FUNCTION_12'] : []),
  ];
  return [...supplies.map((nameKey) => ({ nameKey, positions: [] })), ...steerable(modbus20)];
}
