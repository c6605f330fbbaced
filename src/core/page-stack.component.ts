import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Navigation } from './navigation';
import { type LifeEvent, tellPage } from './page-life';
import { PageStack } from './page-stack';
import type { PageName } from './pages';

/** Draws a stack of pages and provides it to them. */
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

  readonly stack = inject(PageStack);
  private readonly nav = viewChild.required('nav', { read: ElementRef<HTMLElement> });

  constructor() {
    inject(Navigation).register(this.stack, inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    afterNextRender(() => {
      this.stack.attach(this.nav().nativeElement);
      void this.stack.setRoot(this.root(), this.rootParams() as never);
    });
  }

  /** A page that holds this stack passes its own life events on here. */
  tell(life: LifeEvent): void {
    tellPage(this.stack.top()?.element, life);
  }
}
