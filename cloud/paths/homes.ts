import type { HomeDetail } from '../../src/core/records/home.ts';
import type { HomeListItem } from '../../src/core/records/session.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import type { CloudState } from '../state.ts';

/** The home that the path names, if it is one of the user's. */
export function homeOf({ state, account, params }: CloudRequest): HomeDetail {
  const home = homesOf(state, account!.user.userId).find(({ homeId }) => String(homeId) === params['homeId']);
  if (!home) throw new Refusal('201', '家庭不存在', 'Home does not exist');
  return home;
}

export function homesOf(state: CloudState, userId: number): HomeDetail[] {
  return state.homes.filter(({ userList }) => userList?.some((member) => member.userId === userId));
}

export function homeListOf(state: CloudState, userId: number): HomeListItem[] {
  return homesOf(state, userId).map(asListItem);
}

export function asListItem(home: HomeDetail): HomeListItem {
  const gateways = home.deviceList ?? [];
  return {
    homeId: home.homeId,
    homeName: home.homeName,
    tiroCode: gateways[0]?.tiroCode,
    leaveMode: String(home.leaveMode ?? 0),
    positionLng: home.positionLng,
    positionLat: home.positionLat,
    position1: home.position1,
    position2: home.position2,
    updateTime: home.updateTime,
    iuCount: gateways.flatMap(({ iuList }) => iuList ?? []).length,
    syncedPlcCount: gateways.flatMap(({ plcList }) => plcList ?? []).filter(({ syncFlg }) => syncFlg === '1')
      .length,
    sbrCount: home.sbrList?.length ?? 0,
    boxCount: home.boxList?.length ?? 0,
  };
}

const detail = (request: CloudRequest) => ok({ homeDetail: { ...homeOf(request), sysTime: Date.now() } });

export const homePaths: Handlers = {
  'GET /api/apphome/users/:userId/homes': ({ state, account }) =>
    ok({ homeList: homeListOf(state, account!.user.userId) }),

  'GET /api/apphome/homes/homeList/deviceList': ({ state, account }) =>
    ok({
      allHomeDeviceList: homesOf(state, account!.user.userId).map(({ homeId, homeName, deviceList }) => ({
        homeId,
        homeName,
        deviceList,
      })),
    }),

  'GET /api/apphome/homes/:homeId': detail,
  'GET /api/apphome/homes/:homeId/homeInfo': detail,

  'GET /api/appweather/weather/:regionCode': ({ state, params }) =>
    ok(state.weather[params.regionCode] ?? state.weather['']),
};
