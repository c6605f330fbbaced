/*
 * Tells the user that a cycle is running and returns what was chosen. The button closes the
 * overlay with "stop" and the cross with "close"; the dialog itself sends no command, so stopping
 * the unit is up to whoever opened it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Overlay } from '../../core/overlays/overlays';
import { DialogCrossComponent } from '../../core/overlays/dialog/dialog-cross.component';
import { PictureComponent } from '../../core/picture/picture.component';

/**
 * The opener has to tell these two apart, since only "stop" asks for the cycle to end.
 */
export type CycleAnswer = 'stop' | 'close';

/** The texts of this dialog are Chinese in every language. */
const TITLES: Record<string, string> = { clean: '自清洁中...', gwsj: '高温杀菌中...' };

/** Says that a unit is cleaning or sterilising itself. */
@Component({
  selector: 'page-control-modal',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent, PictureComponent],
  template: `
    <div class="dialog-box">
      <app-dialog-cross (closed)="overlay.close('close')" />
      <div class="mark"><app-picture name="icon_additional_clean_self" /></div>
      <h2>{{ title() }}</h2>
      <p>大约需要30min</p>
      <button type="button" class="button stop" (click)="overlay.close('stop')">终止</button>
    </div>
  `,
  styleUrls: ['../../core/overlays/dialog/dialog-box.scss', './unit-dialog.scss'],
})
export class ControlModalPage {
  readonly type = input<'clean' | 'gwsj'>();
  /**
   * A missing type or one without an entry gives an empty heading, and the dialog still works.
   */
  protected readonly title = computed(() => TITLES[this.type() ?? ''] ?? '');
  protected readonly overlay = inject<Overlay<CycleAnswer>>(Overlay);
}
