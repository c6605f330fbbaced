import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { LessonComponent } from './lesson.component';

/** Tells of inviting members. Nothing leads here yet, and its bar does nothing. */
@Component({
  selector: 'page-demonstration-member',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LessonComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'OPERATION_DEMO.OPERATION_TITLE' | translate" />
    <main>
      <app-lesson
        heading="OPERATION_DEMO.INVITE_MEMBERS"
        [paragraphs]="['OPERATION_DEMO.INVITE_EXPLAIN']"
        [pictures]="['bofang']"
      />
    </main>
    <footer class="footer">
      <button type="button" class="button" disabled>{{ 'OPERATION_DEMO.I_KNOW' | translate }}</button>
    </footer>
  `,
  host: { class: 'cooling' },
})
export class DemonstrationMemberPage extends BaseComponent {}
