/*
 * Drives AdjustPage through its rendered switch, figure and knob, against a simulated phone that
 * logs the plugin operations it is asked for. Time is fake, so the tests step to the millisecond
 * before a timer fires and then over it. Each test opens the page, lets the first reads pass, and
 * compares what is shown with the operations, the toasts and the pillow's own record.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../../core/event-bus';
import { Loader } from '../../../../core/overlays/loader';
import type { PluginOperation } from '../../../../platform/net-udp-plugin';
import { SessionFixture } from '../../../../testing/session-fixture';
import { AdjustPage } from './adjust.page';

let world: SessionFixture;
/**
 * Empties the log as it reads it, so each call gives what was asked since the last one.
 */
const operations = () => world.phone.calls.splice(0).map(({ operation }) => operation);
const fail = (operation: PluginOperation) =>
  Object.assign(world.phone.answers, {
    // The third argument of a plugin call is its error callback; it is called at once.
    [operation]: (_: unknown, __: unknown, error: () => void) => error(),
  });

function open() {
  const fixture = TestBed.createComponent(AdjustPage);
  fixture.componentRef.setInput('mac', 'C464E3100101');
  fixture.detectChanges();
  const find = <T extends HTMLElement>(selector: string): T => fixture.nativeElement.querySelector(selector);
  // Sliding is ignored unless the knob holds the pointer, so the capture is claimed here without a
  // pointerdown.
  const knob = Object.assign(find('[role=slider]'), { hasPointerCapture: () => true });
  return {
    /** Lets time pass; then the switch, the number and the knob's place. */
    async after(ms: number) {
      // The async variant also lets promises settle between timers, so even after(0) carries a
      // finished read or write to the screen.
      await vi.advanceTimersByTimeAsync(ms);
      fixture.detectChanges();
      return [find<HTMLInputElement>('input').checked, find('.figure').textContent, knob.style.top];
    },
    drag: (clientY: number) => knob.dispatchEvent(new MouseEvent('pointermove', { clientY })),
    toggle: () => find('input').click(),
  };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Loader.prototype, 'show').mockReturnValue(() => undefined);
  world = new SessionFixture();
  world.phone.pillows[0].isConnected = true;
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('reads the switch, and half a second later the strength', async () => {
  Object.assign(world.phone.pillows[0], { shake_s: '1', shake_v: '1' });
  const page = open();
  expect([await page.after(499), operations()]).toEqual([[true, '--', '300px'], ['findBluetoothShakesS']]);
  // Strength 1 lies at (100 - 1) * 300 / 100 = 297 pixels; without a value the knob rests at 300.
  expect([await page.after(1), operations()]).toEqual([[true, '1', '297px'], ['findBluetoothShakesV']]);
});

// A switch that cannot be read is asked for again after the strength, hence three reads, and only
// the second failure is told. A strength that cannot be read ends the sequence after two.
it.each([
  ['findBluetoothShakesS', 3, '获取干预开关失败', '50'],
  ['findBluetoothShakesV', 2, '获取干预强度失败', '--'],
] as const)('says so once when %s fails', async (operation, reads, toast, strength) => {
  fail(operation);
  const [isOn, shown] = await open().after(5000);
  expect([isOn, shown, operations().length, world.toasts]).toEqual([false, strength, reads, [toast]]);
});

it('writes once, 300 ms after the last move, and never less than 1', async () => {
  const page = open();
  await page.after(500);
  operations();
  page.drag(200);
  expect(await page.after(299)).toEqual([false, '33', '200px']);
  page.drag(-50);
  // 50 pixels above the track moves the knob up by 50 from where it was: 200 - 50 = 150, strength
  // 50.
  expect(await page.after(299)).toEqual([false, '50', '150px']);
  page.drag(400);
  // 400 is held to the track's end at 300, where the strength would be 0 and becomes 1. The knob
  // stays at 300 instead of jumping to 297, and no operation has run because each move restarted
  // the pause.
  expect([await page.after(299), operations()]).toEqual([[false, '1', '300px'], []]);
  await page.after(1);
  expect(operations()).toEqual(['deviceStateIsDisconnected', 'settingBluetoothShakesV']);
  expect([world.phone.pillows[0].shake_v, world.toasts]).toEqual(['1', ['设置成功']]);
});

it.each([
  [undefined, true, '设置成功'],
  ['deviceStateIsDisconnected', false, '设置失败'],
  ['settingBluetoothShakesS', false, '设置失败'],
] as const)(
  'moves the switch only with the pillow, when what fails is %s',
  async (operation, isOn, toast) => {
    const page = open();
    await page.after(500);
    if (operation) fail(operation);
    page.toggle();
    const [shown] = await page.after(0);
    expect([shown, world.phone.pillows[0].shake_s, world.toasts]).toEqual([isOn, isOn ? '1' : '0', [toast]]);
  },
);

it('takes one turn of the switch at a time', async () => {
  const page = open();
  await page.after(500);
  operations();
  page.toggle();
  page.toggle();
  await page.after(0);
  expect(operations()).toEqual(['deviceStateIsDisconnected', 'settingBluetoothShakesS']);
});

it('reads both again at once on its topic, while no strength is known', async () => {
  fail('findBluetoothShakesV');
  const page = open();
  await page.after(500);
  // The phone answers again from here on, so the page's second attempt can succeed.
  delete world.phone.answers.findBluetoothShakesV;
  TestBed.inject(EventBus).publish('BlueAdjustPageEventBack');
  expect(await page.after(0)).toEqual([false, '50', '150px']);
});
