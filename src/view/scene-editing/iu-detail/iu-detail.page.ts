/*
 * Edits what a unit is to do in a scene on a working state and writes it into the entry on OK.
 * `ngOnInit` looks up the unit's stored record and derives from it the choices that bound each
 * setting. Temperature, mode, wind and louvre steps pass through `change`, which stops them while
 * the unit is off, unknown or locked. `save` turns the state into a target and hands the entry
 * back through the overlay if there is one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { sameId, sameIuId } from '../../../core/ids';
import { Overlay } from '../../../core/overlays/overlays';
import type { UnitTarget } from '../../../core/records/scene';
import { CommonService } from '../../../services/common.service';
import { type LouvreGroup, louvreGroups } from '../../../services/scene-editing/louvre-groups';
import {
  type Step,
  type TargetState,
  type UnitChoices,
  chosenTarget,
  rangeOf,
  stepLouvre,
  stepMode,
  stepTemperature,
  stepWind,
  targetState,
  unitChoices,
} from '../../../services/scene-editing/unit-target';
import { SceneWind, isHeating, modeNameKey, windNameKey } from '../../../services/scenes/scene-codes';
import { StorageService } from '../../../services/storage.service';
import { isFullHeat, isHeatExchanger } from '../../../services/unit/unit-state';
import { ArrowRowComponent } from '../../../ui/arrow-row/arrow-row.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { SegmentsComponent } from '../../../ui/segments/segments.component';

/**
 * The target together with what is needed to find the unit and to judge its abilities while its
 * choices are unknown.
 */
type Entry = UnitTarget & { iuId: string; iuName?: string; iuType?: string; halfSupport?: string };

/** What a locked setting answers, by its lock. */
const FIXED = {
  isDis: 'CONTROL.TEMP_IS_FIXED',
  isModeFix: 'CONTROL.MODE_IS_FIXED',
  isWdyDis: 'CONTROL.WIND_IS_FIXED',
};

/**
 * What one unit is to do in a scene, within what it can do. Opened as a sheet:
 *
 *     await pageOverlays.show('IuDetailPage', { entry }, 'sheet').answer;
 *
 * OK writes into the entry itself and answers with it; closing changes nothing and answers nothing.
 */
@Component({
  selector: 'page-iu-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArrowRowComponent, PictureComponent, SegmentsComponent, TranslatePipe],
  templateUrl: './iu-detail.page.html',
  styleUrl: './iu-detail.page.scss',
})
export class IuDetailPage extends BaseComponent implements OnInit {
  readonly entry = input.required<Entry>();

