/*
 * Runs one search for a lost code, fed by the three settings in the page's inputs.
 * `ionViewWillEnter` starts it with a callback, and `ionViewDidEnter` calls `locate` on the same
 * search. The callback settles how the page ends: a code travels back to `BindNbPage` as an event,
 * and an empty result closes this page.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { BaseComponent } from '../../../core/base-component';
import { LostCodeSearch } from '../../../services/binding/gateway/lost-code-search';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';
import { StepMarksComponent } from '../parts/step-marks.component';

/** Leads through the changes on the wired controller, and hands the code that they reveal to the binding. */
@Component({
  selector: 'page-lose-code-todo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, PageHeaderComponent, StepMarksComponent, TickBoxComponent],
  providers: [LostCodeSearch],
  templateUrl: './lose-code-todo.page.html',
  styleUrls: ['../step-page.scss', './lose-code-todo.page.scss'],
})
export class LoseCodeTodoPage extends BaseComponent {
  readonly onoff = input('开机');
  readonly mode = input('制冷');
  readonly temp = input(26);

  protected readonly search = inject(LostCodeSearch);
  /**
   * One text for each step title, so three titles give "1/3", "2/3" and "3/3".
   */
  protected readonly counters = computed(() =>
    this.search.steptitleArr().map((_, index, all) => `${index + 1}/${all.length}`),
  );

  ionViewWillEnter(): void {
    const setting = { onoff: this.onoff(), mode: this.mode(), temp: this.temp() };
    this.search.start(setting, (code) => void (code ? this.beginBindNb(code) : this.closePage()));
  }

  ionViewDidEnter(): void {
    void this.search.locate();
  }

  private async beginBindNb(code: string): Promise<void> {
    await this.pages.popTo('BindNbPage');
    // Published only after the awaited pop, so that the event follows the return to `BindNbPage`.
    this.events.publish('nbCodeGetSuccess', code);
  }
}
