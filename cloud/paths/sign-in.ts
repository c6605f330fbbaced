/*
 * Signs users in by password, WeChat or Apple, registers them, links identities, resets passwords
 * and hands out policies. Each successful sign-in ends in `signIn`, which records a token in
 * `state.sessions`. Registering, linking and resetting need a code that an earlier request stored
 * through `sendCode` and that `checkCode` compares. Handlers that take a phone number call
 * `refuseOnPurpose` before their own checks, so the demonstration numbers are refused whatever
 * else was sent.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { LoginResult } from '../../src/core/records/session.ts';
import { currentTime } from '../clock.ts';
import { type CloudRequest, type Handlers, Refusal, ok, wrongParameter } from '../routing.ts';
import type { Account, CloudState } from '../state.ts';
import { homeListOf } from './homes.ts';

interface Registration {
  phoneNo: string;
  password: string;
  verifyCode: string;
  policyVersion?: number;
  openId?: string;
  appleId?: string;
}

/**
 * Every request about a phone number such as 13800000203 is refused with the code in its last three digits,
 * so that each refusal can be seen in the app without a test.
 */
function refuseOnPurpose(phoneNo: string | undefined): void {
  // 13800000203 gives the code 203. The lookahead lets 13800000200 pass, as 200 is no refusal, and
  // 13800138000 does not match because its eight leading digits differ.
  const code = /^13800000(?!200)(\d{3})$/.exec(phoneNo ?? '')?.[1];
  if (code) throw new Refusal(code, `此号码总是返回 ${code}`, `This number is always answered with ${code}`);
}

const find = (state: CloudState, phoneNo: string) =>
  state.accounts.find(({ user }) => user.phoneNo === phoneNo);

const noSuchUser = (code: string) => new Refusal(code, '用户不存在！', 'User does not exist');

function signIn({ state }: CloudRequest, account: Account) {
  const token = randomUUID();
  const { user } = account;
  // Each sign-in adds a token and leaves earlier ones in place, so an account can have several
  // sessions at once. The token goes into a copy of the user in the reply, not into the stored
  // account.
  state.sessions[token] = user.userId;
  // An account that accepted version 2 gets the flag '1' and the text once version 3 is out.
  // Signing in does not raise the accepted version, so this repeats at the next sign-in while the
  // account's version stays lower.
  const policyIsNew = account.policyVersion < Number(state.policies[1].version);
  const result: LoginResult = {
    user: { ...user, token },
    homeList: homeListOf(state, user.userId),
    serviceTel: '400-000-0000',
    policyFlg: policyIsNew ? '1' : '0',
    policy: policyIsNew ? state.policies[1] : undefined,
    activeServiceTip: account.offerService ? '1' : '0',
    deviceDiscoverLoadingTime: '3',
    statRefTime: '2',
    ctrlRefTime: '2',
    ctrlTimeOut: '20',
    onlineRefTimeNB: '900',
    leaveModeRefTime: String(state.leaveHomePeriod),
    weatherRefTime: '3600',
  };
  return ok(result, '登录成功', 'Signed in');
}

export function sendCode({ state, log }: CloudRequest, phoneNo: string) {
  // The upper bound is excluded, so six digits are enough; the padding turns 42 into "000042".
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  // A number has one code at a time, and a newer one replaces it.
  state.smsCodes[phoneNo] = code;
  log(`SMS to ${phoneNo}: ${code}`);
  return ok(null, '验证码已发送', 'Verification code sent');
}

export function checkCode(
  state: CloudState,
  { phoneNo, verifyCode }: { phoneNo: string; verifyCode: string },
  refusal = '201',
): void {
  // The test for an empty code matters: for a number without a stored code, a missing `verifyCode`
  // would otherwise equal the missing entry. The code is not used up here.
  if (!verifyCode || state.smsCodes[phoneNo] !== verifyCode) {
    throw new Refusal(refusal, '验证码错误！', 'Wrong verification code');
  }
}

/** Ties a WeChat or Apple identity to the account of a phone number. */
function bind({ state, body }: CloudRequest<Registration>, link: 'openId' | 'appleId') {
  refuseOnPurpose(body.phoneNo);
  const identity = body[link];
  if (!identity) throw wrongParameter();
  checkCode(state, body);
  const account = find(state, body.phoneNo);
  if (!account) throw noSuchUser('202');
  // An account takes one identity of each kind and an identity belongs to one account, hence the
  // two tests. The empty text that registration stores for a missing identity counts as not
  // linked.
  if (account.user[link])
    throw new Refusal('203', '该账户已与其他账号绑定！', 'This account has another link');
  if (state.accounts.some(({ user }) => user[link] === identity))
    throw new Refusal('204', '该账号已与其他账户绑定！', 'Linked to another account');
  account.user[link] = identity;
  return ok(null, '绑定成功', 'Linked');
}

