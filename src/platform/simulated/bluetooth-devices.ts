/*
 * Plays the pillows and the lite monitor near a simulated phone by answering plugin operations
 * through success and failure callbacks. What is in reach or connected is read from the phone when
 * an operation is called, so a change to its `pillows`, `liteMonitor` or `bluetooth` shows in the
 * next answer. A pillow must be connected before it tells or takes settings. Scans need no
 * connection and go on reporting until they are stopped.
 */
import type { MonitorFound, PluginOperation } from '../net-udp-plugin';
import type { PluginAnswer, SimulatedPhone } from './simulated-phone';

export interface SimulatedPillow {
  mac: string;
  /** What it calls itself once it is connected. */
  name: string;
  version: string;
  /** Its battery, in per cent. */
  power: number;
  /** Its snore intervention: "1" on or "0" off, and its strength up to 100. */
  shake_s: string;
  shake_v: string;
  /**
   * While this is false, scans leave the pillow out and lookups by address miss it, even if
   * `isConnected` is still true.
   */
  isInReach: boolean;
  /** Set it to false to lose the connection. */
  isConnected: boolean;
}

/** The first is the one of the sample home, the second is new. */
export const samplePillows = (): SimulatedPillow[] =>
  ['C4:64:E3:10:01:01', 'AA:BB:CC:DD:EE:FF'].map((mac) => ({
    mac,
    name: `ZUZOV-${mac.replaceAll(':', '').slice(-6)}`,
    version: '1.4.2',
    power: 82,
    shake_s: '0',
    shake_v: '50',
    isInReach: true,
    isConnected: false,
  }));

export const sampleLiteMonitor = (): MonitorFound => ({
  mac: '582D3470A1B2',
  wifimac: '582D3470A1B3',
  humi: 52,
  temp: 24.6,
  pm25: 12,
  pm100: 18,
  co2: 620,
});

/** Milliseconds between two reports of a scan. */
const REPORT_PERIOD = 1000;

/**
 * Makes addresses comparable whatever their colons and case: "c4:64:e3:10:01:01" and
 * "C464E3100101" both give "C464E3100101".
 */
const digitsOf = (mac: unknown) => String(mac).replaceAll(':', '').toUpperCase();

/** How the pillows and the lite monitor around the phone answer the own plugin. */
export function bluetoothAnswers(phone: SimulatedPhone): { [K in PluginOperation]?: PluginAnswer<K> } {
  // The running timer of each kind of scan. Pillows and monitor have separate keys, so stopping
  // one scan leaves the other running.
  const scans: Record<string, ReturnType<typeof setInterval>> = {};
  const stopScan = (kind: string, ok: (answer: undefined) => void) => {
    clearInterval(scans[kind]);
    ok(undefined);
  };
  // Clears the earlier timer first, or a second start would leave one running that nobody can
  // stop. The first report comes at once, the next after a full period.
  const startScan = (kind: string, report: () => void) => {
    clearInterval(scans[kind]);
    scans[kind] = setInterval(report, REPORT_PERIOD);
    report();
  };

  // Empty while Bluetooth is off or its state is null, which makes each lookup below fail as if
  // the pillows were far away.
  const pillowsInReach = () => phone.pillows.filter(({ isInReach }) => phone.bluetooth && isInReach);
  const pillowAt = (mac: unknown) => pillowsInReach().find((one) => digitsOf(one.mac) === digitsOf(mac));
  /** Answers with what a connected pillow says; one that is not connected says nothing. */
  const ask = <T>(
    pillow: SimulatedPillow | undefined,
    [ok, error]: [(answer: T) => void, (error: unknown) => void],
    answer: (pillow: SimulatedPillow) => T,
  ) => (pillow?.isConnected ? ok(answer(pillow)) : error('The pillow is not connected'));
  const monitorInReach = () => (phone.bluetooth ? phone.liteMonitor : null);

  return {
    getBluetoothDeviceList: (_, ok) =>
      startScan('pillows', () => pillowsInReach().forEach(({ mac }) => ok({ mac }))),
    stopBluetoothScan: (_, ok) => stopScan('pillows', ok),
    connectBluetoothDevice: ([mac], ok, error) => {
      const pillow = pillowAt(mac);
      if (!pillow) return error('The pillow is out of reach');
      pillow.isConnected = true;
      ok({ name: pillow.name, mac: pillow.mac });
    },
    disconnectBluetoothDevice: ([mac], ok) => {
      // Searches all pillows, not just those in reach, so that one that has gone out of reach can
      // still be disconnected. An unknown address also counts as success.
      const pillow = phone.pillows.find((one) => digitsOf(one.mac) === digitsOf(mac));
      if (pillow) pillow.isConnected = false;
      ok(undefined);
    },
    // The value is "1" for a pillow that is in reach and connected, otherwise "0".
    deviceStateIsDisconnected: ([mac], ok) => ok({ value: pillowAt(mac)?.isConnected ? '1' : '0' }),
    // The password is checked before the pillow, so a refused one gives the network's error even
    // when no pillow is connected.
    addVBluetoothWifi: ([, password, mac], ok, error) => {
      if (password === phone.refusedWifiPassword) error('The network refused the password');
      else ask(pillowAt(mac), [ok, error], () => undefined);
    },
    findBluetoothVersion: ([mac], ...reply) =>
      ask(pillowAt(mac), reply, ({ version }) => ({ params: { version } })),
    // Gets no address; the first connected pillow in reach answers.
    realBluetoothTimeData: (_, ...reply) => {
      const connected = pillowsInReach().find(({ isConnected }) => isConnected);
      ask(connected, reply, ({ power }) => ({ params: { power } }));
    },
    findBluetoothShakesS: ([mac], ...reply) =>
      ask(pillowAt(mac), reply, ({ shake_s }) => ({ params: { shake_s } })),
    // The assignment is also the answer: a 1 is stored and returned as "1".
    settingBluetoothShakesS: ([mac, onoff], ...reply) =>
      ask(pillowAt(mac), reply, (pillow) => (pillow.shake_s = String(onoff))),
    findBluetoothShakesV: ([mac], ...reply) =>
      ask(pillowAt(mac), reply, ({ shake_v }) => ({ params: { shake_v } })),
    settingBluetoothShakesV: ([mac, value], ...reply) =>
      ask(pillowAt(mac), reply, (pillow) => (pillow.shake_v = String(value))),

    getBluetoothDeviceListQingping: (_, ok) =>
      startScan('monitor', () => {
        // Looked up anew for each report, so a monitor that appears during the scan is found. The
        // receiver gets a copy.
        const monitor = monitorInReach();
        if (monitor) ok({ ...monitor });
      }),
    stopBluetoothScanQingping: (_, ok) => stopScan('monitor', ok),
    // Unlike the pillows' addresses, this one must match exactly, colons and case included.
    connectQingping: ([mac], ok, error) =>
      monitorInReach()?.mac === mac ? ok(undefined) : error('The monitor is out of reach'),
    getWifiList: (_, ok) => ok(phone.networks.map((name) => `"${name}"`).join(',')),
    // A refusal arrives as a successful answer with `status` false, not through the failure
    // callback.
    addVBluetoothWifiQingping: ([, password], ok) =>
      ok({ status: !!monitorInReach() && password !== phone.refusedWifiPassword }),
  };
}
