import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import type { ServiceOrder } from '../../core/records/service-order';
import { BRAND_ID, ServiceOrderClient, outcomeOf } from '../after-sales/service-order-client';
import { CommonService } from '../common.service';
import { LogOut } from '../session/log-out';
import { Session } from '../session/session';
import { AccountRequests } from './account-requests';
import { UserRecord } from './user-record';

/** The requests on the way to a cancelled account. */
@Injectable({ providedIn: 'root' })
export class Cancellation {
  private readonly requests = inject(AccountRequests);
  private readonly userRecord = inject(UserRecord);
  private readonly serviceOrders = inject(ServiceOrderClient);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);
  private readonly logOut = inject(LogOut);

  /** Whether the account is safe and has no service order, not even a closed one. Nothing without both answers. */
  async isPossible(): Promise<boolean | undefined> {
    const safety = await this.requests.get('CHECK_SAFE_STATUS');
    if (safety?.code !== '200') return safety && false;
    const orders = await this.getMyRepairData();
    return orders && !(outcomeOf(orders) === 'done' && orders.data?.length);
  }

  /** Tells the outcome, and returns whether the service has answered at all. */
  async askForCode(phoneNo: string): Promise<boolean> {
    const reply = await this.requests.post('GET_VERIFY_CODE', { phoneNo });
    if (reply)
      this.commonService.showToast(reply.code === '200' ? '获取成功' : `获取失败，${reply.message ?? ''}`);
    return !!reply;
  }

  /** An accepted request ends the session, wherever the user is by then. */
  async apply(phoneNo: string, verifyCode: string): Promise<void> {
    const reply = await this.userRecord.write({
      send: () => this.requests.post('CANCEL_ACCOUNT', { phoneNo, verifyCode }),
      isDone: ({ userInfo }) => sameId(userInfo.delFlg, 1),
    });
    if (!reply) return;
    if (reply.code !== '200') return this.commonService.showToast(`申请注销失败，${reply.message ?? ''}`);
    this.commonService.showToast('申请注销成功');
    await this.logOut.exit('accountCancellation');
  }

  private getMyRepairData() {
    const params = { phoneNumber: this.session.user?.phoneNo ?? '', brand_id: BRAND_ID };
    return this.serviceOrders
      .sendServiceRequest<{ data?: ServiceOrder[] | null }>('WB_SERVICE_LIST', params)
      .catch(() => undefined);
  }
}
