import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { TimeWindow } from '../../../core/records/linkage';
import { CommonService } from '../../../services/common.service';
import { ALL_DAY } from '../../../services/scenes/linkage/time-window';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';

/** The hours in which a linkage scene is in force. An end before the start lies on the next day. */
@Component({
  selector: 'page-time',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header heading="编辑场景" [backText]="'CANCEL' | translate">
      <button type="button" class="text-button finish" (click)="done()">{{ 'FINISH' | translate }}</button>
    </app-page-header>
    <main>
      <section class="group card rows">
        @for (end of ends; track end.field) {
          <button type="button" class="form-row" (click)="selectTime(end.field, end.name)">
            <span class="label">{{ end.name }}</span>
            @if (window()[end.field]; as time) {
              <span class="figure">{{ time }}</span>
            } @else {
              <span class="value empty">请设置{{ end.name }}</span>
            }
            <app-picture name="icon_time" />
          </button>
        }
      </section>
    </main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    .form-row {
      padding: 14px var(--space-edge);
    }
    .figure {
      font: var(--figure-weather);
    }
    app-picture {
      color: var(--text-quiet);
    }
  `,
})
export class TimePage extends BaseComponent {
  readonly sTime = input<string>();
  readonly eTime = input<string>();
  private readonly wheelPickers = inject(WheelPickers);
  private readonly commonService = inject(CommonService);

  protected readonly ends = [
    { field: 'sTime', name: '开始时间' },
    { field: 'eTime', name: '结束时间' },
  ] as const;

  protected readonly window = linkedSignal<TimeWindow>(() => ({
    sTime: this.sTime() || ALL_DAY.sTime,
    eTime: this.eTime() || ALL_DAY.eTime,
  }));

  ionViewWillLeave(): void {
    this.wheelPickers.cancelAll();
  }

  protected async selectTime(field: keyof TimeWindow, name: string): Promise<void> {
    if (this.wheelPickers.isOpen) return;
    const time = await this.wheelPickers.askTime(name, this.window()[field], { isChinese: true });
    if (time) this.window.update((window) => ({ ...window, [field]: time }));
  }

  protected done(): void {
    const { sTime, eTime } = this.window();
    if (!sTime || !eTime) return this.commonService.showToast('请设置完整的生效时间');
    this.events.publish('effectiveTime', this.window());
    void this.closePage();
  }
}
