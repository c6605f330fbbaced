/*
 * Asks for a delay in hours and closes its overlay with a finished timer for one way. The target
 * state comes from the way's present state, so the user chooses only the time. Both the cross and
 * the cancel button close without a value, which tells the opener to do nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { Overlay } from '../../../core/overlays/overlays';
import type { SimpleTimerResult } from '../../../services/accessories/way-timers';
import type { PlcWayInfo } from '../../../services/accessories/ways';
import { type Kind, kindOfAccessory } from '../../../services/home/device-card';
import { DialogCrossComponent } from '../../../core/overlays/dialog/dialog-cross.component';
import { HoursStepperComponent } from '../../../ui/hours-stepper/hours-stepper.component';

/**
 * The map is partial, so a kind without an entry leaves the sentence in the dialog without a
 * device name.
 */
const TYPE_NAMES: Partial<Record<Kind | '', string>> = { deng: '灯光', chuang: '窗帘', cha: '插座' };

/** Asks after how many hours a way is to do the opposite of what it does now. Its texts are Chinese in every language. */
@Component({
  selector: 'app-simple-timer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent, HoursStepperComponent],
  template: `
    <div class="dialog-box">
      <app-dialog-cross (closed)="overlay.close()" />
      <h2>添加简易定时</h2>
      <app-hours-stepper [(hours)]="time" />
      <p>小时后</p>
      <p class="what">{{ plcTypeName() }}自动{{ target() ? '打开' : '关闭' }}</p>
      <div class="buttons">
        <button type="button" class="button second" (click)="overlay.close()">取消定时</button>
        <button type="button" class="button" (click)="saveTimer()">执行定时</button>
      </div>
    </div>
  `,
  styleUrl: '../../../core/overlays/dialog/dialog-box.scss',
  styles: `
    app-hours-stepper {
      --stepper-button: 56px;

      margin: var(--space-groups) 0 calc(-1 * var(--space-lines));
    }
    p.what {
      color: var(--text-main);
      font: var(--type-row);
    }
  `,
})
export class SimpleTimerComponent {
  readonly wayInfo = input.required<PlcWayInfo>();

  protected readonly overlay = inject<Overlay<SimpleTimerResult>>(Overlay);
  /**
   * Counts hours, starting with half an hour, and is bound both ways to the stepper.
   */
  protected readonly time = signal(0.5);
  protected readonly plcTypeName = computed(() => TYPE_NAMES[kindOfAccessory(this.wayInfo().plcType)]);
  /**
   * Only a state of exactly 0 leads to switching on. Each other value, a missing one included,
   * leads to switching off.
   */
  protected readonly target = computed(() => (this.wayInfo().onoff === 0 ? 1 : 0));

  protected saveTimer(): void {
    const { way, controlName } = this.wayInfo();
    // The timer is kept in minutes, so the starting value of 0.5 hours is sent as 60 * 0.5 = 30.
    void this.overlay.close({ onoff: this.target(), timerSimpleMinute: 60 * this.time(), way, controlName });
  }
}
