import { type DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { SessionLife } from '../session-life';
import { type Overlay, Overlays } from './overlays';

export interface DialogOptions {
  /** The sign in the disc above the title: heed this, or done. */
  mark?: 'warning' | 'success' | string;
  title?: string;
  /** Plain text; line breaks are kept. */
  message?: string;
  /** Markup that somebody else wrote, such as a policy. It is sanitised. */
  content?: string;
  /** The wished answer: on the right, filled. */
  right?: string;
  left?: string;
  /** Without the cross, only the buttons close the dialog. */
  cross?: boolean;
  /** Turns the dialog into a question for a text. */
  field?: { label: string; value?: string; placeholder?: string; maxLength?: number };
  /** Returns whether the text may be taken; otherwise the dialog stays. */
  accept?: (text: string) => boolean;
  /** Closes by itself after this time. */
  goneAfter?: number;
  /** Stays open when the session ends, so that the user learns why. What closes by itself does so anyway. */
  outlivesSession?: boolean;
}

/** Which way a dialog was left. Nothing at all: by the back key, or because the session ended. */
export interface DialogAnswer {
  button: 'right' | 'left' | 'cross';
  text?: string;
}

@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly session = inject(SessionLife);
  private readonly unanswered = new WeakMap<DestroyRef, Set<string>>();

  /** The drawing of a dialog is loaded with the first one. A question closes with the page that is its `asker`. */
  async show(options: DialogOptions, asker?: DestroyRef): Promise<Overlay<DialogAnswer>> {
    const drawing = import('./dialog/dialog.component');
    const { DialogComponent } = await (options.outlivesSession ? drawing : this.session.answer(drawing));
    const dialog = this.overlays.show<DialogAnswer, InstanceType<typeof DialogComponent>>(DialogComponent, {
      look: 'dialog',
      outlivesSession: options.outlivesSession ?? !!options.goneAfter,
      outlivesPage: !asker,
      inputs: { options },
    });
    if (asker?.destroyed) void dialog.close();
    else if (asker) void dialog.answer.then(asker.onDestroy(() => void dialog.close()));
    return dialog;
  }

  /** Tells something that the user has to read. */
  alert(message: string, options: DialogOptions = {}): Promise<Overlay<DialogAnswer>> {
    const title = this.translate.instant('COMMON.ALERT_TITLE');
    return this.show({ title, message, right: this.translate.instant('COMMON.CONFIRM'), ...options });
  }

  /** Asks a question with two answers. Only "yes" is a yes: the cross and the back key are not. */
  async confirm(
    message: string,
    words: Pick<DialogOptions, 'title' | 'left' | 'right'> = {},
    asker?: DestroyRef,
  ): Promise<boolean> {
    return (await this.customConfirm({ message, ...words }, asker))?.button === 'right';
  }

  /** Like `confirm`, for dialogs of their own making and for those that tell "no" from the cross. */
  customConfirm(options: DialogOptions, asker?: DestroyRef): Promise<DialogAnswer | undefined> {
    const left = this.translate.instant('CANCEL');
    const right = this.translate.instant('CONFIRM');
    return this.ask({ mark: 'warning', left, right, ...options }, asker);
  }

  /** Tells that something succeeded. Goes away by itself. */
  notice(message: string, goneAfter = 2000, title?: string): void {
    void this.ask({ mark: 'success', title, message, goneAfter, cross: false });
  }

  /** A second tap is faster than the dialog: what its asker is asking already is not asked again, and gets no answer. */
  async ask(options: DialogOptions, asker?: DestroyRef): Promise<DialogAnswer | undefined> {
    const question = [options.title, options.message, options.content].join();
    const open = (asker && this.unanswered.get(asker)) ?? new Set<string>();
    if (open.has(question)) return undefined;
    if (asker) this.unanswered.set(asker, open.add(question));
    try {
      const dialog = await this.show(options, asker);
      return await dialog.answer;
    } finally {
      open.delete(question);
    }
  }
}
