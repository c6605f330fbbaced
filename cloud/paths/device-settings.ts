/*
 * Renames indoor units and pillows, and runs the firmware upgrades of gateways. `otaCtrl` starts
 * an upgrade, `letUpgradeRun` carries it on by setting a new timer at each step, and `otaProgress`
 * reports how far it is. The offer in `state.firmware` holds the progress, and its removal from
 * that list ends the chain of timers.
 */
import type { OtaProgressItem } from '../../src/core/records/equipment.ts';
import type { GatewayRecord, OtaStrategy } from '../../src/core/records/home.ts';
import { after } from '../clock.ts';
import { gatewaysOf } from '../devices-of.ts';
import { type CloudRequest, type Handlers, Refusal, noSuchDevice, ok, wrongParameter } from '../routing.ts';
import { laterThan, type CloudState } from '../state.ts';
import { homeOf, homesOf } from './homes.ts';

/** An upgrade takes a minute, in which its gateway does nothing else. */
const UPGRADE_STEP = { percent: 5, time: 3_000 };

/**
 * Used for unit ids and pillow addresses, whose case may differ between path and record. Gateway
 * codes are compared exactly.
 */
const sameCode = (one: string, other: string) => one.toUpperCase() === other.toUpperCase();

/**
 * Accepts 1 to 10 UTF-16 units, so a Chinese character usually counts as one and most emoji as two
 * or more.
 */
function checkName(name: string | undefined): void {
  if (!name || name.length > 10) throw wrongParameter();
}

/** From now on the offer is under way, and no longer put to anybody unasked. */
function startUpgrade(state: CloudState, gateway: GatewayRecord): void {
  const offer = state.firmware.find(({ deviceCode }) => deviceCode === gateway.tiroCode);
  // An upgrade that is already under way must not start again: a second chain of timers would
  // advance the same offer twice as fast.
  if (!offer || gateway.otaFlg === '1') return;
  // Both flags are needed: the one on the gateway stops a second start, the one on the offer makes
  // `otaProgress` list it.
  gateway.otaFlg = offer.otaFlg = '1';
  offer.statusProgress = '0';
  for (const item of offer.otaList ?? []) item.popupFlg = '0';
  letUpgradeRun(state, offer);
}

function letUpgradeRun(state: CloudState, offer: OtaStrategy): void {
  after(UPGRADE_STEP.time, () => {
    // Looks for this very offer, not its code. It ends the chain after the last step, and it
    // ensures that `advanceUpgrade` finds an offer.
    if (!state.firmware.includes(offer)) return;
    advanceUpgrade(state, offer.deviceCode, UPGRADE_STEP.percent);
    letUpgradeRun(state, offer);
  });
}

/** Lets an upgrade get further. At 100 per cent the gateway has its next version, and the offer is gone. */
export function advanceUpgrade(state: CloudState, tiroCode: string, percent: number): void {
  // There must be an offer for this code, with the `statusProgress` that `startUpgrade` sets. From
  // '0', steps of 5 reach 100 at the twentieth, after 60,000 ms.
  const offer = state.firmware.find(({ deviceCode }) => deviceCode === tiroCode)!;
  offer.statusProgress = String(Number(offer.statusProgress) + percent);
  if (Number(offer.statusProgress) < 100) return;
  state.firmware = state.firmware.filter(({ deviceCode }) => deviceCode !== tiroCode);
  const gateway = gatewaysOf(state.homes).find((one) => one.tiroCode === tiroCode);
  if (!gateway) return;
  gateway.otaFlg = '0';
  // Raises only the digits at the end, as a number: 1.0.9 becomes 1.0.10, and 1.07 becomes 1.8. A
  // version that does not end in a digit stays as it is.
  gateway.versionMcu = gateway.versionMcu?.replace(/\d+$/, (last) => String(Number(last) + 1));
}

/**
 * Gives one item for each entry of `otaList`, all with the same progress and the same units.
 */
function progressOf({ tiroCode, iuList = [] }: GatewayRecord, offer: OtaStrategy): OtaProgressItem[] {
  const inIuList = iuList.map(({ iuId }) => ({ inIuId: iuId }));
  const progress = offer.statusProgress ?? '0';
  return (offer.otaList ?? []).map(({ otaId, otaType }) => ({
    tiroCode,
    progress,
    otaId,
    otaType,
    inIuList,
  }));
}

export const deviceSettingPaths: Handlers = {
  'PUT /api/appdevice/homes/:homeId/equips/:tiroCode/ius/:iuId': (
    request: CloudRequest<{ iuName: string; updateTime: number }>,
  ) => {
    const { params, body } = request;
    const gateway = homeOf(request).deviceList?.find(({ tiroCode }) => tiroCode === params.tiroCode);
    const unit = gateway?.iuList?.find(({ iuId }) => sameCode(iuId, params.iuId));
    if (!unit) throw noSuchDevice('202');
    // The caller must send the `updateTime` it last saw. The answer returns the new one, which the
    // next renaming has to send.
    if (String(unit.updateTime) !== String(body.updateTime))
      throw new Refusal('211', '设备信息已被修改，请刷新后重试', 'The device was changed meanwhile');
    checkName(body.iuName);
    unit.iuName = body.iuName;
    unit.updateTime = laterThan(unit.updateTime ?? 0);
    return ok({ updateTime: unit.updateTime }, '修改成功', 'Saved');
  },

  'PUT /api/appdevice/homes/:homeId/smartbedroom/:mac/name': (
    request: CloudRequest<{ deviceName: string }>,
  ) => {
    const pillow = homeOf(request).sbrList?.find(({ deviceMac }) => sameCode(deviceMac, request.params.mac));
    if (!pillow) throw noSuchDevice('202');
    checkName(request.body.deviceName);
    pillow.deviceName = request.body.deviceName;
    pillow.updateTime = laterThan(pillow.updateTime ?? 0);
    return ok(null, '修改成功', 'Saved');
  },

  /** "1" takes the offer, "0" leaves it for another time. */
  'POST /api/appdevice/homes/:homeId/otaCtrl': (
    request: CloudRequest<{ ctrlFlg: string; deviceList: OtaStrategy[] }>,
  ) => {
    const { state, body } = request;
    const gateways = homeOf(request).deviceList ?? [];
    if (body.ctrlFlg !== '1') return ok(null, '已暂缓升级', 'Not upgraded');
    // Goes through the gateways of the home, so codes in the request that belong elsewhere start
    // nothing.
    for (const gateway of gateways) {
      if (body.deviceList.some(({ deviceCode }) => deviceCode === gateway.tiroCode))
        startUpgrade(state, gateway);
    }
    return ok(null, '设备开始升级', 'Upgrade started');
  },

  'POST /api/appstatus/otaProgress': ({
    state,
    account,
    body,
  }: CloudRequest<{ deviceList: { tiroCode: string }[] }>) => {
    // A finished upgrade is missing from the answer, since its offer has been removed.
    const deviceList = gatewaysOf(homesOf(state, account!.user.userId))
      .filter(({ tiroCode }) => body.deviceList.some((asked) => asked.tiroCode === tiroCode))
      .flatMap((gateway) =>
        state.firmware
          .filter(({ deviceCode, otaFlg }) => deviceCode === gateway.tiroCode && otaFlg === '1')
          .flatMap((offer) => progressOf(gateway, offer)),
      );
    return ok({ deviceList, xkqList: [] });
  },
};
