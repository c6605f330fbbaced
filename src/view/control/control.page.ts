/*
 * Shows one unit's controls and adds to the common unit page what can interrupt it: a dialog while
 * the unit cleans itself and a reminder about a dirty filter. State lives in the IndoorUnitControl
 * provided with each page, and the computed signals turn it into wheel entries and visibility
 * flags. The base class calls tellNews once the state is known, and Ionic calls the enter and
 * leave hooks; the reminder needs both and so is tried from either side. Commands go through the
 * control, and their outcome comes back as dialogs.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import { ADDITIONAL_CODE, MODE_CODE } from '../../core/codes/device-dictionary';
import { sameId } from '../../core/ids';
import { type Overlay, Overlays } from '../../core/overlays/overlays';
import { CommandDialogs } from '../../services/control/command-dialogs';
import { IndoorUnitControl, type MotionSettings } from '../../services/control/indoor-unit-control';
import { Louvres } from '../../services/control/louvres';
import { DeviceService } from '../../services/device/device.service';
import { HomeCreation } from '../../services/home/home-creation';
import type { ExtraFunction } from '../../services/unit/extra-function-handler.service';
import { RealThing } from '../../services/virtual/real-thing';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { ControlModalPage, type CycleAnswer } from './control-modal.page';
import { ControlPeopleFeelPage } from './control-people-feel.page';
import { FanWheelComponent } from './fan-wheel.component';
import { ModeWheelComponent } from './mode-wheel.component';
import { TemperatureDialComponent } from './temperature-dial.component';
import { UnitEmblemComponent } from './unit-emblem.component';
import { UnitFooterComponent } from './unit-footer.component';
import { UnitHeaderComponent } from './unit-header.component';
import { UnitLightComponent } from '../../ui/unit-light/unit-light.component';
import { UnitPage } from './unit-page';
import { UnitWheelComponent } from './unit-wheel.component';

/**
 * Either of these modes turns the page's light to "heating"; any other mode of a running unit
 * without a fault counts as cooling.
 */
const HEATING_MODES: number[] = [MODE_CODE.MODE_HOT, MODE_CODE.MODE_HEAT];

/** The page of one indoor unit or heat exchanger. */
@Component({
  selector: 'page-control',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FanWheelComponent,
    ModeWheelComponent,
    NothingComponent,
    PictureComponent,
    TemperatureDialComponent,
    TranslatePipe,
    UnitEmblemComponent,
    UnitFooterComponent,
    UnitHeaderComponent,
    UnitLightComponent,
    UnitWheelComponent,
  ],
  providers: [CommandDialogs, HomeCreation, RealThing, IndoorUnitControl, Louvres],
  templateUrl: './control.page.html',
  styleUrls: ['./unit-page.scss', './control.page.scss', '../../styles/switches.scss', './tiles.scss'],
  host: { '[class]': 'light()' },
})
export class ControlPage extends UnitPage {
  /**
   * Must stay above louvres, whose initializer reads it: class fields are set in the order they
   * are written.
   */
  protected readonly control = inject(IndoorUnitControl);
  protected readonly louvres = this.control.louvres;
  private readonly overlays = inject(Overlays);
  private readonly deviceService = inject(DeviceService);

  /**
   * Replaces the base class's answer, which is false. The computed light calls it on reading, when
   * this field has long been set.
   */
  protected override readonly isHeating = () => HEATING_MODES.includes(this.control.mode());

  /** Some units have a page without temperature and louvres. */
  private readonly isCompact = computed(() => !!this.control.iuData().isTotalHeat);
  protected readonly hasDial = computed(() => !this.isCompact() && !this.control.isHeatExchanger());
  /**
   * Undefined on a compact page even if the unit has a louvre, which agrees with hasMore.
   */
  protected readonly shownLouvre = computed(() => (this.isCompact() ? undefined : this.louvres.shown()));
  /** What lies below the first screen is drawn once the page has come to rest. */
  protected readonly hasEntered = signal(false);
  /** Whether there is anything below the first screen. */
  protected readonly hasMore = computed(
    () => !this.isCompact() && (this.louvres.exist() || this.control.extrasArray().length > 0),
  );