const codeForExisting = (request: CloudRequest<{ phoneNo: string }>) => {
  refuseOnPurpose(request.body.phoneNo);
  // An unknown number is refused before a code is created for it.
  if (!find(request.state, request.body.phoneNo)) throw noSuchUser('201');
  return sendCode(request, request.body.phoneNo);
};

export const signInPaths: Handlers = {
  'GET /api/v': () => ok(),

  'GET /login': (request) => {
    const { phoneNo, password } = request.query;
    refuseOnPurpose(phoneNo);
    const account = find(request.state, phoneNo);
    if (!account) throw noSuchUser('201');
    if (account.password !== password)
      throw new Refusal('202', '用户名或密码输入有误', 'Wrong username or password');
    return signIn(request, account);
  },

  /** A WeChat code stands for the identity "wechat-" + code; the first sample account has the code 13800138000. */
  'GET /weixinLogin': (request) => {
    const { code, openId } = request.query;
    if (!code) throw wrongParameter();
    // An `openId` in the request takes precedence over the identity made from the code. If it is
    // unknown, the refusal returns it, and `/weixinBind` and `/register` accept it as `openId`.
    const openid = openId ?? `wechat-${code}`;
    const account = request.state.accounts.find(({ user }) => user.openId === openid);
    if (!account)
      throw new Refusal('220', '此微信未注册过', 'Not registered', { openid, unionid: `union-${openid}` });
    return signIn(request, account);
  },

  'GET /appleLogin': (request) => {
    const { appleId, identityToken } = request.query;
    if (!appleId || !identityToken) throw wrongParameter();
    const account = request.state.accounts.find(({ user }) => user.appleId === appleId);
    if (!account) throw new Refusal('220', '此Apple ID未注册过', 'Not registered');
    return signIn(request, account);
  },

  'POST /logout': ({ state, token }) => {
    // Deleting a token that is not there does nothing, so signing out twice is answered in the
    // same way.
    delete state.sessions[token];
    return ok();
  },

  'POST /register/getRegCode': (request) => {
    // The page for a change of number names the new one `userId`.
    const phoneNo = request.body.phoneNo ?? request.body.userId;
    refuseOnPurpose(phoneNo);
    // The reverse of `codeForExisting`: here the number must still be free.
    if (find(request.state, phoneNo)) throw new Refusal('201', '手机号已注册', 'This number is registered');
    return sendCode(request, phoneNo);
  },

  'POST /register': ({ state, body }: CloudRequest<Registration>) => {
    refuseOnPurpose(body.phoneNo);
    // Tested again although the code request did so, since the number may have been registered in
    // between.
    if (find(state, body.phoneNo)) throw new Refusal('202', '手机号已注册', 'This number is registered');
    checkCode(state, body);
    // One above the highest id. This relies on there being at least one account, because
    // `Math.max` of nothing is -Infinity.
    const userId = Math.max(...state.accounts.map(({ user }) => user.userId)) + 1;
    state.accounts.push({
      password: body.password,
      policyVersion: Number(body.policyVersion ?? state.policies[1].version),
      user: {
        userId,
        phoneNo: body.phoneNo,
        token: '',
        realName: '',
        userName: '',
        language: 'zh_CN',
        leaveMode: '0',
        remindFlg: '1',
        defaultHomeId: '',
        delFlg: '0',
        version: 1,
        createTime: currentTime(),
        openId: body.openId ?? '',
        appleId: body.appleId ?? '',
      },
    });
    return ok(null, '注册成功', 'Registered');
  },

  'POST /weixin/getBindCode': codeForExisting,
  'POST /apple/getBindCode': codeForExisting,
  'POST /weixinBind': (request) => bind(request, 'openId'),
  'POST /appleBind': (request) => bind(request, 'appleId'),

  'POST /resetPwd/getVerifyCode': codeForExisting,

  'POST /resetPwd/checkCode': ({ state, body }) => {
    refuseOnPurpose(body.phoneNo);
    // The code stays valid after this check, because `/resetPwd` compares the same one again.
    checkCode(state, body);
    return ok();
  },

  'POST /resetPwd': ({ state, body }: CloudRequest<Registration>) => {
    refuseOnPurpose(body.phoneNo);
    checkCode(state, body);
    const account = find(state, body.phoneNo);
    if (!account) throw noSuchUser('202');
    account.password = body.password;
    account.hasNewCredentials = true;
    // A code serves for one reset. It is removed only after the password is stored, so a refusal
    // above leaves it usable.
    delete state.smsCodes[body.phoneNo];
    return ok(null, '密码修改成功', 'Password changed');
  },

  'GET /policies/:type/:updateTime': ({ state, params }) => {
    const policy = state.policies[params.type];
    if (!policy) throw new Refusal('202', '条款不存在', 'No such policy');
    // A policy is sent only if it is newer than the client's copy; an equal stamp is refused as up
    // to date. A policy without a stamp counts as 0.
    if (Number(params.updateTime) >= (policy.updateTime ?? 0))
      throw new Refusal('201', '条款已是最新', 'Up to date');
    return ok(policy);
  },
};
