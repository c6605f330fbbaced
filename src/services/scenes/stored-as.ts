import { isPresent, sameId, sameIuId } from '../../core/ids';
import type { SceneIuAction, ScenePlcAction, SmartScene } from '../../core/records/home';

const FIELDS = [
  ...(['smartName', 'timeRule', 'boxCode', 'effectFrom', 'effectTo', 'boxSceneJson'] as const),
  ...(['curveName', 'sbrList'] as const),
];

/** What a user decides about a scene or a sleep curve. */
type Decided = Partial<Pick<SmartScene, 'iuList' | 'plcList'> & Record<(typeof FIELDS)[number], unknown>>;

/** The service may add fields, and may tell numbers as texts. What was not sent does not count. */
function holds(stored: unknown, sent: unknown): boolean {
  if (typeof sent !== 'object' || !sent) return isPresent(sent) ? sameId(stored, sent) : !isPresent(stored);
  const fields = Object.entries(sent).filter(([, value]) => value !== undefined);
  if (!stored || typeof stored !== 'object') return !fields.length;
  if (Array.isArray(sent) && sent.length !== (stored as unknown[]).length) return false;
  return fields.every(([name, value]) => holds((stored as Record<string, unknown>)[name], value));
}

function holdsActions<A extends { ctrlPhase?: unknown; ctrlJson?: unknown }>(
  stored: readonly A[] = [],
  sent: readonly A[] | undefined,
  isSameDevice: (one: A, other: A) => boolean,
): boolean {
  if (!sent) return true;
  const isKept = (action: A) =>
    stored.some(
      (one) =>
        isSameDevice(one, action) &&
        String(one.ctrlPhase ?? '') === String(action.ctrlPhase ?? '') &&
        holds(one.ctrlJson, action.ctrlJson),
    );
  return stored.length === sent.length && sent.every(isKept);
}

/** Whether the service holds a scene or curve just as it was sent. */
export function isStoredAs(sent: Decided, stored: Decided): boolean {
  return (
    FIELDS.every((field) => sent[field] === undefined || holds(stored[field], sent[field])) &&
    holdsActions<SceneIuAction>(stored.iuList, sent.iuList, (one, other) => sameIuId(one.iuId, other.iuId)) &&
    holdsActions<ScenePlcAction>(stored.plcList, sent.plcList, (one, other) => one.plcCode === other.plcCode)
  );
}
