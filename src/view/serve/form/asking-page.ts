import { Directive } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { StaticVariable } from '../../../core/static-variable';

/** A form that asks before it is given up, by its arrow or by the back key. */
@Directive()
export abstract class AskingPage extends BaseComponent {
  /** The key of the question whether to give the form up. */
  protected abstract readonly leaveQuestion: string;
  /** How it hears of the back key. */
  protected abstract readonly backTopic: 'repair' | 'userFeedback';

  private stopHearingBackKey?: () => void;
  /** The question lies over the form, or was answered with yes. A form that closes with its home is not given up. */
  protected leaving?: 'asked' | 'given up';

  constructor() {
    super();
    this.pages.keepFromSwipe(this.element);
  }

  ionViewWillEnter(): void {
    this.stopHearingBackKey = this.subscribe(this.backTopic, () => void this.back());
  }

  ionViewWillLeave(): void {
    this.stopHearingBackKey?.();
  }

  protected async back(): Promise<void> {
    if (this.leaving || StaticVariable.POP_TO_LOGIN) return;
    this.leaving = 'asked';
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.OK') };
    const givesUp = await this.showConfirm(this.text(this.leaveQuestion), buttons);
    this.leaving = givesUp && !StaticVariable.POP_TO_LOGIN ? 'given up' : undefined;
    if (this.leaving) await this.closePage();
  }
}
