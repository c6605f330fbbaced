import { TestBed } from '@angular/core/testing';
import { Overlay, Overlays } from '../../core/overlays/overlays';
import { SessionFixture } from '../../testing/session-fixture';
import { CommandDialogs } from './command-dialogs';

it('lets the back key take its dialog away, but no second command run beside the first', async () => {
  new SessionFixture();
  const open: Overlay[] = [];
  const show = () => {
    const overlay = new Overlay('dialog');
    open.push(overlay);
    void overlay.answer.then(() => open.splice(open.indexOf(overlay), 1));
    return overlay;
  };
  Object.assign(TestBed.inject(Overlays), { show });
  const dialogs = TestBed.runInInjectionContext(() => new CommandDialogs());

  expect(dialogs.runModal()).toBe(true);
  await vi.waitUntil(() => open.length === 1);
  await open[0].close();
  expect(dialogs.runModal()).toBe(false);
  await vi.waitUntil(() => open.length === 1);
  dialogs.runModalClose();
  await vi.waitUntil(() => !open.length);
  expect(dialogs.runModal()).toBe(true);
});
