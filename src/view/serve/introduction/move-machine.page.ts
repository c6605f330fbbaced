/*
 * Fills the shared introduction with `RELOCATION`, which has a notice but no charge type, so
 * `ngOnInit` in the base class reads no charge text.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { INTRODUCTION_PARTS, IntroductionPage } from './introduction-page';
import { RELOCATION } from './introductions';

@Component({
  selector: 'page-move-machine',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [INTRODUCTION_PARTS],
  templateUrl: './introduction.html',
  styleUrl: './introduction.scss',
})
export class MoveMachinePage extends IntroductionPage {
  protected readonly service = RELOCATION;
}
