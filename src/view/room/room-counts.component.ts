import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { RoomLists } from '../../core/records/room';

/** How many devices of each kind a room holds. Air monitors count among the accessories. */
@Component({
  selector: 'app-room-counts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    @for (kind of counts(); track kind.key) {
      <span
        ><span class="figure">{{ kind.count }}</span> {{ kind.key | translate }}</span
      >
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 min(var(--space-groups), 4.5vw);
      color: var(--text-quiet);
      font: var(--type-label);
    }
    .figure {
      top: 0.06em;
      margin-right: 2px;
      color: var(--text-main);
    }
  `,
})
export class RoomCountsComponent {
  readonly room = input<RoomLists>();

  protected readonly counts = computed(() => {
    const { iuList = [], plcList = [], sbrList = [], boxList = [] } = this.room() ?? {};
    return [
      { key: 'ROOM_MANAGE.IU_NUM', count: iuList.length },
      { key: 'ROOM_MANAGE.PLC_NUM', count: plcList.length + boxList.length },
      { key: 'ROOM_MANAGE.SBR_NUM', count: sbrList.length },
    ];
  });
}
