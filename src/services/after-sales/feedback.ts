import { Injectable, inject } from '@angular/core';
import type { UserFeedback } from '../../core/records/service-information';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';
import { BRAND_ID, ServiceOrderClient, needsNoWord, outcomeOf } from './service-order-client';

const SHORTEST = 10;
const LONGEST = 200;
const FAILED = '意见反馈失败';

/** As much of a text as may be sent, without half an emoji at its end. */
export function withinLimit(text: string): string {
  return text.length > LONGEST ? text.slice(0, LONGEST).replace(/[\uD800-\uDBFF]$/, '') : text;
}

/** The first thing that is missing, in words that are the same in both languages. A grade of 0 is none. */
export function feedbackFault({
  appFeedback,
  ktFeedback,
  appGrade,
  ktGrade,
}: UserFeedback): string | undefined {
  if (!appFeedback) return 'APP反馈意见内容不能为空';
  if (!ktFeedback) return '空调反馈意见内容不能为空';
  if (Math.min(appFeedback.length, ktFeedback.length) < SHORTEST) return '请填写十个字以上的反馈意见';
  if (!appGrade) return '请给App打分';
  return ktGrade ? undefined : '请给空调打分';
}

/** Sends feedback to the cloud service and, once that has taken it, to the service-order server. */
@Injectable({ providedIn: 'root' })
export class Feedback {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly client = inject(ServiceOrderClient);
  private readonly session = inject(Session);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);

  /** Whether both have taken it. Either way the user has been told. */
  async send(feedback: UserFeedback): Promise<boolean> {
    const fault = feedbackFault(feedback);
    if (fault) return this.fail(fault);
    const { user } = this.session;
    const params = {
      app_feedback: feedback.appFeedback,
      kt_feedback: feedback.ktFeedback,
      app_grade: feedback.appGrade,
      kt_grade: feedback.ktGrade,
      brand_code: BRAND_ID,
      user_phone: user?.phoneNo ?? '',
      user_name: user?.realName ?? '',
    };

    const address = this.urlService.getUrl('WEB_USER_FEEDBACK', { userId: user?.userId });
    try {
      const stored = await this.httpService.httpPost(address, feedback);
      this.logger.info(`Feedback to ${address}: ${stored.code}`);
      if (String(stored.code) !== '200') return this.fail(stored.message || FAILED);
      const reply = await this.client.sendServiceRequest('USER_FEEDBACK', params, 'none');
      this.logger.info(`Feedback to the service-order server: flag ${reply.flag}`);
      if (outcomeOf(reply) !== 'done') return this.fail(FAILED);
    } catch (error) {
      this.logger.info(`Feedback: ${error}`);
      return this.fail(needsNoWord(error) ? undefined : FAILED);
    }
    this.commonService.showToast('意见反馈成功');
    return true;
  }

  private fail(words: string | undefined): false {
    this.commonService.showToast(words);
    return false;
  }
}
