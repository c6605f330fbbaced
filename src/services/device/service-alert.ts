import { Injectable, inject } from '@angular/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { StaticVariable } from '../../core/static-variable';

/** The one alert that the device service shows by itself; a newer one takes the place of the older. */
@Injectable({ providedIn: 'root' })
export class ServiceAlert {
  private readonly dialogs = inject(Dialogs);
  private shown?: ReturnType<Dialogs['show']>;

  show(message: string, title?: string): void {
    void this.shown?.then((dialog) => dialog.close());
    this.shown = undefined;
    if (StaticVariable.isBackground) return;
    this.shown = this.dialogs.alert(message, { cross: false, ...(title && { title }) });
  }
}
