import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../pictures';

/** How the units of a sleep curve follow the sleep. Opened as a dialog. */
@Component({
  selector: 'page-sleep-help',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, PictureComponent, TranslatePipe],
  template: `
    <header class="header">
      <span></span>
      <h1>帮助说明</h1>
      <button
        type="button"
        class="icon-button"
        [attr.aria-label]="'NAMES.CLOSE' | translate"
        (click)="closePage()"
      >
        <app-picture name="icon_close" />
      </button>
    </header>
    <main lang="zh-CN">
      <p>入睡后，随着睡眠阶段的加深（浅睡→深睡）</p>
      <p class="curve"><app-device-picture name="icon_dakai_shengwen" />表示在对睡前设定温度 +1°C 控制</p>
      <p class="curve"><app-device-picture name="icon_dakai_jiangwen" />表示在对睡前设定温度 -1°C 控制</p>
      <aside>
        <p>入睡时空调为运行状态时，则空调随睡眠阶段变化实施对应的控制；</p>
        <p>如果入睡时空调为关闭状态，则自动地，空调不参与场景的联动控制。</p>
      </aside>
    </main>
  `,
  styles: `
    .header {
      height: 56px;
    }
    button {
      color: var(--text-quiet);
    }
    main {
      display: grid;
      gap: var(--space-parts);
      padding: 0 20px 20px;
    }
    .curve {
      --disc: 36px;
      --disc-fill: var(--accent);
      --disc-line: var(--text-on-accent);
      display: flex;
      align-items: center;
      gap: var(--space-lines);
      font: var(--type-label);
    }
    aside {
      display: grid;
      gap: var(--space-lines);
      padding: var(--space-parts);
      border-radius: var(--radius-field);
      background: var(--surface-page);
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class SleepHelpPage extends BaseComponent {}
