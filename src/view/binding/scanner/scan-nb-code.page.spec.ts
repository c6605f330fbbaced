/*
 * Drives the scanning page with a simulated phone, service and clock, and watches the two ways by
 * which a code can leave it: the callback, gathered in `taken`, and the event, gathered in
 * `published`. Each test calls `open` first, since it builds the fixture that `show` uses. Ionic's
 * life cycle is played by dispatching its events on the page's element.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../core/event-bus';
import { bindingFixture, late, ok, pass } from '../../../testing/binding-fixture';
import type { SessionFixture } from '../../../testing/session-fixture';
import { ScanNBCodePage } from './scan-nb-code.page';

/**
 * Holds the last twelve characters of `ACCESSORY`, and the "T" that `open` passes as `tiroCode`.
 */
const CHECK = 'GET /api/appdevice/homes/0/equips/T/plcs/A1B2C3D4E5F6/check';
const ACCESSORY = 'AB0003A1B2C3D4E5F6';

let fixture: SessionFixture;
let taken: unknown[];
let published: string[];

async function open(pageName: string) {
  fixture = bindingFixture();
  // Emptied on each opening, so that no code from an earlier test is counted.
  [taken, published] = [[], []];
  TestBed.inject(EventBus).subscribe('nbCodeGetSuccess', (code) => published.push(code));
  const page = TestBed.createComponent(ScanNBCodePage);
  const inputs = { pageName, tiroCode: 'T', callbackFunction: async (code: unknown) => taken.push(code) };
  for (const [name, value] of Object.entries(inputs)) page.componentRef.setInput(name, value);
  // Returned to the test, so that it can play later life cycle events on the same page.
  const tell = (...lives: string[]) =>
    lives.forEach((life) => page.nativeElement.dispatchEvent(new Event(life)));
  tell('ionViewDidEnter');
  await pass(200);
  return tell;
}

async function show(code: string, thenPass = 0): Promise<void> {
  fixture.phone.showCode(code);
  await pass(thenPass);
}

it.each([
  ['repair', [], ['12345']],
  ['my-product-add', ['12345'], []],
])('hands any text to "%s", once, and does not answer its back key', async (opener, byCallback, byTopic) => {
  await open(opener);
  // Sent before the first code; an answer to it would put an extra entry in one of the lists.
  TestBed.inject(EventBus).publish('backEvent');
  await show('12345');
  await show('67890');
  expect([taken, published]).toEqual([byCallback, byTopic]);
});

it('reads again two and a half seconds after a code that the service refused', async () => {
  await open('BindPlcPage');
  fixture.answers[CHECK] = { code: '203', message: '已被绑定' };
  // The refusal starts the pause, and 2499 ms of it pass here.
  await show(ACCESSORY, 2499);
  fixture.answers[CHECK] = { code: '206', data: { plcName: '灯', plcType: 3, groupName: '书房' } };
  // Shown at 2499 ms, this code still falls into the pause. One more millisecond makes 2500, with
  // nothing taken and still a single toast.
  await show(ACCESSORY, 1);
  expect([taken, fixture.toasts]).toEqual([[], ['已被绑定']]);
  await show(ACCESSORY);
  expect(taken).toMatchObject([{ plcName: '灯', groupName: '书房', plcStatus: 'BIND_NOT_UPLOAD' }]);
});

it.each([
  ['ionViewDidLeave', 0],
  ['ionViewWillEnter', 1],
])(
  'frees the camera when a swipe begins; an answer meanwhile waits for %s and counts %i times',
  async (end, count) => {
    const tell = await open('BindPlcPage');
    // The answer takes 1000 ms, so it arrives within the 2000 ms that pass after the leaving has
    // begun.
    fixture.answers[CHECK] = late(1000, ok());
    await show(ACCESSORY);
    tell('ionViewWillLeave');
    await pass(2000);
    expect([fixture.phone.isCameraOn, taken]).toEqual([false, []]);
    // Leaving for good drops the held answer, while coming back after a broken-off swipe delivers
    // it once.
    tell(end);
    await pass();
    expect(taken).toHaveLength(count);
  },
);
