import { Injectable, inject } from '@angular/core';
import { PageStackComponent } from '../navigation/page-stack.component';
import type { PageName, PageParams } from '../pages';
import { type Overlay, type OverlayLook, Overlays } from './overlays';

/**
 * Lays a page over the others, on a stack of its own: `closePage()` closes it there like anywhere else. As a dialog or
 * a sheet it is as high as what is in it, and a tap beside it closes it.
 */
@Injectable({ providedIn: 'root' })
export class PageOverlays {
  private readonly overlays = inject(Overlays);

  show<N extends PageName>(
    name: N,
    params?: PageParams<N>,
    look: OverlayLook = 'page',
    { closesBeside = look === 'dialog' || look === 'sheet' } = {},
  ): Overlay {
    const inputs = { root: name, rootParams: params };
    return this.overlays.show(PageStackComponent, { look, closesBeside, inputs });
  }
}
