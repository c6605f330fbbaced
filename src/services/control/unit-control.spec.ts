/*
 * Drives the pages of an indoor unit and a ventilation unit through their buttons and checks what
 * they send and then show. Only HTTP, translation and toasts are replaced, so the real control
 * services run between a button and a command. HTTP splits into two mocks: `ask` answers reads of
 * the status, `command` everything else. A test usually opens a page, stages settings, lets
 * `report` change the unit behind its back, and confirms. All waiting happens on a fake clock, so
 * pauses and later reads come about only when a test advances it.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import texts from '../../assets/i18n/zh_CN.json';
import type { ControlRequest, IuControlJson } from '../../core/records/command';
import type { ControlPageParams, ControlledUnit } from '../../core/records/control-page';
import type { IuFunctionRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { IndoorUnitControl } from './indoor-unit-control';
import { Louvres } from './louvres';
import { defaultIuData, defaultIuFunction } from './sample-unit';
import type { UnitControl } from './unit-control';
import { VentilationControl } from './ventilation-control';

/**
 * Sixteen flags, all off. It fills the registers of the sample unit, and as `afCtrl` it is a
 * command that leaves no extra function on.
 */
const NONE = '0'.repeat(16);
const address = { tiroCode: 'AB', systemNo: '00', iuNo: '00' };
const bedroom = { ...defaultIuFunction, ...address, iuId: 'AB0000', modbus20: NONE, halfSupport: '0' };
/**
 * The id is in lower case here, while the status request expected below has it in upper case: the
 * page converts it before it asks.
 */
const cooling: ControlledUnit = {
  ...defaultIuData,
  ...address,
  ...{ iuId: 'ab0000', iu31Temp: 24, iu36: NONE },
};
/** As commands say it. */
const SLEEP = '0010000000000000';
/** Louvres up and down, left and right, and 3D air supply. */
const LOUVRES = '0101000000000001';
/** Cool, dry, fan, heat and auto, as the mode wheel shows them. */
const ALL_MODES = '11100000';
/** Places on the mode wheel. */
const FAN = 2;
/**
 * A place is not the code of its mode: choosing place 3 sends mode 4, and choosing FAN, place 2,
 * makes the mode 3.
 */
const HEAT = 3;
const AUTO = 4;
/**
 * With these modes and mode 5 reported, the temperature buttons move the humidity instead.
 */
const AUTO_DRY = { modbus22: '10110000' };

/**
 * Looks the function up only when the step runs, among the extras the page has by then. The name
 * must be one of those, since `!` checks nothing at run time.
 */
const toggle = (name: string) => (page: IndoorUnitControl) =>
  page.toggleFunction(page.extrasArray().find(({ additionalName }) => additionalName === name)!);

