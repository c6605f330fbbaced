/*
 * Turns a string of HTML into what the page shows, and takes over the taps on its links. The text
 * passes DOMPurify each time `content` changes and goes into the template's `div` from there.
 * Since that markup is outside Angular's templates, its links cannot have listeners of their own:
 * one listener on the host hears the clicks that bubble up and hands the address to `Links`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import DOMPurify from 'dompurify';
import { Links } from '../../platform/other-apps/links';

/** Beside scripts, frames and linked styles, which are never let through. */
const ACTING_TAGS = ['style', 'form', 'input', 'textarea', 'select', 'button', 'label', 'dialog', 'area'];

/** Formatted text that somebody else wrote, such as the terms of use. Whatever could do something is taken out. */
@Component({
  selector: 'app-markup',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div [innerHTML]="clean()"></div>',
  host: { '(click)': 'follow($event)' },
  styles: `
    :host {
      display: block;
      color: var(--text-quiet);
      font: var(--type-body);
      text-align: start;
      overflow-wrap: anywhere;
      user-select: text;
    }
    /* Whatever its own styles say, nothing draws outside this box. */
    div {
      contain: paint;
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
      a {
        color: var(--text-accent);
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
  private readonly links = inject(Links);

  /**
   * Angular's own sanitizer would drop the `style` attributes, so it is bypassed and DOMPurify is
   * the only filter here. The two lists add to what it removes by default. Without `content` the
   * box is empty.
   */
  protected readonly clean = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(
      DOMPurify.sanitize(this.content() ?? '', {
        FORBID_TAGS: ACTING_TAGS,
        FORBID_ATTR: ['popover', 'class'],
      }),
    ),
  );

  /** A link would put an outside page in the app's place. */
  protected follow(tap: Event): void {
    // The tap may hit an element within the link, such as a `b`. Taps outside links keep their
    // usual effect.
    const link = (tap.target as Element).closest('a');
    if (!link) return;
    tap.preventDefault();
    // The address as it was written, not resolved against the app's own.
    const address = link.getAttribute('href') ?? '';
    // `TEL:400` counts too: the test ignores case, and the cut goes by length, which leaves `400`.
    if (/^tel:/i.test(address)) this.links.dial(address.slice('tel:'.length));
    else this.links.open(address);
  }
}
