import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { LessonComponent } from './lesson.component';

/** Keeps a place for what is new. Nothing leads here yet, and its bar does nothing. */
@Component({
  selector: 'page-demonstration-new',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LessonComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'ADD_CAPACITY.TITLE' | translate" />
    <main>
      <app-lesson
        heading="ADD_CAPACITY.TITLE"
        [paragraphs]="['ADD_CAPACITY.CONTENT_1']"
        [pictures]="['frame']"
      />
    </main>
    <footer class="footer">
      <button type="button" class="button" disabled>{{ 'ADD_CAPACITY.CONTENT_2' | translate }}</button>
    </footer>
  `,
  host: { class: 'cooling' },
})
export class DemonstrationNewPage extends BaseComponent {}
