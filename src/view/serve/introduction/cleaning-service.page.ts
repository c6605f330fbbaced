/*
 * Gives the shared introduction template the texts of `FINE_MAINTENANCE`; the charge, the facts
 * and the way to the form all run in `IntroductionPage`, which reads `service`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { INTRODUCTION_PARTS, IntroductionPage } from './introduction-page';
import { FINE_MAINTENANCE } from './introductions';

@Component({
  selector: 'page-cleaning-service',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [INTRODUCTION_PARTS],
  templateUrl: './introduction.html',
  styleUrl: './introduction.scss',
})
export class CleaningServicePage extends IntroductionPage {
  protected readonly service = FINE_MAINTENANCE;
}
