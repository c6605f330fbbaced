/*
 * Creates homes, changes their settings and moves people in and out. The handlers check a request
 * and throw their refusals before they write, so a refused request leaves the home as it was.
 * Creating and joining both end in admit; removing a member and leaving both go through dismiss,
 * which keeps the member list and the personal home names in step. An invitation travels from the
 * QR code path to the joining path through state.invitations. Renaming and relocating a home also
 * demand the member's current stamp.
 */
import { randomBytes } from 'node:crypto';
import type { HomeDetail } from '../../src/core/records/home.ts';
import { currentTime } from '../clock.ts';
import { invitationText, pictureOf } from '../invitation.ts';
import { type CloudRequest, type Handlers, Refusal, ok, wrongParameter } from '../routing.ts';
import { laterThan, type CloudState } from '../state.ts';
import { administeredHome, homeListOf, homeOf, memberOf, nameFor, nameKey } from './homes.ts';

const MOST_HOMES = 8;
const MOST_MEMBERS = 16;
/**
 * In milliseconds: 20 × 60,000 = 1,200,000. Joining refuses a greater age, so an invitation
 * exactly twenty minutes old still works.
 */
const INVITATION_LIFE = 20 * 60_000;

const noSuchMember = () => new Refusal('201', '该用户不是家庭成员', 'This user is not a member of the home');
const tooManyHomes = (code: string) =>
  new Refusal(code, '您的家庭数量已达上限', 'You have as many homes as allowed');
const nameTaken = (code: string) => new Refusal(code, '家庭名称重复', 'You have a home of this name');
const homesOfUser = ({ state, account }: CloudRequest) => homeListOf(state, account!.user.userId);
/**
 * Renaming passes the home itself as `but`, so that keeping its present name is no clash; creating
 * and joining compare with all the user's homes.
 */
const hasName = (request: CloudRequest, name: string, but?: HomeDetail) =>
  homesOfUser(request).some(({ homeId, homeName }) => homeName === name && homeId !== but?.homeId);

function admit({ state, account }: CloudRequest, home: HomeDetail, homeName: string): void {
  const { userId, userName = '' } = account!.user;
  (home.userList ??= []).push({
    userId,
    userName,
    avatar: '',
    createTime: currentTime(),
    updateTime: currentTime(),
  });
  // A personal name is stored where it differs from the home's own. The founder passes the home's
  // name and gets no entry; someone joining under another name does.
  if (homeName !== home.homeName) state.ownHomeNames[nameKey(home, userId)] = homeName;
}

/**
 * Callers check beforehand who may go and what happens to an emptied home. The personal name is
 * deleted too, so that it does not outlive the membership.
 */
function dismiss(state: CloudState, home: HomeDetail, userId: number): void {
  home.userList = home.userList!.filter((member) => member.userId !== userId);
  delete state.ownHomeNames[nameKey(home, userId)];
}

/** Takes the stamp that the user has read and gives them a new one. */
function renewStamp(
  { account, body }: CloudRequest<{ updateTime?: number }>,
  home: HomeDetail,
  refusal: string,
) {
  // The stamp belongs to the member, not to the home, so one member's change does not outdate what
  // another has read. It is compared as text: 1700 and '1700' agree.
  const member = memberOf(home, account!.user.userId)!;
  if (String(member.updateTime) !== String(body.updateTime))
    throw new Refusal(refusal, '家庭信息已被修改，请刷新后重试', 'The home was changed meanwhile');
  // This already writes, so callers make their other checks first; a refusal after it would leave
  // the user holding an outdated stamp.
  member.updateTime = laterThan(member.updateTime ?? 0);
  return { updateTime: member.updateTime };
}

/**
 * Number.isFinite converts nothing: 0 passes, which a truthiness test would refuse, while '31.2',
 * null and NaN fail.
 */
const isPosition = (...degrees: unknown[]) => degrees.every((degree) => Number.isFinite(degree));

type Region = Required<Pick<HomeDetail, 'position1' | 'position2' | 'regionCode'>>;

