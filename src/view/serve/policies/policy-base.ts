import { Directive } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';

/** What the pages about policies share. */
@Directive()
export abstract class PolicyBase extends BaseComponent {
  /** No control leads there yet. */
  toFaultSecond(): Promise<void> {
    return this.pages.push('FaultInquirySecondPage');
  }
}
