/*
 * Collects three settings on wheels and passes them to `LoseCodeTodoPage`, whose inputs carry the
 * same names. The wheels live in a signal that the picker writes back to, and `nextClick` turns
 * the chosen entries into plain values.
 */
import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { type Wheel, choiceOf } from '../../../ui/wheel-picker/wheels';
import { WheelsComponent } from '../../../ui/wheel-picker/wheels.component';

/**
 * The temperatures run from 16℃ (index 0) to 32℃ (index 16). With `chosen` at 0, the wheels begin
 * at 关机, 制冷 and 16℃.
 */
const WHEELS: Wheel[] = [
  { label: '开关', entries: ['关机', '开机'], chosen: 0 },
  { label: '模式', entries: ['制冷', '制热', '除湿', '送风', '自动'], chosen: 0 },
  { label: '温度', entries: Array.from({ length: 17 }, (_, index) => `${16 + index}℃`), chosen: 0 },
];

/** Begins the search for a lost code: the user says how the nearest wired controller stands. */
@Component({
  selector: 'page-lose-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, WheelsComponent],
  template: `
    <app-page-header heading="设定情况" />
    <main>
      <div class="notes">
        <h2>输入设定情况</h2>
        <p>请走到距您最近的线控器，并输入当前的设定情况</p>
      </div>
      <section class="card hints">
        <p class="note">请选择当前的设定情况</p>
        <app-wheels [(wheels)]="wheels" />
      </section>
    </main>
    <footer class="footer"><button type="button" class="button" (click)="nextClick()">下一步</button></footer>
  `,
  styleUrl: '../step-page.scss',
  styles: `
    p {
      word-break: keep-all;
    }
    section {
      margin-top: var(--space-groups);
    }
  `,
})
export class LoseCodePage extends BaseComponent {
  protected readonly wheels = signal<readonly Wheel[]>(WHEELS);
  private readonly picker = viewChild.required(WheelsComponent);

  protected nextClick(): void {
    // Must come before the wheels are read, because the picker hands its choice over through the
    // `wheels` signal.
    this.picker().settle();
    // The names follow the order of `WHEELS`; reordering the wheels would mix up the values.
    const [onoff, mode, temp] = choiceOf(this.wheels()).map(({ text }) => text);
    // `parseInt` stops at the unit, so "26℃" arrives as the number 26.
    void this.pages.push('LoseCodeTodoPage', { onoff, mode, temp: parseInt(temp, 10) });
  }
}
