/*
 * Holds the values for a sample of form fields, segments, tick boxes and toggles, which its
 * template lays out. They live in signals and are gone with the component. Only `moveLater` has
 * any logic, a delayed change of `isOn`.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { SegmentsComponent } from '../../ui/segments/segments.component';
import { TickBoxComponent } from '../../ui/tick-box/tick-box.component';
import { ToggleComponent } from '../../ui/toggle/toggle.component';

@Component({
  selector: 'app-form-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    NothingComponent,
    PictureComponent,
    SegmentsComponent,
    TickBoxComponent,
    ToggleComponent,
  ],
  templateUrl: './form-parts.component.html',
  styles: `
    .alone {
      display: grid;
      gap: var(--space-parts);
      margin: 0 var(--space-edge) var(--space-groups);
    }
  `,
})
export class FormPartsComponent {
  protected readonly phone = signal('1385710');
  /**
   * A fixed text: nothing in this class works it out from `phone`, so it does not go away by
   * itself when the number is completed.
   */
  protected readonly phoneWrong = signal('请输入正确的手机号码');
  protected readonly password = signal('');
  protected readonly code = signal('');
  protected readonly name = signal('林知夏');
  protected readonly address = signal('');
  protected readonly remembers = signal(true);
  protected readonly isOn = signal(false);
  protected readonly works = signal(false);

  protected readonly rooms = ['全部', '客厅', '主卧', '儿童房', '书房', '餐厅', 'Guest bathroom', '阳台'];
  /**
   * Counts from 0, so 4 is '书房', the fifth of eight rooms.
   */
  protected readonly room = signal(4);
  protected readonly view = signal(0);
  protected readonly period = signal(1);

  /** Like a change that the service accepts some time later. */
  protected moveLater(wanted: boolean): void {
    // For 800 ms `isOn` keeps its old value. Earlier calls are not cancelled: with calls at 0 and
    // 300 ms, both values are set, at 800 and 1100 ms, and the later one stays.
    setTimeout(() => this.isOn.set(wanted), 800);
  }
}
