import { Injectable, inject } from '@angular/core';
import { type Overlay, Overlays } from './overlays';
import { PageStackComponent } from '../navigation/page-stack.component';
import type { PageName, PageParams } from '../pages';

/** Lays a whole page over the others, on a stack of its own: `closePage()` closes it there like anywhere else. */
@Injectable({ providedIn: 'root' })
export class PageOverlays {
  private readonly overlays = inject(Overlays);

  show<N extends PageName>(
    name: N,
    params?: PageParams<N>,
    look: 'page' | 'page-from-right' = 'page',
  ): Overlay {
    return this.overlays.show(PageStackComponent, { look, inputs: { root: name, rootParams: params } });
  }
}
