/*
 * Runs both readiness checks against one push client per row, which answers, rejects or is
 * missing, and looks at what gets stored.
 */
import { TestBed } from '@angular/core/testing';
import { PluginMissing } from '../../platform/bridge';
import { PushClient } from '../../platform/push-client';
import { RegistrationId } from './registration-id';

describe('RegistrationId', () => {
  const gives = (id: string) => async () => id;
  const fails = (reason: unknown) => async () => {
    throw reason;
  };

  // An empty answer stops the sign-in but not the step after a registration, which fails on
  // exceptions alone. A rejection with a plain text gives no id, while a real Error gets a made-up
  // one, and that only for the sign-in page.
  it.each([
    // what the push client does, whether a sign-in and a registration go on, what is stored then
    ['an id', gives('R1'), true, /^"R1"$/, true],
    ['no id yet', gives(''), false, /^$/, true],
    ['a failure', fails('no network'), false, /^$/, false],
    ['no client, as in a browser', fails(new PluginMissing('Push')), true, /^"111"$/, true],
    ['a broken client', fails(new TypeError()), true, /^"[0-9a-z]{1,20}"$/, false],
  ])('%s', async (_, registrationId, signsIn, stored, signsInAfterRegistration) => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [{ provide: PushClient, useValue: { registrationId } }] });
    const id = TestBed.inject(RegistrationId);
    expect(await id.readyForSignIn()).toBe(signsIn);
    expect(localStorage.getItem('registrationID') ?? '').toMatch(stored);
    // A stored id would answer the second check without asking the client.
    localStorage.clear();
    expect(await id.readyAfterRegistration()).toBe(signsInAfterRegistration);
  });
});
