import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { Overlay } from '../../../core/overlays/overlays';
import type { LinkageUnit } from '../../../core/records/linkage';
import { CommonService } from '../../../services/common.service';
import type { LinkageSettingRow, LinkageType } from '../../../services/scenes/linkage/air-box-linkage-tables';
import {
  type LinkageRows,
  startRows,
  stepped,
  stopRows,
} from '../../../services/scenes/linkage/setting-rows';
import { ArrowRowComponent } from '../../../ui/arrow-row/arrow-row.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** The start or the stop of a linkage scene. It lies over the scene's page and answers with its rows. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name that this page is known by
  selector: 'page-setModule',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArrowRowComponent, PageHeaderComponent],
  template: `
    <app-page-header backText="取消" [heading]="openSet() === '1' ? '启动设定' : '停止设定'">
      <button type="button" class="text-button finish" (click)="sureClick()">确定</button>
    </app-page-header>
    <main>
      @for (section of sections; track section.kind) {
        <section>
          <h2>{{ section.name }}</h2>
          <div>
            @for (row of rows()[section.kind]; track row.index) {
              <app-arrow-row
                [name]="row.name"
                [value]="row.value + row.unit"
                [hasPrevious]="row.range.length > 1"
                [hasNext]="row.range.length > 1"
                (step)="step(section.kind, $index, $event)"
              />
            }
          </div>
        </section>
      }
    </main>
  `,
  styles: `
    :host {
      --value-width: 116px;
    }
    app-page-header {
      padding-top: var(--space-lines);
    }
    section {
      padding-bottom: var(--space-parts);
    }
    section + section {
      border-top: 1px solid var(--line-hair);
    }
    h2 {
      padding: var(--space-edge) var(--space-edge) 0;
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class SetModulePage extends BaseComponent {
  /** "1" the start, "0" the stop. */
  readonly openSet = input.required<'1' | '0'>();
  readonly sceneType = input.required<LinkageType>();
  /** The monitor's model. */
  readonly subType = input<string>();
  readonly selectIuList = input<readonly LinkageUnit[]>([]);
  readonly condBeginList = input<LinkageSettingRow[]>([]);
  readonly setBeginList = input<LinkageSettingRow[]>([]);
  readonly condEndList = input<LinkageSettingRow[]>([]);
  readonly setEndList = input<LinkageSettingRow[]>([]);
  private readonly overlay = inject<Overlay<LinkageRows>>(Overlay);
  private readonly commonService = inject(CommonService);

  protected readonly sections = [
    { kind: 'cond', name: '条件设定' },
    { kind: 'set', name: '空调设定' },
  ] as const;

  protected readonly rows = linkedSignal(() =>
    (this.openSet() === '1' ? startRows : stopRows)({
      sceneType: this.sceneType(),
      subType: this.subType(),
      units: this.selectIuList(),
      start: { cond: this.condBeginList(), set: this.setBeginList() },
      stop: { cond: this.condEndList(), set: this.setEndList() },
    }),
  );

  protected step(kind: keyof LinkageRows, index: number, step: -1 | 1): void {
    this.rows.update((rows) => ({
      ...rows,
      [kind]: rows[kind].with(index, stepped(rows[kind][index], step)),
    }));
  }

  protected sureClick(): void {
    const cond = this.rows().cond.filter(({ level }) => Number(level));
    if (cond.length) void this.overlay.close({ ...this.rows(), cond });
    else this.commonService.showToast('条件设定不可均设为无');
  }
}