  /**
   * The wheel shows showModeName where there is one and falls back to modeName. Compact pages skip
   * showModeName and use modeName directly.
   */
  protected readonly modes = computed(() =>
    this.control.modeArray().map(({ modeId, modeName, showModeName, modeImg }) => ({
      id: modeId,
      name: (this.isCompact() ? undefined : showModeName) ?? modeName,
      picture: modeImg!,
    })),
  );
  /**
   * Gears belong to the louvre that is shown at the moment, so the list changes with it and is
   * empty while none is shown.
   */
  protected readonly gears = computed(() =>
    (this.louvres.shown()?.gears ?? []).map(({ name, icon, classNameIndex }) => ({
      id: classNameIndex,
      name: this.text(`CONTROL.${name}`),
      picture: icon,
    })),
  );

  /** What a filter reset came to is told only on the page itself. */
  private toastFlag = false;
  /** The filter is brought up once each time the page comes to the front. */
  private hasReminded = false;
  /**
   * The open cleaning dialog, or undefined when there is none. It is shared by all who bring the
   * dialog up, so that one dialog serves them together.
   */
  private cycle?: Overlay<CycleAnswer>;
  /** A second tap on a tile is faster than its dialog. */
  private readonly settingMotion = new Busy();
  private readonly cleaning = new Busy();
  /**
   * Undefined as long as the template has not drawn that part, which is why additional() does
   * nothing then.
   */
  private readonly further = viewChild<ElementRef<HTMLElement>>('further');

  /**
   * The wait for an upgrade ends here without asking whether the page still exists, so that is
   * checked first. Otherwise a dialog could open for a page that has gone.
   */
  protected override tellNews(): void {
    if (this.destroyRef.destroyed) return;
    if (this.control.isCleaning) void this.runControlModal();
    this.remindOfFilter();
  }

  protected override reload(): void {
    // Comes first, so that isCleaning is read after the control has been told to reload.
    super.reload();
    if (this.control.isCleaning) void this.runControlModal();
  }

  async ionViewDidEnter(): Promise<void> {
    this.hasEntered.set(true);
    // Set before the wait: if the page is left meanwhile, ionViewWillLeave clears it again and
    // remindOfFilter finds it false.
    this.toastFlag = true;
    // Whoever has gone back while it came in is not asked.
    await this.pages.comesToRest();
    this.remindOfFilter();
  }

  /**
   * Clearing the first flag silences results of a filter reset that arrive later. Clearing the
   * second lets the reminder come again on the next visit.
   */
  ionViewWillLeave(): void {
    this.toastFlag = false;
    this.hasReminded = false;
  }

  /** Leads to what lies below the first screen. */
  protected additional(): void {
    this.further()?.nativeElement.scrollIntoView({ behavior: 'smooth' });
  }

  // Extra functions

  protected additionalChange(entry: ExtraFunction): void {
    if (this.control.faultFlag()) return;
    const { additionalId, enable } = entry;
    // The motion tile opens its dialog only with enable set, and self-cleaning starts its own
    // course only while the unit is off. In the opposite cases both fall through to toggleFunction
    // like any other tile.
    if (additionalId === ADDITIONAL_CODE.ADDITIONAL_HUMAN_FEELING2 && enable) {
      void this.settingMotion.run(() => this.runControlPeopleFeelModal());
    } else if (additionalId === ADDITIONAL_CODE.ADDITIONAL_CLEAN_SELF && !this.control.isOn()) {
      void this.cleaning.run(() => this.startCleaning());
    } else {
      this.control.toggleFunction(entry);
    }
  }

  private async runControlPeopleFeelModal(): Promise<void> {
    const dialog = this.overlays.show<MotionSettings, ControlPeopleFeelPage>(ControlPeopleFeelPage, {
      look: 'dialog',
      inputs: this.control.motion,
    });
    const motion = await dialog.answer;
    // A cancelled dialog answers undefined, and then no command is sent.
    if (motion) this.control.setMotion(motion);
  }

