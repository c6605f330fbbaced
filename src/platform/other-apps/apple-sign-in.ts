import { Injectable, inject } from '@angular/core';
import { Bridge } from '../bridge';

export interface AppleIdentity {
  /** Apple's name for the user. */
  user: string;
  identityToken: string;
  authorizationCode: string;
}

const FULL_NAME = 0;
const EMAIL = 1;
const FAILURES = ['1000', '1001', '1002', '1003'];

@Injectable({ providedIn: 'root' })
export class AppleSignIn {
  private readonly bridge = inject(Bridge);

  /** Fails when the user refuses, and where there is no such sign-in. */
  async signIn(): Promise<AppleIdentity> {
    const scopes = [FULL_NAME, EMAIL];
    const answer = await this.bridge.ask<AppleIdentity & { code?: string }>('AppleSignIn', 'signIn', scopes);
    if (FAILURES.includes(String(answer.code))) throw new Error(`Apple's answer: ${answer.code}`);
    return answer;
  }
}
