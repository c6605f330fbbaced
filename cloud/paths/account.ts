import type { UserInfo } from '../../src/core/records/session.ts';
import { ok, Refusal, type CloudRequest, type Handlers } from '../routing.ts';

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

function ownAccount({ account, params }: CloudRequest) {
  if (String(account!.user.userId) !== params['userId'])
    throw new Refusal('201', '用户不存在', 'User does not exist');
  return account!;
}

export const accountPaths: Handlers = {
  'GET /api/appuser/users/:userId': (request) => {
    const { user } = ownAccount(request);
    return ok({ userInfo: { ...user, token: undefined }, avatar: user.avatar });
  },

  'PUT /api/appuser/users/:userId': (
    request: CloudRequest<Partial<UserInfo> & { policyVersion?: number }>,
  ) => {
    const account = ownAccount(request);
    const changes = Object.entries(request.body).filter(([field]) =>
      (editable as readonly string[]).includes(field),
    );
    Object.assign(account.user, Object.fromEntries(changes));
    if (request.body.policyVersion !== undefined) account.policyVersion = Number(request.body.policyVersion);
    return ok(null, '修改成功', 'Saved');
  },

  'GET /api/appuser/users/:userId/avatar': (request) => ok({ avatar: ownAccount(request).user.avatar }),

  'PUT /api/appuser/users/:userId/jgRegId': (request) => {
    ownAccount(request);
    return ok();
  },

  'POST /api/appuser/cancelAccount/stop': ({ account }) => {
    account!.user.delFlg = '0';
    return ok(null, '已取消注销申请', 'Your account stays');
  },

  'PUT /api/apphome/activeServiceSet': ({ account, body }) => {
    account!.offerService = false;
    return ok(null, body.activeServiceSet === '2' ? '已开通主动售后服务' : '操作成功', 'Done');
  },

  'POST /checkVersion': () => ok(null, '已是最新版本', 'Up to date'),
};
