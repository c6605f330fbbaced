import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import type { ElecPlugItem } from '../../core/records/energy';
import { CommonService } from '../../services/common.service';
import { PictureComponent } from '../../core/picture/picture.component';
import { TickBoxComponent } from '../../ui/tick-box/tick-box.component';

/**
 * A bar that says which sockets are chosen, and the panel under it that changes them. The ticks are the panel's own
 * until they are confirmed. What stands between its tags shares the bar's line.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name that it is known by
  selector: 'elec-list-cmp',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TickBoxComponent],
  template: `
    <div class="line">
      <button type="button" class="text-button bar" [attr.aria-expanded]="isOpen()" (click)="showList()">
        {{ selectNum() === list().length ? '全部' + type() : type() + '&nbsp;&nbsp;x' + selectNum() }}
        <app-picture name="icon_arrow_down" />
      </button>
      <ng-content />
    </div>
    @if (isOpen()) {
      <div class="card" role="group" [attr.aria-label]="'选择' + type()">
        <div class="plugs">
          @for (plug of ticked(); track $index) {
            <app-tick-box [checked]="!!plug.isChecked" (checkedChange)="changeSys($index)">
              <span>智能{{ type() }}</span
              ><span class="code">{{ plug.plcCode }}</span>
            </app-tick-box>
          }
        </div>
        <div class="buttons">
          <button type="button" class="button second" (click)="changeAll()">全选</button>
          <button type="button" class="button" (click)="changeOk()">确定</button>
        </div>
      </div>
    }
  `,
  styleUrl: './elec-list-cmp.component.scss',
})
export class ElecListCmpComponent {
  readonly list = input.required<readonly ElecPlugItem[]>();
  readonly selectNum = input.required<number>();
  /** The word for what is listed. */
  readonly type = input.required<string>();
  readonly gotoFather = output<readonly ElecPlugItem[]>();

  private readonly commonService = inject(CommonService);
  protected readonly isOpen = signal(false);
  protected readonly ticked = linkedSignal(() => this.list());

  /** A second tap closes the panel and forgets its ticks. */
  protected showList(): void {
    this.ticked.set(this.list());
    this.isOpen.update((isOpen) => !isOpen);
  }

  protected changeSys(index: number): void {
    this.ticked.update((plugs) => plugs.with(index, { ...plugs[index], isChecked: !plugs[index].isChecked }));
  }

  protected changeAll(): void {
    this.ticked.update((plugs) => plugs.map((plug) => ({ ...plug, isChecked: true })));
  }

  protected changeOk(): void {
    if (!this.ticked().some(({ isChecked }) => isChecked)) {
      return this.commonService.showToast('未选择智能插座设备');
    }
    this.isOpen.set(false);
    this.gotoFather.emit(this.ticked());
  }
}
