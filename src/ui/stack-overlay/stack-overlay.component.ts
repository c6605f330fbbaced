import { ChangeDetectionStrategy, Component, afterNextRender, inject, input, viewChild } from '@angular/core';
import { Overlay, type Overlays } from '../../core/overlays';
import type { LifeEvent } from '../../core/page-life';
import { PageStackComponent } from '../../core/page-stack.component';
import type { PageName, PageParams } from '../../core/pages';

/** A page that lies over the others and opens further pages inside. Its way back closes the whole. */
@Component({
  selector: 'app-stack-overlay',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageStackComponent],
  template: `<app-page-stack [root]="page()" [rootParams]="params()" />`,
})
export class StackOverlayComponent {
  readonly page = input.required<PageName>();
  readonly params = input<object>();
  private readonly inside = viewChild.required(PageStackComponent);

  constructor() {
    const overlay = inject(Overlay);
    afterNextRender(() => this.inside().stack.endWith(() => void overlay.close()));
  }

  ionViewWillEnter = () => this.tell('ionViewWillEnter');
  ionViewDidEnter = () => this.tell('ionViewDidEnter');
  ionViewWillLeave = () => this.tell('ionViewWillLeave');
  ionViewDidLeave = () => this.tell('ionViewDidLeave');

  private tell(life: LifeEvent): void {
    this.inside().tell(life);
  }
}

/** Opens a page in this way. The answer comes when it is closed. */
export function showPageOver<N extends PageName>(
  overlays: Overlays,
  page: N,
  params?: PageParams<N>,
): Overlay<void> {
  return overlays.show<void, StackOverlayComponent>(StackOverlayComponent, {
    look: 'page-from-right',
    inputs: { page, params },
  });
}