describe('the page of a unit', () => {
  let control: IndoorUnitControl;
  /** The answer to a command; nothing when it is lost. */
  let reply: object | undefined;
  // Reads `reply` at the moment of each call, so a test can let one command through and have the
  // next refused. A rejection is what the page turns into 'unanswered'.
  const command = vi.fn(async (_request: ControlRequest) => reply ?? Promise.reject(new Error('lost')));
  const ask = vi.fn();
  const showToast = vi.fn();
  // Sets what reads find from now on, not just the next one; a rejection queued with
  // `mockRejectedValueOnce` still goes first.
  const report = (state: Partial<ControlledUnit>) =>
    ask.mockResolvedValue({
      code: '200',
      data: { statusList: [{ values: [{ ...cooling, roundTime: Date.now(), ...state }] }] },
    });

  // The injector hands out the same instance throughout a test, so opening again reloads the page
  // made in `beforeEach` instead of creating a second one. `unit`, `status` and `params` are
  // spread last and override the sample.
  const opened = <T extends UnitControl>(
    kind: new () => T,
    unit: Partial<IuFunctionRecord> = {},
    status: Partial<ControlledUnit> = {},
    params: ControlPageParams = {},
  ): T => {
    const page = TestBed.inject(kind);
    page.open({
      iuFunction: { ...bedroom, ...unit },
      iuData: { ...cooling, ...status },
      deviceType: '1',
      ...params,
    });
    return page;
  };

  /** What the next confirmation sends to the unit; nothing when it sends nothing. */
  const confirmed = async (page: UnitControl = control): Promise<IuControlJson | undefined> => {
    // Forgets earlier calls but keeps the implementation, so that `sent` finds the command of this
    // confirmation at the front.
    command.mockClear();
    // Do not use this helper for the virtual experience: there `controlAir` itself waits for a
    // timer, which only the next line would advance.
    await page.controlAir();
    // Lets the pause after a command pass. Until then `butGray` is set and another `controlAir`
    // would return without sending.
    await vi.advanceTimersByTimeAsync(2000);
    return sent();
  };
  // Looks at the first command since the calls were last cleared; later ones go unnoticed.
  const sent = (): IuControlJson | undefined =>
    command.mock.calls[0]?.[0].ctrlList[0].iuCtrlInfo.map(({ ctrlJson }) => ctrlJson)[0];

  beforeEach(() => {
    // Must come before the page is opened, which notes the time to judge later how old its state
    // is.
    vi.useFakeTimers();
    // Also drops answers that an earlier test queued and did not use up.
    [command, ask, showToast].forEach((mock) => mock.mockReset());
    command.mockImplementation(async () => reply ?? Promise.reject(new Error('lost')));
    reply = { code: '200' };
    // Static, hence shared by all tests. If it were left on, `open` would make a trial of every
    // page and no command would go out.
    StaticVariable.isShowModel = false;
    const httpPost = (path: string, body: ControlRequest) =>
      path.endsWith('/status') ? ask(body) : command(body);
    TestBed.configureTestingModule({
      providers: [
        IndoorUnitControl,
        VentilationControl,
        Louvres,
        { provide: TranslateService, useValue: { instant: () => texts.CONTROL } },
        { provide: CommonService, useValue: { showToast } },
        { provide: HttpService, useValue: { httpPost } },
      ],
    });
    control = opened(IndoorUnitControl);
  });
  afterEach(() => vi.useRealTimers());

  it('sends what was changed, once, and reads the unit 30 s later', async () => {
    control.temperatureAdd();
    // The second call comes while the first is under way and returns at once, because `butGray` is
    // set before anything is awaited.
    await Promise.all([control.controlAir(), control.controlAir()]);
    expect(command).toHaveBeenCalledTimes(1);
    expect(sent()).toEqual({ temp: 25, afCtrl: NONE });
    await vi.advanceTimersByTimeAsync(2000);
    expect(await confirmed()).toBeUndefined();

    report({ iu31Temp: 26, iu39Ti: 20 });
    // The pause of 2 s, the 2 s inside `confirmed` and these 25 s make 29 s since the command; the
    // next second completes the 30.
    await vi.advanceTimersByTimeAsync(25_000);
    expect(ask).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    expect(ask.mock.calls).toMatchObject([
      [{ iuIdList: [{ tiroCode: 'AB', iuIds: [{ iuId: 'AB0000', timestamp: 0 }] }] }],
    ]);
    // The temperature is taken from the read, but `iu39Ti` is not among the fields that a re-read
    // takes over, so the reported 20 is ignored.
    expect([control.temp(), control.iuData().iu39Ti]).toEqual([26, 28]);
  });

  it.each([
    ['a refusal', { code: '211', message: '不行' }, { refusal: '不行' }],
    ['silence', undefined, 'unanswered'],
  ])('goes back to what the unit reported after %s', async (_what, answer, outcome) => {
    reply = answer;
    control.temperatureAdd();
    control.setMotion({ iu37Bit1Rg: 1, iu37Bit78: '01' });
    expect(await control.controlAir()).toEqual(outcome);
    expect([control.temp(), control.motion.iu37Bit1Rg]).toEqual([24, undefined]);
    await vi.advanceTimersByTimeAsync(2000);
    reply = { code: '200' };
    // The temperature and the motion settings are gone. `afCtrl` still goes out, as no command has
    // been accepted yet; after an accepted one, a confirmation without changes sends nothing.
    expect(await confirmed()).toEqual({ afCtrl: NONE });
  });

  it('goes back to what the unit has taken, also before it has reported it', async () => {
    control.temperatureAdd();
    control.toggleFunction(control.extrasArray()[1]);
    await confirmed();
    reply = { code: '211', message: '不行' };
    control.onOffSwitch();
    await confirmed();
    // No state was reported in between, so 25 and the function can only come from the accepted
    // command. The refused switch-off leaves both the power and the function as they were.
    expect([control.temp(), control.isOn(), control.extrasArray()[1].isSelected]).toEqual([25, true, true]);
  });

  it('keeps what was set while a command was under way', async () => {
    // Not awaited: the settings for this command are taken before the first wait, so the function
    // toggled next belongs to the following command.
    const answer = control.controlAir();
    control.toggleFunction(control.extrasArray()[0]);
    await answer;
    await vi.advanceTimersByTimeAsync(2000);
    expect(await confirmed()).toEqual({ afCtrl: '1000000000000000' });
  });

  it.each(['complete', 'lookAgain'] as const)(
    'keeps what was set while %s waited for the unit, and leaves the rest to the unit',
    async (look) => {
      report({ iu31Temp: 18 });
      const answer = control[look]();
      control.toggleFunction(control.extrasArray()[1]);
      await answer;
      // The 18 is shown but not sent, because the unit already knows it.
      expect([control.temp(), await confirmed()]).toEqual([18, { afCtrl: '0100000000000000' }]);
    },
  );

  it('does not switch a unit on that somebody else has switched off', async () => {
    report({ iu28Onoff: 0 });
    control.temperatureAdd();
    control.toggleFunction(control.extrasArray()[1]);
    await control.lookAgain();
    // Only the temperature and the function were set by the user, so the reported power of 0
    // stands and `onoff` is absent. The function gives way, as the unit is off.
    expect(await confirmed()).toEqual({ temp: 25, afCtrl: NONE });
  });

  // A setting equal to what the unit does is dropped from the edits. Hence the reported 0 and 20
  // come through, and one step up gives 21. Had `onoff: 1` stayed behind, the command would switch
  // the unit on again.
  it('follows the unit again in what was set and put back', async () => {
    control.onOffSwitch();
    control.onOffSwitch();
    control.temperatureAdd();
    control.temperatureSubtract();
    report({ iu28Onoff: 0, iu31Temp: 20 });
    await control.lookAgain();
    control.temperatureAdd();
    expect(await confirmed()).toEqual({ temp: 21, afCtrl: NONE });
  });

  it.each<[string, (page: IndoorUnitControl) => void, object]>([
    ['goes on under another temperature', (page) => page.temperatureAdd(), { temp: 25, afCtrl: SLEEP }],
    ['goes on beside another function', toggle('健康'), { afCtrl: '0011000000000000' }],
    ['ends with a function that excludes it', toggle('静音'), { afCtrl: '0100000000000000' }],
    ['ends with its mode', (page) => page.switchModel(HEAT), { mode: 4, afCtrl: NONE, adCtrl1: '3' }],
    [
      'goes on under a moved louvre',
      (page) => page.moveLouvre('windUpAndDown', 4),
      { afCtrl: SLEEP, adCtrl1: '5' },
    ],
  ])('a function that a remote control has turned on %s', async (_what, set, expected) => {
    control = opened(IndoorUnitControl, { modbus20: LOUVRES });
    // Long enough for the state to count as stale, so that the change below starts a look at the
    // unit.
    await vi.advanceTimersByTimeAsync(10_000);
    // The report counts from the right what a command counts from the left: place 13 here is place
    // 2 in SLEEP.
    report({ iu36: '0000000000000100', iu33Ad1: '3' });
    // At this moment the page does not know of the function yet; the change must still combine
    // with it, or end it, once the report arrives.
    set(control);
    await vi.advanceTimersByTimeAsync(0);
    expect(await confirmed()).toEqual(expected);
  });

  // Both 静音 and switching off would end SLEEP. Since each was undone before the report came,
  // neither may leave a trace that clears it.
  it('a function that the user has only tried keeps nobody else from his', async () => {
    toggle('静音')(control);
    toggle('静音')(control);
    control.onOffSwitch();
    control.onOffSwitch();
    report({ iu36: '0000000000000100' });
    await control.lookAgain();
    expect(await confirmed()).toEqual({ afCtrl: SLEEP });
  });

  it('looks at the unit when something is set some seconds after the last look, and sends without waiting', async () => {
    // Never settles, so a confirmation that waited for this look would hang the test.
    ask.mockReturnValue(new Promise(() => undefined));
    await vi.advanceTimersByTimeAsync(2999);
    control.temperatureAdd();
    expect(ask).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    // At 3000 ms this starts the look. Its start counts as the time of the last one, so the switch
    // that follows does not start another.
    control.temperatureAdd();
    control.onOffSwitch();
    expect([ask.mock.calls.length, await confirmed()]).toEqual([1, { onoff: 0, temp: 26, afCtrl: NONE }]);
  });

  it('keeps what was set since a command also over its answer and the look half a minute later', async () => {
    control.temperatureAdd();
    const answer = control.controlAir();
    control.temperatureAdd();
    expect([control.temp(), control.butGray()]).toEqual([26, true]);
    await answer;
    // The unit reports the 25 of the command, while the 26 set after it is still unsent and must
    // survive.
    report({ iu31Temp: 25 });
    await vi.advanceTimersByTimeAsync(31_000);
    expect([ask.mock.calls.length, control.temp(), await confirmed()]).toEqual([
      1,
      26,
      { temp: 26, afCtrl: NONE },
    ]);
  });

  it('takes the nearest temperature and louvre position that a mode has, and ends what does not go with it', async () => {
    const functions = { iu36: '0000000000001001', iu31Temp: 30, iu33Ad1: '0' };
    const unit = { heatMax: 30, modbus5766: '000000000000000000000000000200', modbus20: '0001000000000001' };
    control = opened(IndoorUnitControl, unit, functions);
    control.switchModel(HEAT);
    // The 30 degrees come down to 28. Of the two reported functions, eco at place 15 ends with the
    // change to heating, and the one at place 12 returns as place 3.
    expect(await confirmed()).toEqual({ temp: 28, mode: 4, afCtrl: '0001000000000000', adCtrl1: '0' });
  });

  it('keeps automatic among the fan speeds of a unit that ran on it', async () => {
    // The result is not needed: this reopens the very instance that `control` holds.
    opened(IndoorUnitControl, {}, { iu30Wind: 0 });
    const offered = control.windArray();
    control.setWind(0);
    await confirmed();
    expect(control.windArray()).toEqual(offered);
    expect(offered.at(-1)?.windId).toBe(0);
  });

  it('does not offer the warm modes of a unit that only cools', async () => {
    control = opened(IndoorUnitControl, { modbus22: ALL_MODES, modbus5766: '00000008' });
    expect([HEAT, AUTO, FAN].map((mode) => control.switchModel(mode))).toEqual([false, false, true]);
    expect(showToast).toHaveBeenCalledWith(texts.CONTROL.MODE_IS_SINGLE_COLD);
    expect(control.mode()).toBe(3);
  });

  // From 35, one step down lands on the limit of 32, not on 34, and a step up changes nothing.
  it.each<[string, Partial<IuFunctionRecord>, Partial<ControlledUnit>, 'Add' | 'Subtract', object]>([
    ['by half degrees', { halfSupport: '1' }, {}, 'Add', { temp: 24.5 }],
    ['up to the limit', {}, { iu31Temp: 32 }, 'Add', {}],
    ['into the range from outside', {}, { iu31Temp: 35 }, 'Subtract', { temp: 32 }],
    ['never away from the range', {}, { iu31Temp: 35 }, 'Add', {}],
    ['not where it is fixed', { modbus5766: '00000020' }, {}, 'Add', {}],
    ['not while eco runs', {}, { iu36: '0000000000000001' }, 'Add', { afCtrl: '1000000000000000' }],
    ['as humidity in a mode that dries', AUTO_DRY, { iu29Mode: 5, iu32Humi: 50 }, 'Add', { humi: 51 }],
    ['as humidity up to 100 %', AUTO_DRY, { iu29Mode: 5, iu32Humi: 100 }, 'Add', {}],
    ['not at all without a humidity', AUTO_DRY, { iu29Mode: 5, iu32Humi: undefined }, 'Add', {}],
  ])('moves the temperature %s', async (_how, unit, status, button, expected) => {
    control = opened(IndoorUnitControl, unit, status);
    control[`temperature${button}`]();
    // The row in which eco runs replaces this `afCtrl` with its own, because it is spread last.
    expect(await confirmed()).toEqual({ afCtrl: NONE, ...expected });
  });

  it('sends nothing of what the unit reports as null', async () => {
    const unknown = { iu32Humi: null, iu37Bit1Rg: null, iu37Bit78: null } as object;
    control = opened(IndoorUnitControl, AUTO_DRY, { iu29Mode: 5, ...unknown });
    control.temperatureAdd();
    expect(await confirmed()).toEqual({ afCtrl: NONE });
  });

  it('ends every extra function when it goes off, for good', async () => {
    control = opened(IndoorUnitControl, {}, { iu36: '0000000000001001' });
    control.onOffSwitch();
    control.onOffSwitch();
    // Back on, `onoff` equals the reported 1 and is left out, but the two reported functions do
    // not return.
    expect(await confirmed()).toEqual({ afCtrl: NONE });
    control.onOffSwitch();
    expect(await confirmed()).toEqual({ onoff: 0, afCtrl: NONE });
  });

  it('knows that a unit is on while it cleans itself, and off once that was stopped', async () => {
    control.onOffSwitch();
    await control.cleanSelf(true);
    expect(sent()).toEqual({ onoff: 1, afCtrl: '0000000100000000' });
    expect(control.isOn()).toBe(true);
    await control.cleanSelf(false);
    control.onOffSwitch();
    // The switch sends 1 only if the page took the unit for off, which is what stopping the
    // cleaning must leave behind.
    expect(await confirmed()).toEqual({ onoff: 1, afCtrl: NONE });
  });

  it('tells the positions of louvres only once they were moved, and none with 3D air supply', async () => {
    control = opened(IndoorUnitControl, { modbus20: LOUVRES }, { iu33Ad1: '3' });
    // Positions are counted from 0 and sent from 1: the reported '3' is index 2, and index 4 is
    // sent as '5'.
    expect(control.louvres.shown()).toMatchObject({ alias: 'windUpAndDown', index: 2 });
    expect(await confirmed()).toEqual({ afCtrl: NONE });
    control.moveLouvre('windUpAndDown', 4);
    expect(await confirmed()).toEqual({ afCtrl: NONE, adCtrl1: '5' });
    control.windDirectionModeClick(control.louvres.windDirectionMode()[2]);
    expect(control.louvres.shown()).toBeUndefined();
    expect(await confirmed()).toEqual({ afCtrl: '0000100000000000', adCtrl1: '0', adCtrl2: '0' });
  });

  it('tells the settings of the motion sensor with the first command and when they change', async () => {
    const status = { iu37Bit1Rg: 0, iu37Bit78: '00' };
    control = opened(IndoorUnitControl, {}, status);
    expect(await confirmed()).toMatchObject({ ...status, rgCtrl: 0, fxCtrl: '00' });
    control.setMotion({ iu37Bit1Rg: 0, iu37Bit78: '10' });
    // Each setting travels under two names. Only the pair that changed is repeated; the other was
    // told by the first command.
    expect(await confirmed()).toEqual({ iu37Bit78: '10', fxCtrl: '10', afCtrl: NONE });
    control.onOffSwitch();
    control.onOffSwitch();
    const eco = control.extrasArray()[0];
    control.toggleFunction(eco);
    expect(await confirmed()).toEqual({ iu37Bit78: '00', fxCtrl: '00', afCtrl: '1000000000000000' });
  });

  it('uses no extra function behind a gateway that does not pass them on', () => {
    control = opened(IndoorUnitControl, {}, {}, { deviceType: '2' });
    control.toggleFunction(control.extrasArray()[0]);
    expect(showToast).toHaveBeenCalledWith(texts.CONTROL.EXFUNCUNENABLE);
    expect(control.extrasArray().some(({ isSelected }) => isSelected)).toBe(false);
  });

  it.each([
    ['accepted', { code: '200' }],
    ['unanswered', undefined],
  ])('reads the unit after an %s command until a read is answered', async (_, answer) => {
    reply = answer;
    // Reports the opposite of what the page shows after the command: on where the switch-off was
    // accepted, off where it got no answer. A change of `isOn` therefore proves that a read came
    // through.
    report({ iu28Onoff: answer ? 1 : 0 });
    ask.mockRejectedValueOnce(new Error('lost'));
    control.onOffSwitch();
    await control.controlAir();
    await vi.advanceTimersByTimeAsync(59_000);
    expect(control.isOn()).toBe(!answer);
    await vi.advanceTimersByTimeAsync(120_000);
    // Exactly two reads, one lost and one answered, although two more minutes have passed: the
    // answer ends the asking.
    expect([control.isOn(), ask.mock.calls.length]).toEqual([!!answer, 2]);
  });

  it('asks after the sleep of the phone until its network is back', async () => {
    report({ iu31Temp: 18 });
    ask.mockRejectedValueOnce(new Error('lost')).mockRejectedValueOnce(new Error('lost'));
    // Returns after the first lost read; the repeats run on timers. The third read brings the 18
    // within 10 s, and none follows it.
    await control.lookAgain();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(control.temp()).toBe(18);
    await vi.advanceTimersByTimeAsync(120_000);
    expect(ask).toHaveBeenCalledTimes(3);
  });

  it('only pretends to send in the virtual experience', async () => {
    control = opened(IndoorUnitControl, {}, {}, { virtualExperience: true });
    // Awaited only after the clock has moved, since the pretended command ends by a timer.
    const outcome = control.controlAir();
    await vi.advanceTimersByTimeAsync(2000);
    expect([await outcome, await control.cleanSelf(true)]).toEqual(['sent', 'sent']);
    await vi.advanceTimersByTimeAsync(30_000);
    expect([command, ask].map((mock) => mock.mock.calls)).toEqual([[], []]);
  });

  it('sends power, mode and fan speed of a ventilation unit, and only what differs', async () => {
    const unit = opened(
      VentilationControl,
      { iuType: '4D', modbus22: '11110000' },
      { iu29Mode: 5, iu37Bit1Rg: 1 },
    );
    // Mode 5 is not offered here, so the first entry stands in for it. Nothing is sent either:
    // unlike an indoor unit, this one has no `afCtrl` to tell and ignores the motion setting.
    expect([unit.modeIndex(), await confirmed(unit)]).toEqual([0, undefined]);
    unit.onOffSwitch();
    unit.switchModel(0);
    unit.setWind(1);
    expect(await confirmed(unit)).toEqual({ onoff: 0, mode: 3, wind: 2 });
    unit.onOffSwitch();
    unit.onOffSwitch();
    expect(await confirmed(unit)).toBeUndefined();
  });
});
