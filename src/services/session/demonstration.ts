/*
 * Starts a trial session by sending the ordinary login request while the demonstration flag is on,
 * then sets the session up from the reply and opens the shell. It shares the attempt counter of
 * the real sign-ins, so whichever began last wins.
 */
import { Injectable, inject } from '@angular/core';
import type { HomeListItem, LoginResult, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { SessionSetup } from './session-setup';
import { Shell } from './shell';
import { SignInRequests } from './sign-in-requests';

/** The demonstration's sign-in reply has its homes beside the other data. */
type Reply = ResponseEnvelope<LoginResult> & { homeList: HomeListItem[] };

/** A look around without an account: local files answer every request. */
@Injectable({ providedIn: 'root' })
export class Demonstration {
  private readonly http = inject(HttpService);
  private readonly urls = inject(UrlService);
  private readonly requests = inject(SignInRequests);
  private readonly setup = inject(SessionSetup);
  private readonly shell = inject(Shell);

  async start(): Promise<void> {
    const isNewest = this.requests.begin();
    // Must be set before the address is looked up, since the flag decides that the local file is
    // asked.
    StaticVariable.isShowModel = true;
    const reply = (await this.http.httpGet(this.urls.getUrl('LOGIN')).catch(() => undefined)) as
      Reply | undefined;
    if (!isNewest()) return;
    // A failed request arrives here as undefined and is treated like any code but 200: the flag is
    // taken back and no page opens.
    if (reply?.code !== '200') {
      StaticVariable.isShowModel = false;
      return;
    }
    this.setup.runDemonstration(reply.data, reply.homeList);
    await this.shell.enterShell();
  }
}
