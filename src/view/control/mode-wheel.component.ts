/*
 * Connects a wheel of modes with a unit's control and adds a short hold after a mode that may not
 * be chosen. While it lasts, the wheel cannot be moved and changes it still reports are dropped.
 */
import { ChangeDetectionStrategy, Component, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Timers } from '../../core/timers';
import type { UnitControl } from '../../services/control/unit-control';
import { UnitWheelComponent, type WheelEntry } from './unit-wheel.component';

/** Sets a unit's mode, or says why that cannot be. */
@Component({
  selector: 'app-mode-wheel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe, UnitWheelComponent],
  template: `
    <app-unit-wheel
      look="modes"
      [label]="'NAMES.MODE' | translate"
      [entries]="entries()"
      [active]="control().modeIndex()"
      [movable]="control().isModeFree() && !isHeld()"
      (activeChange)="switchModel($event)"
      (touched)="control().checkMode()"
      (entryTouched)="touchMode($event)"
    />
  `,
  styles: ':host { display: contents; }',
})
export class ModeWheelComponent {
  readonly control = input.required<UnitControl>();
  /**
   * Given by the page, not read from the control, so the page decides on names and pictures.
   */
  readonly entries = input.required<WheelEntry[]>();
  readonly wheel = viewChild.required(UnitWheelComponent);
  /** Keeps the modes still for a moment after a refusal. */
  protected readonly isHeld = signal(false);
  private readonly timers = new Timers();

  protected touchMode(index: number): void {
    // Where modes are not free at all, the hold is not needed: the wheel is already immovable, and
    // its touched event goes to checkMode.
    if (!this.control().isModeFree() || this.control().mayChoose(index)) return;
    this.isHeld.set(true);
    this.timers.after(500, () => this.isHeld.set(false), 'held');
  }

  protected switchModel(index: number): void {
    // A wheel already in motion may still report a change. One that comes 300 ms after a refusal
    // falls within the 500 ms and is ignored.
    if (!this.isHeld()) this.control().switchModel(index);
  }
}
