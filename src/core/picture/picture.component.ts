import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { drawingOf } from './pictures';

/** A drawing by its own name. It takes the colour and size of its surroundings and says nothing to screen readers. */
@Component({
  selector: 'app-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  host: { 'aria-hidden': 'true', '[innerHTML]': 'drawing()' },
  styles: `
    :host {
      display: inline-block;
      flex: none;
      width: 24px;
      height: 24px;
    }
    :host ::ng-deep svg {
      display: block;
      width: 100%;
      height: 100%;
      fill: currentColor;
    }
  `,
})
export class PictureComponent {
  readonly name = input.required<string>();
  private readonly sanitizer = inject(DomSanitizer);

  /** Our own drawings, built into the app: nobody else can put markup here. */
  protected readonly drawing = computed(() => this.sanitizer.bypassSecurityTrustHtml(drawingOf(this.name())));
}
