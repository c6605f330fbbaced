/*
 * Drives NewVersionAlert with a fake Dialogs that hands out real overlays. The map holds the open
 * ones with the first line of their message, and an overlay leaves it once its answer arrives, so
 * the map's values tell which versions show.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { type DialogOptions, Dialogs } from '../core/overlays/dialogs';
import { Overlay } from '../core/overlays/overlays';
import { simulate } from '../platform/simulated/simulate';
import { SimulatedPhone } from '../platform/simulated/simulated-phone';
import { NewVersionAlert } from './new-version-alert';

it('shows one alert at a time, that of the newest reply, and again after it was closed', async () => {
  const open = new Map<Overlay, string>();
  const show = async ({ message }: DialogOptions) => {
    const alert = new Overlay('dialog');
    open.set(alert, message!.split('\n')[0]);
    void alert.answer.then(() => open.delete(alert));
    return alert;
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      simulate(new SimulatedPhone('android')),
      { provide: Dialogs, useValue: { show } },
    ],
  });
  const service = TestBed.inject(NewVersionAlert);
  const reply = async (version: string) => {
    void service.show({ version });
    // The promise of show lasts until its alert is answered, so the test waits for one timer turn
    // instead.
    await new Promise((resolve) => setTimeout(resolve));
    // The message sets a full-width colon between label and version, so the split needs the same
    // one.
    return [...open.values()].map((line) => line.split('：')[1]);
  };
  expect([await reply('3.0'), await reply('3.0'), await reply('3.1')]).toEqual([['3.0'], ['3.0'], ['3.1']]);
  await [...open.keys()][0].close();
  expect(await reply('3.1')).toEqual(['3.1']);
});
