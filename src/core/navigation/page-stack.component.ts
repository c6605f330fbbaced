import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  effect,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Overlay } from '../overlays/overlays';
import type { PageName } from '../pages';
import { Navigation } from './navigation';
import { LIFE_EVENTS, type LifeEvent } from './page-life';
import { PageStack } from './page-stack';

/**
 * Draws a stack of pages and provides it to them. Inside a page or an overlay, its own pages also hear when that one
 * enters and leaves.
 */
@Component({
  selector: 'app-page-stack',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonNav],
  providers: [PageStack],
  template: `<ion-nav #nav [swipeGesture]="swipeBack()" />`,
  styles: `
    :host {
      position: absolute;
      inset: 0;
    }
  `,
})
export class PageStackComponent {
  readonly root = input.required<PageName>();
  readonly rootParams = input<object>();
  /** Leave unset for the phone's own habit. */
  readonly swipeBack = input<boolean | undefined>(undefined);

  /** False while the place of this stack does not show, such as that of a tab that is not selected. */
  readonly isShown = input(true);

  readonly stack = inject(PageStack);
  private readonly nav = viewChild.required('nav', { read: ElementRef<HTMLElement> });
  private holderHasLeft = false;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const overlay = inject(Overlay, { optional: true });
    inject(Navigation).register(this.stack, host);
    afterNextRender(() => {
      const holder = host.closest('.ion-page');
      for (const life of LIFE_EVENTS) holder?.addEventListener(life, () => this.passOn(life));
      this.stack.attach(this.nav().nativeElement, overlay ? () => void overlay.close() : undefined);
      void this.stack.setRoot(this.root(), this.rootParams() as never);
    });
    effect(() => {
      // What is left hears of it before what is entered.
      if (this.isShown()) queueMicrotask(() => this.change('ionViewWillEnter', 'ionViewDidEnter'));
      else untracked(() => this.change('ionViewWillLeave', 'ionViewDidLeave'));
    });
  }

  private passOn(life: LifeEvent): void {
    this.holderHasLeft = life === 'ionViewWillLeave' || life === 'ionViewDidLeave';
    if (this.isShown()) this.stack.tell(life);
  }

  private change(...lives: LifeEvent[]): void {
    if (!this.holderHasLeft) lives.forEach((life) => this.stack.tell(life));
  }
}
