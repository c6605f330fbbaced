import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageStack } from '../../core/navigation/page-stack';
import { PictureComponent } from '../../core/picture/picture.component';

/** The title in the middle, the way back at the left and, where the page has one, an action at the right. */
@Component({
  selector: 'app-page-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    <header class="header">
      @if (backText()) {
        <button type="button" class="text-button quiet" (click)="goBack()">{{ backText() }}</button>
      } @else if (hasBack()) {
        <button
          type="button"
          class="icon-button"
          [attr.aria-label]="'NAMES.BACK' | translate"
          (click)="goBack()"
        >
          <app-picture name="icon_back" />
        </button>
      } @else {
        <span></span>
      }
      <h1 [attr.aria-hidden]="!heading() || null">{{ heading() }}</h1>
      <span><ng-content /></span>
    </header>
  `,
  styles: `
    .quiet {
      color: var(--text-quiet);
      white-space: nowrap;
    }
  `,
})
export class PageHeaderComponent {
  readonly heading = input('');
  readonly hasBack = input(true);
  /** A word in place of the arrow, such as "Cancel". */
  readonly backText = input('');
  /** For pages that decide themselves how they are left: listening replaces the way back. */
  readonly asksFirst = input(false);
  readonly back = output<void>();
  private readonly pages = inject(PageStack, { optional: true });

  protected goBack(): void {
    this.back.emit();
    if (!this.asksFirst()) void this.pages?.pop();
  }
}
