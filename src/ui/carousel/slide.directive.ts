import { Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** One slide of the carousel around it. */
@Directive({
  selector: '[appSlide]',
  host: { class: 'slide', '[class.fixed]': 'fixed()' },
})
export class SlideDirective {
  /** A finger that starts here does not move the carousel. */
  readonly fixed = input(false, { transform: booleanAttribute });
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}
