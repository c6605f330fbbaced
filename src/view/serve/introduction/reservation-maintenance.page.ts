/*
 * Fills the shared introduction with `STANDARD_MAINTENANCE`, whose charge type '5' the base class
 * reads on init and whose form `toForm` opens.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { INTRODUCTION_PARTS, IntroductionPage } from './introduction-page';
import { STANDARD_MAINTENANCE } from './introductions';

@Component({
  selector: 'page-reservation-maintenance',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [INTRODUCTION_PARTS],
  templateUrl: './introduction.html',
  styleUrl: './introduction.scss',
})
export class ReservationMaintenancePage extends IntroductionPage {
  protected readonly service = STANDARD_MAINTENANCE;
}
