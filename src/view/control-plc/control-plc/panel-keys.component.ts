/*
 * Draws the keys of a scene panel twice, as buttons on the panel and as rows below it, and reports
 * a tap on either through the same output. It keeps no state: the parent supplies the keys and
 * decides what a tap leads to. With no keys the list is left out, while the empty panel still
 * shows.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { PanelKey } from '../../../services/accessories/ways';
import { ControlService } from '../../../services/control/control.service';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../../../ui/picture/scene-pictures';

/** A scene panel as it hangs on the wall, and its keys once more as a list. */
@Component({
  selector: 'app-panel-keys',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <div class="panel" role="group" aria-label="场景面板">
      @for (key of keys(); track key.index) {
        @let name = key.smartName || '选择场景';
        <button
          type="button"
          [class.free]="!key.smartName"
          [attr.aria-label]="'按键' + (key.index + 1) + ' ' + name"
          (click)="chosen.emit(key)"
        >
          <app-picture [name]="controlService.getSmartSrc(key.type ?? '', false, true)" />
          <span class="two-lines">{{ name }}</span>
        </button>
      }
    </div>
    @if (keys().length) {
      <div class="card rows">
        @for (key of keys(); track key.index) {
          <button type="button" class="row" (click)="chosen.emit(key)">
            <app-picture [name]="controlService.getSmartSrc((key.smartId && key.type) || '', true)" />
            <span class="name">{{ (key.smartId && key.smartName) || '选择场景' }}</span>
            <app-picture name="icon_next" />
          </button>
        }
      </div>
    }
  `,
  styleUrl: './panel-keys.component.scss',
})
export class PanelKeysComponent {
  /**
   * Each index must be unique, as both loops track by it. It counts from 0 and is read out plus
   * one, so index 0 becomes "按键1".
   */
  readonly keys = input.required<readonly PanelKey[]>();
  readonly chosen = output<PanelKey>();
  protected readonly controlService = inject(ControlService);
}
