/*
 * Finds the homes of a user and shapes them into the list, detail and equipment records that the
 * home paths return. `homesOf` decides by membership which homes a user has; `homeOf` and
 * `administeredHome` narrow that down to one or refuse. A member's own name for a home is kept
 * apart in `state.ownHomeNames` and laid over `homeName` in the answers, so the stored home keeps
 * its common name.
 */
import type { HomeDevicesRecord } from '../../src/core/records/equipment.ts';
import type { HomeDetail } from '../../src/core/records/home.ts';
import type { HomeListItem } from '../../src/core/records/session.ts';
import { clockAt, DAY, startOf, startsFrom } from '../china-time.ts';
import { currentTime } from '../clock.ts';
import { accessoriesBehind, unitsBehind } from '../devices-of.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';
import { DAYS_OF_USE, socketsOf, sumOf, useInDay } from '../socket-use.ts';
import type { CloudState } from '../state.ts';

/** The home that the path names, if it is one of the user's. */
export function homeOf({ state, account, params }: CloudRequest): HomeDetail {
  const home = homesOf(state, account!.user.userId).find(({ homeId }) => String(homeId) === params['homeId']);
  // A home that exists but does not have this user as a member is refused just like one that does
  // not exist.
  if (!home) throw new Refusal('201', '家庭不存在', 'Home does not exist');
  return home;
}

/** Like `homeOf`, for what only the administrator may do. Each request has its own code for refusing the others. */
export function administeredHome(request: CloudRequest, refusal: string): HomeDetail {
  const home = homeOf(request);
  // Membership has been checked by now: an outsider gets '201' from `homeOf`, an ordinary member
  // gets `refusal`.
  if (home.adminId !== request.account!.user.userId)
    throw new Refusal(refusal, '操作人非家庭管理员', 'Only the administrator of the home can do this');
  return home;
}

export const memberOf = ({ userList }: HomeDetail, userId: number) =>
  userList?.find((member) => member.userId === userId);

/**
 * The space keeps the ids apart: home 1 with user 23 gives `1 23`, home 12 with user 3 gives `12
 * 3`.
 */
export const nameKey = ({ homeId }: HomeDetail, userId: number) => `${homeId} ${userId}`;

/** What this member calls the home. */
export function nameFor(state: CloudState, home: HomeDetail, userId: number): string {
  return state.ownHomeNames[nameKey(home, userId)] ?? home.homeName;
}

export function homesOf(state: CloudState, userId: number): HomeDetail[] {
  // These are the stored objects, not copies. What a caller assigns to them changes the state.
  return state.homes.filter(({ userList }) => userList?.some((member) => member.userId === userId));
}

export function homeListOf(state: CloudState, userId: number): HomeListItem[] {
  // The later fields replace those from `asListItem` with the member's own. `memberOf` finds
  // somebody each time, because `homesOf` returns only homes with this member.
  return homesOf(state, userId).map((home) => ({
    ...asListItem(home),
    homeName: nameFor(state, home, userId),
    updateTime: memberOf(home, userId)!.updateTime,
  }));
}

/**
 * Counts what the home holds, with 0 for a missing list. Accessories count only when `syncFlg` is
 * '1', and `tiroCode` is that of the first gateway, or undefined without one.
 */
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
    iuCount: unitsBehind(gateways).length,
    syncedPlcCount: accessoriesBehind(gateways).filter(({ syncFlg }) => syncFlg === '1').length,
    sbrCount: home.sbrList?.length ?? 0,
    boxCount: home.boxList?.length ?? 0,
    groupCount: home.groupList?.length ?? 0,
    userCount: home.userList?.length ?? 0,
  };
}

function detailOf(request: CloudRequest): HomeDetail {
  const { state, account } = request;
  const home = homeOf(request);
  // Names come from the accounts, so a changed user name shows at once. The name stored with the
  // member is used if the account has none or is gone.
  const userList = home.userList!.map((member) => {
    const user = state.accounts.find(({ user }) => user.userId === member.userId)?.user;
    return { ...member, userName: user?.userName ?? member.userName };
  });
  return { ...home, homeName: nameFor(state, home, account!.user.userId), userList, sysTime: currentTime() };
}

function plugFiguresOf(home: HomeDetail) {
  const { energyLimitPlug = 0, energyLimitPlugFlg = '0' } = home;
  // Starts `DAYS_OF_USE` days before today; the one added to the count takes in today as well.
  const days = startsFrom(startOfToday() - DAYS_OF_USE * DAY, DAYS_OF_USE + 1, DAY);
  const uses = socketsOf(home).flatMap(({ plcCode }) => days.map((day) => useInDay(plcCode, day)));
  // Rounded once, after adding. Three uses of 0.4 make 1.2 and give 1, where rounding each would
  // give 0.
  const plugTotalPower = Math.round(sumOf(uses));
  return { plugTotalPower, energyLimitPlug, energyLimitPlugFlg };
}

/**
 * The first ten characters of the ISO text are the date, which drops the time of day before
 * `startOf` is asked.
 */
const startOfToday = () => startOf(clockAt(currentTime()).toISOString().slice(0, 10));

function equipmentOf({ homeId, homeName, deviceList, sbrList, boxList }: HomeDetail): HomeDevicesRecord {
  const counted = deviceList?.map((gateway) => ({
    ...gateway,
    iuCount: gateway.iuList?.length ?? 0,
    plcCount: gateway.plcList?.filter(({ syncFlg }) => syncFlg === '1').length ?? 0,
  }));
  return { homeId, homeName, deviceList: counted, sbrList, boxList };
}

/**
 * In the list of homes the account decides whose homes are given, not the `:userId` in the path.
 */
export const homePaths: Handlers = {
  'GET /api/apphome/users/:userId/homes': ({ state, account }) =>
    ok({ homeList: homeListOf(state, account!.user.userId) }),

  'GET /api/apphome/homes/homeList/deviceList': ({ state, account }) =>
    ok({
      allHomeDeviceList: homesOf(state, account!.user.userId).map((home) => ({
        ...equipmentOf(home),
        homeName: nameFor(state, home, account!.user.userId),
      })),
    }),

  'GET /api/apphome/homes/:homeId': (request) => ok({ homeDetail: detailOf(request) }),
  'GET /api/apphome/homes/:homeId/homeInfo': (request) =>
    ok({ homeDetail: { ...detailOf(request), ...plugFiguresOf(homeOf(request)) } }),

  'GET /api/appweather/weather/:regionCode': ({ state, params }) =>
    ok(state.weather[params.regionCode] ?? state.weather['']),
};
