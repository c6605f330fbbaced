/*
 * Runs PillowPresence on fake time against the phone of a SessionFixture, whose pillows and
 * Bluetooth the tests switch. They read the status signal, the toasts and the operations that the
 * phone has recorded, in their order.
 */
import { TestBed } from '@angular/core/testing';
import { SessionFixture } from '../../testing/session-fixture';
import { PillowPresence } from './pillow-presence';

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const operations = () => world.phone.calls.map(({ operation }) => operation);
let world: SessionFixture;
let presence: PillowPresence;

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [PillowPresence] });
  world = new SessionFixture();
  presence = TestBed.inject(PillowPresence);
});
afterEach(() => vi.useRealTimers());

it('a pillow is offline after 20 s, online when it is found later, and let go at the end', async () => {
  world.phone.pillows[0].isInReach = false;
  await presence.open('C464E3100101');
  await pass(19_999);
  expect(presence.deviceStatus()).toBe('连接中...');
  await pass(1);
  expect(presence.deviceStatus()).toBe('离线');
  // The limit changes only the status and leaves the scan running, so a pillow that comes into
  // reach now is still reported.
  world.phone.pillows[0].isInReach = true;
  await pass(5000);
  expect(presence.deviceStatus()).toBe('在线');
  // This destroys the service: it stops the scan, as nobody has called stopScan, and disconnects
  // because the status is online.
  TestBed.resetTestingModule();
  expect(operations().slice(-2)).toEqual(['stopBluetoothScan', 'disconnectBluetoothDevice']);
});

it('without Bluetooth the user is asked to switch it on, and nothing is looked for', async () => {
  world.phone.bluetooth = false;
  await presence.open('C464E3100101');
  expect([presence.deviceStatus(), world.toasts, operations()]).toEqual(['离线', ['请先开启蓝牙'], []]);
});

it('no scan begins for a page that was left before Bluetooth had answered', async () => {
  void presence.open('C464E3100101');
  // Bluetooth has not answered yet, so open finds the page already left when it resumes.
  presence.stopScan();
  await pass(100);
  expect(operations()).not.toContain('getBluetoothDeviceList');
});
