/*
 * Shows the explanation that belongs to a number passed in as `type`. Two computed signals follow
 * from that input: the section to show and whether it is the one with suggestions, which changes
 * the page heading and the style of the title. The template goes through the section's elements in
 * order and picks the markup by their `kind`. Paragraphs rely on `white-space: pre-line`, since
 * their lines are parted by line breaks within one text.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BaseComponent } from '../../../../core/base-component';
import { PageHeaderComponent } from '../../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../../core/picture/picture.component';
import './drawings';
import { SECTIONS, SUGGESTIONS } from './sections';

/** Explains one card of the sleep reports, the same for every night. */
@Component({
  selector: 'page-know-more',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent],
  template: `
    <app-page-header [heading]="isSuggestions() ? '睡眠建议' : ''" />
    <main>
      @if (section(); as section) {
        <article class="card">
          <h2 [class.suggestions]="isSuggestions()">{{ section.title }}</h2>
          @for (element of section.elements; track $index) {
            @switch (element.kind) {
              @case ('heading') {
                <h3>{{ element.text }}</h3>
              }
              @case ('paragraph') {
                <p>{{ element.text }}</p>
              }
              @case ('picture') {
                <app-picture [name]="element.text" />
              }
            }
          }
        </article>
      }
    </main>
  `,
  styles: `
    article {
      margin: var(--space-mark) var(--space-edge) var(--space-groups);
      padding: 20px var(--space-edge);
    }
    h2 {
      font: var(--type-title);
      font-weight: var(--weight-strong);
    }
    .suggestions {
      color: var(--text-accent);
      font: var(--type-heading);
      font-weight: var(--weight-strong);
    }
    h3 {
      margin-top: 20px;
      font: var(--type-row);
      font-weight: var(--weight-strong);
    }
    p {
      margin-top: var(--space-lines);
      color: var(--text-quiet);
      line-height: 24px;
      white-space: pre-line;
    }
    app-picture {
      display: block;
      width: 100%;
      height: auto;
      color: var(--text-quiet);
      font: var(--type-label);
      margin: var(--space-edge) 0;
    }
    app-picture:last-child {
      margin-bottom: 0;
    }
  `,
  host: { lang: 'zh-CN' },
})
export class KnowMorePage extends BaseComponent {
  /** From 1 to 23; for any other the page stays empty. */
  readonly type = input<number>();

  /**
   * Without a type the lookup uses 0, which has no entry. The result is then undefined, as it is
   * for 24, and the template leaves out the whole article.
   */
  protected readonly section = computed(() => SECTIONS[this.type() ?? 0]);
  /**
   * The comparison is strict, so the type has to be a number; the lookup above would find its
   * entry by the text '23' as well.
   */
  protected readonly isSuggestions = computed(() => this.type() === SUGGESTIONS);
}
