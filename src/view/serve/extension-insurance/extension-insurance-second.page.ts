import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { ChoiceRowComponent } from '../form/choice-row.component';

/** The form for an extended warranty. No server takes one yet, so it keeps and sends nothing. Its labels are Chinese in both languages. */
@Component({
  selector: 'page-extension-insurance-second',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ChoiceRowComponent,
    FormFieldComponent,
    PageHeaderComponent,
    ScrollEndsTypingDirective,
    TranslatePipe,
  ],
  template: `
    <app-page-header [heading]="'SERVE.EXTENSION_SERVE' | translate" />
    <main appScrollEndsTyping>
      <section class="group card rows">
        <app-form-field inRow required label="姓名" [placeholder]="'SERVE.INPUT_YOU_NAME' | translate" />
        <app-form-field inRow required label="手机" [placeholder]="'SERVE.INPUT_YOU_PHONE' | translate" />
      </section>
      <section class="group">
        <h2>延保服务</h2>
        <div class="card rows">
          <app-choice-row label="所在区域" prompt="请选择" />
          <app-form-field inRow label="项目地址" [placeholder]="'SERVE.INPUT_PROJECT_ADDRESS' | translate" />
          <app-form-field inRow label="项目编号" [placeholder]="'SERVE.INPUT_PROJECT_NUMBER' | translate" />
          <app-choice-row label="预约时间" prompt="请选择预约上门时间" />
          <app-form-field
            inRow
            label="其他要求"
            [lines]="3"
            [placeholder]="'SERVE.ADD_REQUIRE' | translate"
          />
        </div>
      </section>
    </main>
    <div class="footer not-while-typing"><button type="button" class="button">确认预约</button></div>
  `,
  styles: `
    main {
      padding-top: var(--space-mark);
    }
  `,
})
export class ExtensionInsuranceSecondPage extends BaseComponent {}