  /**
   * Null when the page was not opened in an overlay; `save` then simply closes the page.
   */
  private readonly overlay = inject(Overlay, { optional: true });
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);

  /** Not known between a change of home and the loading of the new one. */
  protected readonly choices = signal<UnitChoices | undefined>(undefined);
  /**
   * The controls replace this state and leave the entry alone. Another entry starts it afresh.
   */
  protected readonly state = linkedSignal(() => targetState(this.entry()));

  protected readonly light = computed(() => {
    const { onoffFlg, iuMode } = this.state();
    // Off wins over the mode: a heating unit that is switched off shows as off.
    return onoffFlg ? (isHeating(iuMode) ? 'heating' : 'cooling') : 'off';
  });
  protected readonly hasTemperature = computed(() => {
    const { iuType } = this.entry();
    // The choices decide once they are known; until then the unit's type stands in for them.
    return !(this.choices()?.isHeatExchanger ?? (isHeatExchanger(iuType) || isFullHeat(iuType)));
  });
  /**
   * Hidden just for a known, empty list. Unknown choices give undefined, which is not 0, so the
   * control shows meanwhile.
   */
  protected readonly supportWind = computed(() => this.choices()?.windList.length !== 0);
  protected readonly modeName = computed(() => modeNameKey(this.state().iuMode, this.entry().iuType) ?? '');
  protected readonly windName = computed(() => windNameKey(this.state().iuWind) ?? '');
  /** How much of the ring is lit, from 0 to 1. */
  protected readonly reached = computed(() => {
    const choices = this.choices();
    const { iuMode, iuTemp } = this.state();
    // With no choices or no range for the mode, both ends are 0 and the ring stays dark, which
    // also avoids dividing by zero. For a range of 16 to 30, 23 degrees light (23 - 16) / 14 =
    // 0.5; a missing temperature counts as the bottom and gives 0.
    const [bottom, top] = (choices && rangeOf(iuMode, choices)) ?? [0, 0];
    return top > bottom ? Math.max(0, ((iuTemp ?? bottom) - bottom) / (top - bottom)) : 0;
  });

  /** The chosen group first. No control sets them so far, and OK takes nothing from them. */
  private groups: LouvreGroup[] = [];

  ngOnInit(): void {
    const { iuId, wind } = this.entry();
    const record = this.storageService.get('iuAllListToSmart:')?.find((unit) => sameIuId(unit.iuId, iuId));
    // The entry of a unit that was just picked has its id in other letters than that of a stored one.
    const memory = `${record?.iuId ?? iuId}AutoWindControl` as const;
    // Has to come before the choices are worked out, because they read this memory. An entry
    // already on automatic wind thus has it remembered for the unit, and this page does not take
    // that back.
    if (sameId(wind, SceneWind.WIND_AUTO)) this.storageService.set(memory, '1');
    if (record) this.groups = louvreGroups(record);
    // Without a stored record the choices stay undefined: the steps then do nothing, while
    // switching on and off still works.
    if (record) this.choices.set(unitChoices(record, sameId(this.storageService.get(memory), 1)));
  }

  protected airSwitch(onoffFlg: boolean): void {
    // Does not go through `change`, which ignores a unit that is off and so could not switch it
    // on.
    this.state.update((state) => ({ ...state, onoffFlg }));
  }

  protected changeTemperature(step: Step): void {
    // A unit that supports halves moves by half a degree: a step of 1 becomes 0.5.
    const degrees = sameId(this.entry().halfSupport, 1) ? step / 2 : step;
    this.change((state, choices) => stepTemperature(state, choices, degrees), 'isDis');
  }

  protected changeMode(step: Step): void {
    this.change((state, choices) => stepMode(state, choices, step), 'isModeFix');
  }

  protected changeWind(step: Step): void {
    this.change((state, choices) => stepWind(state, choices, step), 'isWdyDis');
  }

  protected changeLouvre(step: Step): void {
    // Names no lock, so a louvre step is held back just by unknown choices or a unit that is off.
    this.change((state) => stepLouvre(state, step));
  }

  protected changeGroup(step: Step): void {
    // Turns the groups in a ring so that the chosen one comes first. From A, B, C a step of 1
    // gives B, C, A and a step of -1 gives C, A, B, because a negative slice counts from the end.
    this.groups = [...this.groups.slice(step), ...this.groups.slice(0, step)];
  }

  protected changeLouvreOfGroup(louvre: number, step: Step): void {
    const positions = this.groups[0]?.positions ?? [];
    // Ignores a louvre that the first group does not have, also when there are no groups. The step
    // is worked out on a copy of the state carrying this louvre's position, and the result goes
    // into the group.
    if (louvre in positions)
      positions[louvre] = stepLouvre({ ...this.state(), adCtrl1: positions[louvre] }, step).adCtrl1;
  }

  protected save(): void {
    // `Object.assign` returns the same object it fills, so the opener's own entry is changed and
    // is also the answer.
    const entry = Object.assign(this.entry(), chosenTarget(this.state(), this.choices()));
    void (this.overlay ? this.overlay.close(entry) : this.closePage());
  }

  protected dismiss(): void {
    // Closes without an answer, leaving the entry as it was.
    void this.closePage();
  }

  private change(next: (state: TargetState, choices: UnitChoices) => TargetState, lock?: keyof typeof FIXED) {
    const choices = this.choices();
    // Checked first, so that a unit that is off does nothing at all instead of answering with a
    // message about a lock.
    if (!choices || !this.state().onoffFlg) return;
    // A locked setting tells the user why it does not move and leaves the state alone.
    if (lock && choices.limits[lock]) this.commonService.showToast(this.text(FIXED[lock]));
    else this.state.update((state) => next(state, choices));
  }
}
