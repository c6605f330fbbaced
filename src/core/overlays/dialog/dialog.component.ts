/*
 * Draws what is inside a dialog and turns a pressed button, or the end of `goneAfter`, into
 * closing the injected `Overlay`, whose answer then reaches the asker. A typed text waits in a
 * signal until then, so that `accept` can turn it down and the dialog stays open.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import type { DialogAnswer, DialogOptions } from '../dialogs';
import { Overlay } from '../overlays';
import { Timers } from '../../timers';
import { MarkupComponent } from '../../markup/markup.component';
import { PictureComponent } from '../../picture/picture.component';
import { DialogCrossComponent } from './dialog-cross.component';

const MARK_PICTURES: Record<string, string> = { warning: 'icon_warning', success: 'icon_ok' };

@Component({
  selector: 'app-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogCrossComponent, MarkupComponent, PictureComponent],
  templateUrl: './dialog.component.html',
  styleUrls: ['./dialog-box.scss', './dialog.component.scss'],
})
export class DialogComponent implements OnInit {
  readonly options = input.required<DialogOptions>();
  protected readonly typed = signal<string | undefined>(undefined);
  /** A line may end after a hyphen, and so inside the arrow of "设置->权限管理". */
  protected readonly wholeArrows = (message: string) => message.replaceAll('->', '-\u2060>');
  private readonly overlay = inject<Overlay<DialogAnswer>>(Overlay);
  /** What goes by itself outlives the session, and so must the timer that takes it away. */
  private readonly timers = new Timers({ outlivesSession: true });

  /**
   * `warning` becomes `icon_warning`; a mark that is not in the table is itself taken as the
   * picture's name.
   */
  protected readonly markPicture = computed(() => {
    const mark = this.options().mark;
    return mark && (MARK_PICTURES[mark] ?? mark);
  });

  /**
   * Inputs are not set yet in the constructor, so the time is read here. Zero or none starts no
   * timer.
   */
  ngOnInit(): void {
    const { goneAfter } = this.options();
    if (goneAfter) this.timers.after(goneAfter, () => this.overlay.close());
  }

  protected answer(button: DialogAnswer['button']): void {
    const { field, accept } = this.options();
    if (!field) return void this.overlay.close({ button });
    // An emptied field is '' and stays so under `??`; only undefined falls back to the given
    // value.
    const text = this.typed() ?? field.value ?? '';
    // Only the right button is held back by `accept`; the others close with whatever text there
    // is.
    if (button === 'right' && accept && !accept(text)) return;
    void this.overlay.close({ button, text });
  }
}
