import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/ids';
import { Navigation } from '../../core/navigation/navigation';
import { type DialogAnswer, Dialogs } from '../../core/overlays/dialogs';
import type { LoginResult, ResponseEnvelope, UserInfo } from '../../core/records/session';
import { SessionLife } from '../../core/session-life';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { AFTER_SALES } from '../family/after-sales';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';
import { Session } from './session';
import { Shell } from './shell';

/** By password, by WeChat or Apple, or by itself at start. */
export type OfferingRoad = 'password' | 'identity' | 'start';

const POLICY_TITLE: Record<OfferingRoad, string> = {
  password: '软件使用条款',
  identity: '软件使用条款',
  start: '隐私政策',
};

/**
 * What the service asks of the user at a sign-in: to stay, when the account is about to be deleted; to accept new
 * terms; to let the after-sales service call. The shell opens once the first two are settled.
 */
@Injectable({ providedIn: 'root' })
export class SignInOffers {
  private readonly dialogs = inject(Dialogs);
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);
  private readonly storage = inject(StorageService);
  private readonly session = inject(Session);
  private readonly sessionLife = inject(SessionLife);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly navigation = inject(Navigation);
  private readonly shell = inject(Shell);

  /**
   * Resolves when the first question, or the shell, shows. `setUp` is the session set-up of a road on which it waits
   * for the answers.
   */
  async present(road: OfferingRoad, result: LoginResult, setUp = () => {}): Promise<void> {
    const isRenewed = sameId(result.policyFlg, 1);
    if (sameId(result.user.delFlg, 1)) {
      void this.offerToStay(result, () =>
        isRenewed ? this.offerPolicy(road, result, setUp) : this.enter(setUp),
      );
      return;
    }
    if (isRenewed) await this.offerPolicy(road, result, setUp);
    else await this.enter(setUp);
    if (road !== 'start' && sameId(result.activeServiceTip, 1)) void this.offerService(road);
  }

  private async enter(setUp: () => void): Promise<void> {
    setUp();
    await this.shell.enterShell();
  }

  private async offerToStay({ user }: LoginResult, goOn: () => Promise<void>): Promise<void> {
    const answer = await this.dialogs.ask({
      mark: 'warning',
      message: '是否取消注销申请？',
      left: this.translate.instant('COMMON.CANCEL'),
      right: this.translate.instant('COMMON.OK'),
    });
    if (answer?.button === 'cross') {
      this.storage.remove('token');
      this.sessionLife.end();
    }
    if (answer?.button !== 'right') return;
    if (await this.isDone(user, this.http.httpPost(this.urls.getUrl('STOP_CANCEL_ACCOUNT')))) await goOn();
  }

  /** Resolves when the terms show, so that what is asked next lies over them. */
  private async offerPolicy(road: OfferingRoad, result: LoginResult, setUp: () => void): Promise<void> {
    const dialog = await this.dialogs.show({
      title: POLICY_TITLE[road],
      content: result.policy?.content,
      left: this.translate.instant('COMMON.CANCEL'),
      right: this.translate.instant('COMMON.OK'),
    });
    void dialog.answer.then((answer) => this.settlePolicy(answer, result, setUp));
  }

  private async settlePolicy(
    answer: DialogAnswer | undefined,
    { user, policy }: LoginResult,
    setUp: () => void,
  ): Promise<void> {
    if (!answer) return;
    if (answer.button !== 'right') return this.navigation.root.push('LoginPage');
    const accepted = { policyVersion: policy?.version };
    if (!(await this.isDone(user, this.http.httpPut(this.urls.getUrl('AMEND_USER', user), accepted)))) return;
    this.storage.set('userPolicy', policy);
    if (user.realName) return this.enter(setUp);
    setUp();
    await this.navigation.root.push('PerfectInformationPage');
  }

  private async offerService(road: OfferingRoad): Promise<void> {
    const answer = await this.dialogs.ask(AFTER_SALES);
    if (!answer) return;
    const accepts = answer.button === 'right';
    const request = this.http.httpPut(this.urls.getUrl('ACTIVE_SERVICE'), {
      activeServiceSet: accepts ? '2' : '1',
    });
    const reply = await request.catch(() => undefined);
    // By password the user hears that it worked, on the other roads that it did not.
    const isWorthTelling = (reply?.code === '200') === (road === 'password');
    if (accepts && isWorthTelling) this.commonService.showToast(reply?.message);
  }

  /**
   * A refusal leaves the user where the question was; `HttpService` has told about a failure. The page can be used
   * meanwhile, so the reply may belong to a sign-in that another one has replaced.
   */
  private async isDone({ token }: UserInfo, request: Promise<ResponseEnvelope>): Promise<boolean> {
    const reply = await request.catch(() => undefined);
    if (reply && reply.code !== '200') this.logger.info(`The offer was refused: ${reply.code}`);
    return reply?.code === '200' && this.session.is(token);
  }
}
