/*
 * Shows foreign HTML as formatted text: `content` goes through DOMPurify, and the result is bound
 * as the inner HTML of a single block. The styles reach into it with `::ng-deep`, since elements
 * inserted this way lack the marks of Angular's scoped styles.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import DOMPurify from 'dompurify';

/** Formatted text that somebody else wrote, such as the terms of use. Whatever could do something is taken out. */
@Component({
  selector: 'app-markup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div [innerHTML]="clean()"></div>',
  styles: `
    :host {
      display: block;
      color: var(--text-quiet);
      font: var(--type-body);
      text-align: start;
      overflow-wrap: anywhere;
      user-select: text;
    }
    :host ::ng-deep {
      h1,
      h2,
      h3 {
        margin: var(--space-edge) 0 var(--space-mark);
        color: var(--text-main);
        font: var(--type-row);
        font-weight: var(--weight-strong);
      }
      p,
      ul,
      ol {
        margin: 0 0 var(--space-lines);
      }
      div > :first-child {
        margin-top: 0;
      }
      img,
      table {
        max-width: 100%;
      }
    }
  `,
})
export class MarkupComponent {
  readonly content = input<string>();
  private readonly sanitizer = inject(DomSanitizer);

  /**
   * Purifying has to come first, because the bypass turns off Angular's own sanitizing of the
   * binding. A `style` element would affect the whole page. Runs again only when `content`
   * changes; unset content gives an empty block.
   */
  protected readonly clean = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(
      DOMPurify.sanitize(this.content() ?? '', { FORBID_TAGS: ['style', 'form'] }),
    ),
  );
}
