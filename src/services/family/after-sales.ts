import type { DialogOptions } from '../../core/overlays/dialogs';

/** Offers that the after-sales service calls by itself when a unit fails. */
export const AFTER_SALES: DialogOptions = {
  title: '主动售后',
  message:
    '为了给您提供更加贴心的服务，空调出现异常后，工作人员将主动与您取得联系，尽快帮您将空调恢复正常运行。',
  left: '不用了',
  right: '好的',
  cross: false,
};

/** The values of a home's `activeServiceFlg`. */
export const SERVICE_ON = '2';
export const SERVICE_OFF = '1';
