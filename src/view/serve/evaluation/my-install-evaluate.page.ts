import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { EVALUATION_PARTS, EvaluationPage, type Options } from './evaluation-page';

/** In two columns, so that their letters run downwards. */
const checkedContenyList = [
  'SERVE.ATTITUDE',
  'SERVE.QUALITY',
  'SERVE.INSTALL_STANDARD',
  'SERVE.CHARGE_STANDARD',
  'SERVE.INSTALL_CYCLE',
  'SERVE.INSTALL_OTHER',
  'SERVE.INSTALL_MATERIAL',
];

/** Grades an installation. */
@Component({
  selector: 'page-my-install-evaluate',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EVALUATION_PARTS],
  templateUrl: './evaluation.html',
  styleUrl: './evaluation.scss',
})
export class MyInstallEvaluatePage extends EvaluationPage {
  /** The number of its work order. */
  readonly web_id = input('');

  protected readonly title = 'SERVE.SERVE';
  protected readonly wbType = '2';
  protected readonly orderNumber = this.web_id;

  protected optionsAt(): Options {
    return checkedContenyList;
  }
}
