import { TestBed } from '@angular/core/testing';
import { SessionFixture, loginResult } from '../../testing/session-fixture';
import { LinkProbe } from '../start-up/link-probe';
import { PushRegistration } from './push-registration';

afterEach(() => void vi.useRealTimers());

it.each([
  ['tells the service a new id once it has come', ['', 'R2', 'R3'], 'R2', [{ oldId: 'R1', newId: 'R2' }]],
  ['says nothing of the id it had', ['R1', 'R3'], 'R1', []],
])('the phone %s', async (_what, ids, kept, bodies) => {
  vi.useFakeTimers();
  const fixture = new SessionFixture();
  fixture.phone.registrationIds = ids;
  localStorage.setItem('logininfo', JSON.stringify(loginResult));
  localStorage.setItem('registrationID', '"R1"');
  TestBed.inject(LinkProbe).ask = async () => true;
  void TestBed.runInInjectionContext(() => new PushRegistration()).initJpush();
  await vi.advanceTimersByTimeAsync(90_000);
  expect(fixture.sent).toEqual(bodies.map((body) => ({ request: 'PUT /api/appuser/users/5/jgRegId', body })));
  expect(fixture.stored('registrationID')).toBe(kept);
});
