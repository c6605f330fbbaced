import { Injectable, inject } from '@angular/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { Splash } from '../../platform/screen/splash';
import { CommonService } from '../common.service';
import { StorageService } from '../storage.service';
import { IdentityRoad } from './identity-road';
import { SessionSetup } from './session-setup';
import { SignInOffers } from './sign-in-offers';
import { SignInRequests } from './sign-in-requests';
import { StoredLogins } from './stored-logins';

const TIMEOUT = 5000;

/** Signs the last user in again, by the same road, unless that user logged out. */
@Injectable({ providedIn: 'root' })
export class AutoSignIn {
  private readonly storage = inject(StorageService);
  private readonly storedLogins = inject(StoredLogins);
  private readonly requests = inject(SignInRequests);
  private readonly identityRoad = inject(IdentityRoad);
  private readonly setup = inject(SessionSetup);
  private readonly offers = inject(SignInOffers);
  private readonly commonService = inject(CommonService);
  private readonly dialogs = inject(Dialogs);
  private readonly splash = inject(Splash);

  /** Call when the cloud service has answered for the first time. */
  async start(): Promise<void> {
    const form = this.storedLogins.read();
    // Whoever has begun to sign in by hand is not overtaken.
    if (!form?.autoLogin || this.requests.hasBegun) return;
    const loginType = this.storage.get('loginType');
    if (loginType === 0 && form.isReme) await this.login(form.mobileNum);
    if (loginType === 1) await this.identityRoad.useWeChat('start');
    if (loginType === 2) await this.identityRoad.useApple('start');
  }

  private async login(mobileNum: string): Promise<void> {
    const pwd = await this.storedLogins.password();
    // A phone set up from a backup knows the user but not the password.
    if (!pwd) return this.splash.hide();
    if (this.requests.hasBegun) return;
    const version = String(this.storage.get('lastLoginNum'));
    const request = this.requests.byPassword({ mobileNum, pwd }, { version, timeout: TIMEOUT });
    const reply = await request.catch(() => void this.splash.hide());
    if (!reply) return;

    if (reply.code === '200') {
      this.setup.run('passwordAtStart', reply.data);
      await this.offers.present('start', reply.data);
    } else if (reply.code === '203') {
      await this.dialogs.alert(reply.message);
    } else {
      this.commonService.showToast(reply.message);
    }
  }
}
