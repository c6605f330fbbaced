/*
 * Offers two tabs: common problems that fold open, and a field for a fault code. The problems are
 * asked for once, when the page is made, and survive a change of tab, while the open rows do not.
 * The code is not looked up here but handed to the next page, which does that.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { CommonProblem } from '../../../core/records/service-information';
import { SoftKeyboard } from '../../../platform/screen/soft-keyboard';
import { FirstHelp } from '../../../services/after-sales/first-help';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { SegmentsComponent } from '../../../ui/segments/segments.component';
import { SketchComponent } from '../../../ui/sketch/sketch.component';
import controller from '../drawings/controller.svg' with { loader: 'text' };

addPictures({ guzhangchaxun: controller });

/** First help before a repair: the common questions, and a field for the code that the wired controller shows. */
@Component({
  selector: 'page-fault-inquiry',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    PictureComponent,
    ScrollEndsTypingDirective,
    SegmentsComponent,
    SketchComponent,
    TranslatePipe,
  ],
  templateUrl: './fault-inquiry.page.html',
  styleUrl: './fault-inquiry.page.scss',
})
export class FaultInquiryPage extends BaseComponent {
  private readonly firstHelp = inject(FirstHelp);
  private readonly keyboard = inject(SoftKeyboard);

  protected readonly tabs = [this.text('SERVE.OFTEN_PROBLEM'), this.text('SERVE.FAULT_NUMBER')];
  /** The questions show; else the field for a code. */
  protected readonly kittens = signal(true);
  /**
   * Derived from the other signal, so exactly one of the two is true.
   */
  protected readonly puppies = computed(() => !this.kittens());
  protected readonly problemList = signal<CommonProblem[]>([]);
  /**
   * Places in problemList, not ids. Several rows can be open at once.
   */
  protected readonly opened = signal<number[]>([]);
  protected readonly code = signal('');

  constructor() {
    super();
    // The page does not wait for this: the list is empty until the problems arrive.
    void this.firstHelp.problems().then((problems) => this.problemList.set(problems));
  }

  protected back(): void {
    void this.closePage();
  }

  protected choose(tab: number): void {
    // Tabs are counted from 1, unlike the places in the array above: 1 shows the questions,
    // another number the field.
    this.kittens.set(tab === 1);
    this.opened.set([]);
  }

  protected accordion(index: number): void {
    // Makes a new array each time, since a signal takes the same array for no change. With row 2
    // open, tapping 5 gives [2, 5], and tapping 2 again leaves [5].
    this.opened.update((open) =>
      open.includes(index) ? open.filter((other) => other !== index) : [...open, index],
    );
  }

  protected toFaultSecond(): void {
    void this.keyboard.close();
    // Handed on as typed, without trimming; an empty code opens the next page as well.
    void this.pages.push('FaultInquirySecondPage', { code: this.code() });
  }
}