  private async startCleaning(): Promise<void> {
    // Not awaited on purpose: the dialog is up, and cycle is set, before the command goes out,
    // because an async method runs at once up to its first await. The answer is picked up further
    // down, after the command has been sent.
    const answer = this.runControlModal();
    const outcome = await this.control.cleanSelf(true);
    if (outcome !== 'sent') {
      this.tellOutcome(outcome);
      // Nothing is being cleaned, so nothing may say so.
      return void this.cycle?.close();
    }
    // Waits for as long as the dialog stays open. Any answer but "stop" leaves the unit cleaning.
    if ((await answer) !== 'stop') return;
    const stopped = await this.control.cleanSelf(false);
    // A successful stop is not announced; anything else goes to tellOutcome.
    if (stopped !== 'sent') this.tellOutcome(stopped);
  }

  /** Says that the unit cleans itself. Closing that closes the page, too. */
  private async runControlModal(): Promise<CycleAnswer | undefined> {
    // A dialog that is already open is reused, so tellNews, reload and startCleaning cannot stack
    // several. Each of them then waits for the same answer.
    this.cycle ??= this.overlays.show<CycleAnswer, ControlModalPage>(ControlModalPage, {
      look: 'dialog',
      inputs: { type: 'clean' },
    });
    const answer = await this.cycle.answer;
    // Forgotten as soon as it is answered, since otherwise the next call would wait on a dialog
    // that is already closed.
    this.cycle = undefined;
    if (answer === 'close') void this.closePage();
    return answer;
  }

  // The filter

  private remindOfFilter(): void {
    const isDirty = sameId(this.control.iuData().iu34Status4, 1);
    // Called too early, before the state is known or the page has entered, it returns without
    // setting hasReminded. The later call from the other side can then still remind.
    if (!this.isOpen() || !this.toastFlag || !isDirty || this.hasReminded) return;
    this.hasReminded = true;
    void this.strainerCleaning();
  }

  private async strainerCleaning(): Promise<void> {
    const [title, first, second] = [1, 2, 3].map((line) => this.text(`CONTROL.FILTER_CLEANING_${line}`));
    const answer = await this.showCustomConfirm({
      mark: 'icon_filter',
      title,
      message: `${first}\n${second}`,
      left: this.text('CONTROL.CLEANING_OVER'),
      right: this.text('CONTROL.RESERVATION_CLEANING'),
    });
    // Left says that the cleaning is done and resets the filter, right goes on to book one.
    // Dismissing the dialog does neither, and it stays away until the page is left and entered
    // again.
    if (answer?.button === 'left') void this.resetFilter();
    if (answer?.button === 'right') void this.pages.push('ReservationMaintenancePage');
  }

  private async resetFilter(): Promise<void> {
    // If runModal returns something falsy, the reset ends here and no request goes out.
    if (!this.commandDialogs.runModal()) return;
    // A trial has no unit to ask, so the progress dialog stands for two seconds and success
    // follows without a request.
    if (this.control.isTrial) {
      return this.timers.after(2000, () => {
        this.commandDialogs.runModalClose();
        this.commandDialogs.runSucceed();
      });
    }
    // A failed request becomes undefined instead of an exception, so the progress dialog below is
    // closed in that case, too.
    const reply = await this.control.resetFilter().catch(() => undefined);
    this.commandDialogs.runModalClose();
    if (!reply) return this.commandDialogs.runError();
    // The code is compared as text: a numeric 200 would count as refused.
    if (reply.code !== '200') return this.commandDialogs.runRefused(reply.message);
    // An accepted request is not yet a result. What comes of it arrives through these callbacks,
    // and each looks at toastFlag at that moment, so nothing pops up over another page.
    this.deviceService.getControlResult(
      reply,
      () => this.toastFlag && this.commandDialogs.runSucceed(),
      (result) => this.toastFlag && this.commandDialogs.runError(result),
      (text) => this.toastFlag && this.commonService.showToast(text),
    );
  }
}
