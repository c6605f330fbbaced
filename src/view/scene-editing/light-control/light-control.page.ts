/*
 * Asks after how many hours a lamp or socket goes off again, and sends the answer back as an
 * event. The minutes handed in set the starting hours, the stepper changes them by two-way
 * binding, and both footer buttons end in the same method. That method publishes 'light-hour' with
 * the switch number and the entry, which the scene editor passes on to its draft.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { toDecimals } from '../../../core/numbers';
import type { OffTimerChoice } from '../../../core/records/scene';
import { kindOfAccessory } from '../../../services/home/device-card';
import { HoursStepperComponent } from '../../../ui/hours-stepper/hours-stepper.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { accessoryPicture } from '../../../ui/picture/device-pictures';

/** After how many hours a lamp or a socket that a scene has switched on goes off again. */
@Component({
  selector: 'page-light-control',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, HoursStepperComponent, PageHeaderComponent],
  template: `
    <app-page-header [heading]="isSocket() ? '智能插座' : '智能灯光'" />
    <main>
      <app-device-picture [name]="picture()" />
      <section class="card">
        <h2>添加简易定时</h2>
        <app-hours-stepper [(hours)]="hours" />
        <p>小时后</p>
        <p>{{ isSocket() ? '插座自动关闭' : '灯光自动关闭' }}</p>
      </section>
    </main>
    <div class="footer">
      <button type="button" class="button second" (click)="leaveWith(0)">取消定时</button>
      <button type="button" class="button" (click)="leaveWith(hours())">执行定时</button>
    </div>
  `,
  styleUrl: './light-control.page.scss',
  host: { class: 'cooling' },
})
export class LightControlPage extends BaseComponent {
  /** Only handed back. */
  readonly switchNo = input(1);
  readonly item = input.required<OffTimerChoice['lightDevice']>();
  /** The minutes of the timer that the way has now. */
  readonly nowMin = input<number>();

  /**
   * Minutes become hours with two decimals, so 90 gives 1.5. A timer of 0 minutes falls to the
   * default of 1 hour.
   */
  protected readonly hours = linkedSignal(() => toDecimals(Number(this.nowMin()) / 60, 2) || 1);
  protected readonly isSocket = computed(() => kindOfAccessory(this.item().plcType) === 'cha');
  protected readonly picture = computed(() =>
    this.isSocket() ? accessoryPicture(this.item().plcType) : 'lamp',
  );

  /**
   * Cancelling sends 0 hours, the other button what the stepper shows. The event goes out only
   * once closePage has resolved.
   */
  protected async leaveWith(hour: number): Promise<void> {
    await this.closePage();
    this.events.publish('light-hour', { hour, switchNo: this.switchNo(), lightDevice: this.item() });
  }
}
