import { Directive, inject } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import type { ResponseEnvelope } from '../../../core/records/session';
import { Logger } from '../../../platform/logger';
import { CommonService } from '../../../services/common.service';
import { HttpService } from '../../../services/requests/http.service';
import { SureWrites } from '../../../services/requests/sure-writes';
import { UrlService } from '../../../services/requests/url.service';
import { RegistrationId } from '../../../services/session/registration-id';
import { SessionSetup, type SignInRoad } from '../../../services/session/session-setup';
import { SignInRequests } from '../../../services/session/sign-in-requests';
import { StorageService } from '../../../services/storage.service';

interface Registration {
  password: string;
  phoneNo: string;
  verifyCode: string;
}

/** What the pages have in common that open an account with a password and sign its new user in. */
@Directive()
export abstract class RegisteringPage extends BaseComponent {
  protected readonly storageService = inject(StorageService);
  protected readonly httpService = inject(HttpService);
  protected readonly urlService = inject(UrlService);
  protected readonly commonService = inject(CommonService);
  protected readonly registrationId = inject(RegistrationId);
  private readonly signInRequests = inject(SignInRequests);
  private readonly sessionSetup = inject(SessionSetup);
  private readonly logger = inject(Logger);
  /** By number and password: with another of either, another account is asked for. */
  private readonly accounts = new Map<string, SureWrites<ResponseEnvelope>>();

  /** Whether there is an account now and its user still here. What the service says of it is shown. */
  protected async register(registration: Registration): Promise<boolean> {
    const request = this.writesOf(registration).write({
      send: () => this.httpService.httpPost(this.urlService.getUrl('REGISTER'), registration),
      isDone: ({ code }) => code === '200',
    });
    const { isDone, reply } = (await this.whileLoading(request)) ?? {};
    // "Is registered already" says nothing to the user who has just done so.
    if (!isDone || reply?.code === '200') this.commonService.showToast(reply?.message);
    return !!isDone && this.isOnTop;
  }

  /** Whether the new user is signed in. A failure leads to the sign-in page: the account is there. */
  protected async signIn(road: SignInRoad, { phoneNo, password }: Registration): Promise<boolean> {
    if (!(await this.registrationId.readyAfterRegistration())) return false;
    const form = { mobileNum: phoneNo, pwd: password };
    const request = this.signInRequests.byPassword(form, { asker: this.destroyRef });
    const reply = await this.whileLoading(request.catch(() => null));
    // The user has left, or has taken another way in.
    if (reply === undefined) return false;
    if (reply?.code === '200') {
      this.sessionSetup.run(road, reply.data, form);
      return true;
    }
    this.commonService.showToast(reply?.message);
    if (reply) this.logger.info(`The sign-in after a registration was answered with ${reply.code}.`);
    if (this.isOnTop) void this.pages.popToRoot();
    return false;
  }

  /** Where no answer says whether the account is there, its password does. */
  private writesOf({ phoneNo: mobileNum, password: pwd }: Registration): SureWrites<ResponseEnvelope> {
    const account = `${mobileNum} ${pwd}`;
    const writes =
      this.accounts.get(account) ??
      new SureWrites<ResponseEnvelope>({
        // To the service this is a sign-in, which may end that of a user who has found another way in.
        read: async () => (this.isOnTop ? this.signInRequests.lookUp({ mobileNum, pwd }) : undefined),
      });
    this.accounts.set(account, writes);
    return writes;
  }
}
