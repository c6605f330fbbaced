/*
 * Turns the wind list of a unit's control into wheel entries and passes the wheel's events back to
 * that control. It keeps no state of its own: the active entry and whether the wheel may move are
 * read from the control.
 */
import { ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { UnitControl } from '../../services/control/unit-control';
import { UnitWheelComponent } from './unit-wheel.component';

/** Sets a unit's fan speed, or says why that cannot be. */
@Component({
  selector: 'app-fan-wheel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe, UnitWheelComponent],
  template: `
    <app-unit-wheel
      [label]="'NAMES.WIND' | translate"
      [entries]="winds()"
      [active]="control().windIndex()"
      [movable]="control().isWindFree()"
      (activeChange)="control().setWind($event)"
      (touched)="control().clickAirVolumeAdjust()"
    />
  `,
  styles: ':host { display: contents; }',
})
export class FanWheelComponent {
  readonly control = input.required<UnitControl>();
  /**
   * Public because UnitPage reaches through it to settle the wheel before confirming. Reading it
   * before the view exists throws, as the query is required.
   */
  readonly wheel = viewChild.required(UnitWheelComponent);

  /**
   * An imgIndex of 2, for example, gives the picture icon_wind_2.
   */
  protected readonly winds = computed(() =>
    this.control()
      .windArray()
      .map(({ windId, windName, imgIndex }) => ({
        id: windId,
        name: windName,
        picture: `icon_wind_${imgIndex}`,
      })),
  );
}