export const memberPaths: Handlers = {
  'POST /api/apphome/homes': (
    request: CloudRequest<Region & { homeName: string; positionLng: number; positionLat: number }>,
  ) => {
    const { state, account, body } = request;
    const { homeName, position1, position2, regionCode, positionLng, positionLat } = body;
    if (!homeName || !position1 || !isPosition(positionLng, positionLat)) throw wrongParameter();
    if (homesOfUser(request).length >= MOST_HOMES) throw tooManyHomes('202');
    if (hasName(request, homeName)) throw nameTaken('203');
    // The counter rises before it is read: with lastHomeId at 41 the home becomes 42. Deleting a
    // home does not lower it, so its id is not given out again.
    const home: HomeDetail = {
      ...{ homeId: ++state.lastHomeId, homeName, adminId: account!.user.userId, updateTime: currentTime() },
      ...{ position1, position2, regionCode, positionLng, positionLat },
      ...{ leaveMode: '0', commonSmartFlg: '1', plcSmartFlg: '0', activeServiceFlg: '1' },
      ...{ deviceList: [], groupList: [], smartList: [], boxList: [], sbrList: [] },
    };
    state.homes.push(home);
    admit(request, home, homeName);
    return ok({ homeId: home.homeId, updateTime: home.updateTime }, '家庭创建成功', 'Home created');
  },

  /** Every member names the home for themselves. */
  'PUT /api/apphome/homes/:homeId': (request: CloudRequest<{ homeName: string; updateTime: number }>) => {
    const { state, account, body } = request;
    const home = homeOf(request);
    if (!body.homeName) throw wrongParameter();
    if (hasName(request, body.homeName, home)) throw nameTaken('203');
    const stamp = renewStamp(request, home, '211');
    // This changes one user's entry and leaves home.homeName alone, so the other members are not
    // renamed with it.
    state.ownHomeNames[nameKey(home, account!.user.userId)] = body.homeName;
    return ok(stamp, '修改成功', 'Saved');
  },

  'PUT /api/apphome/homes/:homeId/loc': (
    request: CloudRequest<Region & { latitude: number; longitude: number; updateTime: number }>,
  ) => {
    const home = administeredHome(request, '203');
    const { position1, position2, regionCode, latitude, longitude } = request.body;
    if (!position1 || !regionCode || !isPosition(latitude, longitude)) throw wrongParameter();
    const stamp = renewStamp(request, home, '204');
    Object.assign(home, { position1, position2, regionCode, positionLat: latitude, positionLng: longitude });
    return ok(stamp, '修改成功', 'Saved');
  },

  'PUT /api/apphome/homes/:homeId/activeServiceFlg': (
    request: CloudRequest<{ activeServiceFlg: string }>,
  ) => {
    const home = administeredHome(request, '202');
    const { activeServiceFlg } = request.body;
    if (!['1', '2'].includes(activeServiceFlg)) throw wrongParameter();
    home.activeServiceFlg = activeServiceFlg;
    return activeServiceFlg === '2' ? ok(null, '已开通主动售后服务', 'The service is switched on') : ok();
  },

  'PUT /api/apphome/homes/:homeId/adminId': (request: CloudRequest<{ adminId: number }>) => {
    const home = administeredHome(request, '202');
    if (!memberOf(home, request.body.adminId)) throw noSuchMember();
    home.adminId = request.body.adminId;
    return ok(null, '处理成功', 'Done');
  },

  'DELETE /api/apphome/homes/:homeId/deleteusers/:deleteUserId': (request) => {
    const home = administeredHome(request, '203');
    const userId = Number(request.params.deleteUserId);
    if (!memberOf(home, userId)) throw noSuchMember();
    // Removing the administrator would leave adminId pointing at nobody in the list. They leave by
    // the path below, which asks for a successor.
    if (userId === home.adminId) throw wrongParameter();
    dismiss(request.state, home, userId);
    return ok(null, '删除成功', 'Removed');
  },

  'DELETE /api/apphome/homes/:homeId/users/:deleteUserId': (request) => {
    const { state, account, params } = request;
    const { userId } = account!.user;
    const home = homeOf(request);
    if (params.deleteUserId !== String(userId)) throw wrongParameter();
    // An administrator with others in the home must hand over first. With one member left the test
    // fails, dismiss empties the list, and the home itself is removed.
    if (home.adminId === userId && home.userList!.length > 1)
      throw new Refusal('204', '请先移交管理员，再退出家庭', 'Make another member the administrator first');
    dismiss(state, home, userId);
    if (home.userList!.length) return ok(null, '退出成功', 'Left');
    state.homes = state.homes.filter((other) => other !== home);
    return { ...ok(null, '家庭成员已空，家庭删除', 'The home was empty and is deleted'), code: '230' };
  },

  'GET /api/apphome/homes/:homeId/qrcode': async (request) => {
    const { state, account, log } = request;
    const home = administeredHome(request, '203');
    // Eight random bytes give 16 hexadecimal digits. Joining looks up the home and the time of
    // making under this token; a new code leaves earlier ones valid for their own twenty minutes.
    const token = randomBytes(8).toString('hex');
    state.invitations[token] = { homeId: home.homeId, madeAt: currentTime() };
    const text = invitationText(home, nameFor(state, home, account!.user.userId), token);
    // A simulated camera is shown texts, not pictures.
    log(`Invitation to ${home.homeName}: ${text}`);
    return ok({ QRCode: await pictureOf(text) });
  },

  'GET /api/apphome/homes/join/:homeId': (request) => {
    const { state, account, params, query } = request;
    if (query.brand !== '1' || !query.homeName) throw wrongParameter();
    const home = state.homes.find(({ homeId }) => String(homeId) === params.homeId);
    if (!home) throw new Refusal('202', '家庭不存在', 'Home does not exist');
    const invitation = state.invitations[query.token];
    // For an unknown token invitation is undefined, so the ids differ and the refusal comes before
    // madeAt is read. A token made for another home is refused in the same way.
    if (invitation?.homeId !== home.homeId || currentTime() - invitation.madeAt > INVITATION_LIFE)
      throw new Refusal('205', '二维码已过期，请重新扫码', 'The code has expired');
    if (memberOf(home, account!.user.userId))
      throw new Refusal('207', '您已是该家庭的成员', 'You are a member already');
    if (home.userList!.length >= MOST_MEMBERS)
      throw new Refusal('203', '家庭成员已达到16人', 'The home has 16 members');
    if (homesOfUser(request).length >= MOST_HOMES) throw tooManyHomes('204');
    if (hasName(request, query.homeName)) throw nameTaken('230');
    admit(request, home, query.homeName);
    return ok(null, '加入成功', 'Joined');
  },

  /** Somebody who is about to join sees the administrator's picture before sharing a home with them. */
  'GET /api/appuser/users/:userId/avatar': ({ state, params }) => {
    const userId = Number(params.userId);
    const members = state.homes.flatMap(({ userList }) => userList ?? []);
    // Accounts stand before members, so a user with an account is found there first and not
    // through the entry that admit writes with an empty picture.
    const person = [...state.accounts.map(({ user }) => user), ...members].find(
      (one) => one.userId === userId,
    );
    if (!person) throw new Refusal('201', '用户不存在', 'User does not exist');
    return ok({ avatar: person.avatar });
  },
};
