import { TestBed } from '@angular/core/testing';
import { Overlay, Overlays } from '../../core/overlays/overlays';
import type { SmartScene } from '../../core/records/home';
import { SessionFixture } from '../../testing/session-fixture';
import { CommonService } from '../common.service';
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
  const showToast = vi.spyOn(TestBed.inject(CommonService), 'showToast').mockReturnValue();
  const dialogs = TestBed.runInInjectionContext(() => new CommandDialogs());
  const scene = { smartName: '回家即享' } as SmartScene;

  expect(dialogs.runModal(scene)).toBe(true);
  await vi.waitUntil(() => open.length === 1);
  await open[0].close();
  expect([dialogs.running(), showToast.mock.calls]).toEqual([scene, []]);
  expect(dialogs.runModal()).toBe(false);
  expect(showToast).toHaveBeenCalledOnce();
  await vi.waitUntil(() => open.length === 1);
  dialogs.runModalClose();
  await vi.waitUntil(() => !open.length);
  expect(dialogs.running()).toBeUndefined();
  expect(dialogs.runModal()).toBe(true);
});
