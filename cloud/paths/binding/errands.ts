import type { GatewayRecord, HomeDetail } from '../../../src/core/records/home.ts';
import { currentTime } from '../../clock.ts';
import { type CloudRequest, Refusal, wrongParameter } from '../../routing.ts';
import type { CloudState } from '../../state.ts';
import { homeOf } from '../homes.ts';

type Errand = 'report' | 'search' | 'synchronisation' | 'location';

/** Tells a gateway to do something that takes a while. Returns the time by which it is asked about. */
export function startErrand(
  state: CloudState,
  kind: Errand,
  tiroCode: string,
  plcCodeList?: string[],
): number {
  const time = currentTime();
  state.errands[`${kind} ${tiroCode} ${time}`] = { asked: 0, plcCodeList };
  return time;
}

/** The errand once it is done, and nothing before. */
export function askErrand(
  state: CloudState,
  kind: Errand,
  tiroCode: string,
  time: unknown,
  notYet = state.notYetAnswers,
) {
  const errand = state.errands[`${kind} ${tiroCode} ${time}`];
  if (!errand) throw wrongParameter();
  return ++errand.asked > notYet ? errand : undefined;
}

/** The home that the body of a command names. */
export function homeOfCommand(request: CloudRequest<{ homeId: number | string }>): HomeDetail {
  return homeOf({ ...request, params: { homeId: String(request.body.homeId) } });
}

export function gatewayIn(home: Pick<HomeDetail, 'deviceList'>, tiroCode: string): GatewayRecord {
  const gateway = home.deviceList?.find((device) => device.tiroCode === tiroCode);
  if (!gateway) throw new Refusal('204', '设备不在该家庭中', 'The device is not in this home');
  return gateway;
}

export function checkReach(state: CloudState, { tiroCode, tiroName }: GatewayRecord): void {
  if (state.offlineGateways.includes(tiroCode))
    throw new Refusal('209', `${tiroName}已离线`, `${tiroName} is offline`);
}

export const alreadyBound = () => new Refusal('203', '该设备已被绑定', 'The device is already bound');
