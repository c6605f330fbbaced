/*
 * Renames gateways and takes gateways, monitors and pillows out of a home, for the administrator
 * of that home only. Each handler gets the home through `administeredHome` before it does anything
 * else. The three DELETE paths end in `release`, which edits the stored home in place and refuses
 * when none of its lists held the device.
 */
import type { HomeDetail } from '../../../src/core/records/home.ts';
import { type CloudRequest, type Handlers, Refusal, noSuchDevice, ok } from '../../routing.ts';
import { laterThan } from '../../state.ts';
import { gatewayIn } from './errands.ts';
import { administeredHome } from '../homes.ts';

type Entry = { tiroCode?: string; boxCode?: string; deviceMac?: string };
type Holder = Partial<Record<'deviceList' | 'iuList' | 'plcList' | 'boxList' | 'sbrList', Entry[]>>;

const LISTS = ['deviceList', 'iuList', 'plcList', 'boxList', 'sbrList'] as const;

/** Takes a device out of its home, its room and its scenes. */
function release(home: HomeDetail, field: keyof Entry, code: string) {
  const scenes = home.smartList ?? [];
  const holders = [
    home,
    ...(home.groupList ?? []),
    ...scenes,
    ...scenes.flatMap(({ curveList }) => curveList ?? []),
  ];
  let wasThere = false;
  for (const holder of holders as Holder[]) {
    // Only lists that hold the code are replaced, so a holder without a certain list does not gain
    // an empty one.
    for (const list of LISTS.filter((list) => holder[list]?.some((entry) => entry[field] === code))) {
      holder[list] = holder[list]!.filter((entry) => entry[field] !== code);
      wasThere = true;
    }
  }
  // Reached without a match, this leaves every list as it was.
  if (!wasThere) throw noSuchDevice('201');
  return ok(null, '解绑成功', 'Released');
}

export const releasePaths: Handlers = {
  'PUT /api/appdevice/homes/:homeId/equips/:tiroCode/tiroName': (
    request: CloudRequest<{ tiroName: string }>,
  ) => {
    const gateway = gatewayIn(administeredHome(request, '203'), request.params.tiroCode);
    if (!request.body.tiroName) throw new Refusal('400', '机组名称不能为空', 'The unit needs a name');
    gateway.tiroName = request.body.tiroName;
    gateway.updateTime = laterThan(gateway.updateTime ?? 0);
    return ok(null, '修改成功', 'Saved');
  },

  'DELETE /api/appdevice/homes/:homeId/equips/:tiroCode': (request) =>
    release(administeredHome(request, '203'), 'tiroCode', request.params.tiroCode),

  /** The scenes that a monitor starts go with it. */
  'DELETE /api/appdevice/homes/:homeId/box/:boxCode': (request) => {
    const home = administeredHome(request, '203');
    const { boxCode } = request.params;
    // Scenes with another `boxCode`, or none, stay.
    home.smartList = home.smartList?.filter((scene) => scene.boxCode !== boxCode);
    return release(home, 'boxCode', boxCode);
  },

  'DELETE /api/appdevice/homes/:homeId/smartbedroom/:mac/:updateTime': (request) => {
    const home = administeredHome(request, '203');
    const { mac, updateTime } = request.params;
    const pillow = home.sbrList?.find(({ deviceMac }) => deviceMac === mac);
    // The path carries the `updateTime` that the caller last saw, as text. An unknown pillow
    // passes this check and is refused by `release` instead.
    if (pillow && String(pillow.updateTime) !== updateTime)
      throw new Refusal('204', '设备信息已被修改，请刷新后重试', 'The device was changed meanwhile');
    return release(home, 'deviceMac', mac);
  },
};
