import { TestBed } from '@angular/core/testing';
import { LinkProbe } from './link-probe';

afterEach(() => vi.unstubAllGlobals());

it('asks past the cache only while another question is under way', async () => {
  const fetch = vi.fn<typeof globalThis.fetch>(async () => new Response('{}'));
  vi.stubGlobal('fetch', fetch);
  const probe = TestBed.inject(LinkProbe);
  expect(await Promise.all([probe.ask(), probe.ask()])).toEqual([true, true]);
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect([await probe.ask(), await probe.ask()]).toEqual([false, true]);
  const caches = fetch.mock.calls.map(([, init]) => init!.cache);
  expect(caches).toEqual(['default', 'no-store', 'default', 'default']);
});
