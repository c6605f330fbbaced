/*
 * Carries an indoor unit's page from opening to confirming, while the subclass supplies the
 * control that holds the unit's state. On init the inputs are gathered into one record and given
 * to the control, which must happen before its state is read. If the state is missing, the page
 * waits for it, keeps asking during an upgrade, or closes with a message. Once the state is known,
 * isOpen is set and then tellNews gives the subclass its turn. Waiting steps check for destruction
 * before they touch the page, since it may be left at any time.
 */
import { Directive, type OnInit, computed, inject, input, signal, viewChildren } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { isPresent, sameIuId } from '../../core/ids';
import type { ControlPageParams, ControlledUnit } from '../../core/records/control-page';
import type { HomeDetail } from '../../core/records/home';
import type { IuFunctionRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../../services/common.service';
import { CommandDialogs } from '../../services/control/command-dialogs';
import { untilAnswered } from '../../services/control/settled';
import type { Outcome, UnitControl } from '../../services/control/unit-control';
import { HomeFlag } from '../../services/dashboard/home-store';
import { HttpService } from '../../services/requests/http.service';
import { RealThing } from '../../services/virtual/real-thing';
import './pictures';
import { UnitWheelComponent } from './unit-wheel.component';
import type { ModeWheelComponent } from './mode-wheel.component';
import type { FanWheelComponent } from './fan-wheel.component';

/**
 * In milliseconds, so ten seconds between two questions during an upgrade.
 */
const ASK_AGAIN_AFTER = 10_000;

/** What the pages of all indoor units have in common: how they open, confirm and lead to other pages. */
@Directive()
export abstract class UnitPage extends BaseComponent implements OnInit {
  readonly iuData = input<ControlledUnit>();
  readonly iuFunction = input<IuFunctionRecord | ''>();
  readonly groupx = input<number | string>();
  readonly versionModbusProtocol = input<number>();
  readonly plcGatewayMac = input<string>();
  readonly deviceType = input<string | number>();
  readonly isOutdated = input<boolean>();
  readonly virtualExperience = input<boolean>();
  readonly addFamilyFlag = input<number>();
  readonly homeDetail = input<HomeDetail>();
  protected readonly hasNoHome = computed(() => this.addFamilyFlag() === HomeFlag.NO_HOME);

  /**
   * Set by the subclass after the fields of this class, so no initializer here may read it
   * directly. The computed signals and catchUp read it later, when they run.
   */
  protected abstract readonly control: UnitControl;
  protected readonly commandDialogs = inject(CommandDialogs);
  protected readonly commonService = inject(CommonService);
  private readonly httpService = inject(HttpService);
  private readonly realThing = inject(RealThing);

  /**
   * The setters keep their wheels in their own views, where the query below does not look. Both
   * queries together reach every wheel, provided the template marks the setters with #setter.
   */
  private readonly setters = viewChildren<ModeWheelComponent | FanWheelComponent>('setter');
  private readonly wheels = viewChildren(UnitWheelComponent);
  /** False until the state of the unit is known. */
  protected readonly isOpen = signal(false);
  /** The unit is being upgraded, and its state will not be known before that is over. */
  protected readonly isUpgrading = signal(false);

  /** The light of the page says what the unit does. */
  protected readonly light = computed(() => {
    // The order matters: a fault shows even when the unit is off, and heating or cooling is asked
    // only of a unit that runs.
    if (this.control.faultFlag()) return 'fault';
    if (!this.control.isOn()) return 'off';
    return this.isHeating() ? 'heating' : 'cooling';
  });
  protected readonly isHeating = () => false;

  /** For a page that was opened with an old state. */
  private readonly catchUp = untilAnswered(async (options) => {
    // The returned flag tells untilAnswered whether the state has come. It is returned even when
    // the page has gone, while tellNews is then left out.
    const isKnown = await this.control.complete(options);
    if (isKnown && !this.destroyRef.destroyed) this.tellNews();
    return isKnown;
  });

  async ngOnInit(): Promise<void> {
    this.subscribe('changed', ({ kind, id, name, updateTime }) => {
      // The event goes to all pages, so changes to other things and other units are dropped. An
      // event without a name leaves the name as it is.
      if (kind !== 'unit' || !sameIuId(String(id), this.control.iuData().iuId)) return;
      if (name !== undefined) this.control.rename(name, updateTime);
    });
    this.subscribe('modBusIsChange', (isChanged) => {
      if (isChanged) this.timers.after(500, () => this.reload());
    });
    // Before the page is open, the first reading is still under way and there is nothing to look
    // at again.
    this.subscribe('reception', () => this.isOpen() && this.control.lookAgain());
    const params: ControlPageParams = {
      iuData: this.iuData(),
      iuFunction: this.iuFunction(),
      versionModbusProtocol: this.versionModbusProtocol(),
      plcGatewayMac: this.plcGatewayMac(),
      deviceType: this.deviceType(),
      virtualExperience: this.virtualExperience(),
    };
    // Nothing waits where the state is known already: the page is whole with its first frame.
    if (this.virtualExperience()) return this.openSample(params);
    this.control.open(params);
    // Asked after open(), which has given the control the state the page came with.
    const hasState = isPresent(this.control.iuData().iu28Onoff);
    // The unit is read only if the state is missing. With a state at hand nothing is awaited.
    const isKnown = hasState || (await this.whileReading(this.control.complete()));
    if (this.destroyRef.destroyed) return;
    // Must come before the general failure: a unit being upgraded has no state either, but its
    // page stays and waits instead of closing.
    if (!isKnown && this.control.isUpgrading) return this.awaitUpgrade();
    if (!isKnown) {
      this.commonService.showToast(this.text('COMMON.HTTP_ERROR'));
      return void this.closePage();
    }
    this.isOpen.set(true);
    this.tellNews();
    // The old state is shown first and refreshed behind it. A state that was read just now needs
    // no second reading.
    if (hasState && this.isOutdated() && !this.control.isTrial) void this.catchUp();
  }

  private awaitUpgrade(): void {
    this.isUpgrading.set(true);
    this.timers.after(ASK_AGAIN_AFTER, async () => {
      // Without a state, another round of ten seconds begins. There is no limit to the rounds.
      if (!(await this.control.complete())) return this.awaitUpgrade();
      this.isOpen.set(true);
      this.tellNews();
    });
  }

  /** The state of the unit has become known: the page says what in it cannot wait. */
  protected tellNews(): void {
    // Ventilation units have nothing of the kind.
  }

  protected reload(): void {
    this.control.reload();
  }

  private async openSample(params: ControlPageParams): Promise<void> {
    const sample = await this.whileReading(this.readSample());
    if (!sample || this.destroyRef.destroyed) return;
    // The sample is spread last, so its unit, functions and device type win over the inputs.
    // virtualExperience is not part of it and stays as passed.
    this.control.open({ ...params, ...sample });
    this.isOpen.set(true);
  }

  private async readSample(): Promise<ControlPageParams> {
    const iuName = this.text('BINDING.VIRTUAL_IU');
    // Both files are asked for at once, and one failure fails the whole sample.
    const [status, unit] = await Promise.all([
      this.httpService.httpGet<ControlledUnit>('./assets/data/virtual-iu-data.json'),
      this.httpService.httpGet<IuFunctionRecord>('./assets/data/virtual-iu-function.json'),
    ]);
    // The translated name stands after the spread so that it replaces any name in the files.
    return { iuData: { ...status.data, iuName }, iuFunction: { ...unit.data, iuName }, deviceType: '1' };
  }

  protected onOffSwitch(): void {
    this.control.onOffSwitch();
  }

  protected async controlAir(): Promise<void> {
    // Quick fingers confirm before the wheels have come to rest.
    for (const wheel of [...this.setters().map((setter) => setter.wheel()), ...this.wheels()]) wheel.settle();
    // Comes after the wheels are settled, so that a choice still in motion is part of what is
    // sent.
    this.tellOutcome(await this.control.controlAir());
  }

  /**
   * Beyond the two fixed words, an outcome carries the refusal to show. An empty one is passed
   * over in silence.
   */
  protected tellOutcome(outcome: Outcome): void {
    if (outcome === 'sent') this.commandDialogs.runSucceed();
    else if (outcome === 'unanswered') this.commandDialogs.runError();
    else if (outcome) this.commandDialogs.runRefused(outcome.refusal);
  }

  // Other pages

  protected toIuSetting(): void {
    // Read from the control and not from the input, so a name changed while the page was open goes
    // along with its updateTime.
    const { systemNo, iuNo, iuId, iuName, updateTime, tiroCode, groupId, tiroName } = this.control.iuData();
    // A virtual unit always goes with group "1" and without tiroName. For a real one, a missing
    // groupx becomes empty text.
    const isVirtual = !!this.virtualExperience();
    void this.pages.push('DeviceSetPage', {
      homeId: StaticVariable.currentHomeId,
      systemNo,
      iuNo,
      iuId,
      iuName,
      updateTime,
      tiroCode,
      groupId,
      groupx: isVirtual ? '1' : (this.groupx() ?? ''),
      virtualExperience: isVirtual,
      ...(isVirtual ? {} : { tiroName }),
      deviceType2: 'iu',
      deviceType: this.deviceType(),
    });
  }

  protected repair(): void {
    void this.pages.push('RepairPage');
  }

  /** After the virtual experience: on to the real thing. */
  protected toDeviceAdd(): void {
    void this.realThing.toDeviceAdd('control', this.addFamilyFlag(), this.homeDetail());
  }
}
