/*
 * Serves what users do with their own account: read and edit the record, unlink other sign-ins,
 * change password or number, ask for deletion, and look for a newer release. Handlers change the
 * account that comes with the request, so a change shows in the next answer. Checks throw a
 * `Refusal` before anything is written, which leaves a refused request without effect. A change of
 * password or number sets a flag that later holds up the deletion of the account.
 */
import type { UserInfo } from '../../src/core/records/session.ts';
import { type CloudRequest, type Handlers, Refusal, ok, wrongParameter } from '../routing.ts';
import { checkCode, sendCode } from './sign-in.ts';

/** What a user can change of the own record; everything else in the body is ignored. */
const editable = [
  'realName',
  'userName',
  'sex',
  'birthday',
  'avatar',
  'language',
  'leaveMode',
  'remindFlg',
  'defaultHomeId',
] as const;

/**
 * Path parameters are text and the id is a number, hence the conversion: 12 matches "12". It
 * returns the account itself and not a copy, because callers write to it. The request must belong
 * to somebody who is signed in.
 */
export function ownAccount({ account, params }: CloudRequest) {
  if (String(account!.user.userId) !== params['userId'])
    throw new Refusal('201', '用户不存在', 'User does not exist');
  return account!;
}

type WithCode = { phoneNo: string; verifyCode: string };

function unlink(request: CloudRequest, link: 'openId' | 'appleId') {
  const { user } = ownAccount(request);
  // An empty string counts as no link, so unlinking twice gives 202 the second time.
  if (!user[link]) throw new Refusal('202', '该账户尚未绑定', 'This account has no such link');
  user[link] = '';
  return ok(null, '解绑成功', 'Unlinked');
}

/** The account whose credentials are about to change, once the password has proved whose it is. */
function provedAccount(request: CloudRequest<{ userId?: number }>, password: string) {
  const account = request.account!;
  // The comparison is strict: an id sent as the text "12" does not match the number 12. It comes
  // before the password, so a wrong id is answered as a wrong parameter whatever the password is.
  if (request.body.userId !== account.user.userId) throw wrongParameter();
  if (account.password !== password) throw new Refusal('202', '密码错误', 'Wrong password');
  return account;
}

function checkOwnNumber({ account, body }: CloudRequest<{ phoneNo: string }>): void {
  if (body.phoneNo !== account!.user.phoneNo)
    throw new Refusal('202', '手机号与当前账号不符', 'This is not the number of this account');
}

/** Versions are numbers with dots between them; what follows the last one does not count. */
const isOlder = (version: string, than: string) => version.localeCompare(than, 'en', { numeric: true }) < 0;

export const accountPaths: Handlers = {
  'GET /api/appuser/users/:userId': (request) => {
    const { user } = ownAccount(request);
    // The token is blanked in a copy; the stored user keeps it.
    return ok({ userInfo: { ...user, token: undefined }, avatar: user.avatar });
  },

  'PUT /api/appuser/users/:userId': (
    request: CloudRequest<Partial<UserInfo> & { policyVersion?: number }>,
  ) => {
    const account = ownAccount(request);
    // From { userName, phoneNo } only `userName` is left. A new number has to go through
    // `updateTel`, which asks for the password and a code.
    const changes = Object.entries(request.body).filter(([field]) =>
      (editable as readonly string[]).includes(field),
    );
    Object.assign(account.user, Object.fromEntries(changes));
    // The agreed version belongs to the account and not to its user record, so the list of
    // editable fields cannot cover it. Comparing with undefined lets a 0 through as well.
    if (request.body.policyVersion !== undefined) account.policyVersion = Number(request.body.policyVersion);
    return ok(null, '修改成功', 'Saved');
  },

  'PUT /api/appuser/users/:userId/jgRegId': (request) => {
    ownAccount(request);
    return ok();
  },

  'PUT /api/appuser/users/:userId/unbind': (request) => unlink(request, 'openId'),
  'PUT /api/appuser/users/:userId/unbindApple': (request) => unlink(request, 'appleId'),

  'POST /api/appuser/updatePwd': (
    request: CloudRequest<{ userId: number; oldPwd: string; newPwd: string }>,
  ) => {
    const account = provedAccount(request, request.body.oldPwd);
    account.password = request.body.newPwd;
    // From now on `checkSafeStatus` answers 201 for this account.
    account.hasNewCredentials = true;
    return ok(null, '密码修改成功', 'Password changed');
  },

  'POST /api/appuser/updateTel': (request: CloudRequest<WithCode & { userId: number; password: string }>) => {
    const { state, body } = request;
    const account = provedAccount(request, body.password);
    // All accounts are searched, the own one included, so changing to the number one already has
    // is refused too. This precedes the check of the code.
    if (state.accounts.some(({ user }) => user.phoneNo === body.phoneNo))
      throw new Refusal('201', '手机号已注册', 'This number is registered');
    checkCode(state, body, '203');
    // The code is removed once it has served, so the same one cannot change a number twice.
    delete state.smsCodes[body.phoneNo];
    account.user.phoneNo = body.phoneNo;
    account.hasNewCredentials = true;
    return ok(null, '手机号修改成功', 'Number changed');
  },

  'GET /api/appuser/cancelAccount/checkSafeStatus': ({ account }) => {
    if (account!.hasNewCredentials)
      throw new Refusal('201', '账号近期修改过密码或手机号', 'The password or the number was changed lately');
    return ok();
  },

  'POST /api/appuser/cancelAccount/getVerifyCode': (request: CloudRequest<{ phoneNo: string }>) => {
    checkOwnNumber(request);
    return sendCode(request, request.body.phoneNo);
  },

  'POST /api/appuser/cancelAccount': (request: CloudRequest<WithCode>) => {
    checkOwnNumber(request);
    checkCode(request.state, request.body);
    delete request.state.smsCodes[request.body.phoneNo];
    // Deletion is only requested: the account and its homes stay in the state, and
    // `cancelAccount/stop` sets the flag back to "0".
    request.account!.user.delFlg = '1';
    return ok(null, '已申请注销', 'Cancellation requested');
  },

  'POST /api/appuser/cancelAccount/stop': ({ account }) => {
    account!.user.delFlg = '0';
    return ok(null, '已取消注销申请', 'Your account stays');
  },

  'PUT /api/apphome/activeServiceSet': ({ account, body }) => {
    // Whatever the answer, the offer is not made again; "2" merely changes the message.
    account!.offerService = false;
    return ok(null, body.activeServiceSet === '2' ? '已开通主动售后服务' : '操作成功', 'Done');
  },

  'POST /checkVersion': ({ state: { release }, headers }) =>
    isOlder(String(headers['x-crv-version']), release.version)
      ? { ...ok(release, '有新版本', 'New version available'), code: '302' }
      : ok(null, '已是最新版本', 'Up to date'),
};
