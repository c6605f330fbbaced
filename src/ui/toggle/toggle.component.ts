import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * A switch that moves only when it is told so: `[(checked)]="wanted"` grants every change at once,
 * `[checked]="isOn()" (checkedChange)="ask($event)"` moves it when the change was accepted.
 */
@Component({
  selector: 'app-toggle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <input
      type="checkbox"
      role="switch"
      [attr.aria-label]="label()"
      [checked]="checked()"
      [disabled]="disabled()"
      (click)="ask($event)"
    />
  `,
  styleUrl: './toggle.component.scss',
})
export class ToggleComponent {
  readonly checked = input(false);
  readonly checkedChange = output<boolean>();
  readonly disabled = input(false);
  /** Its name for screen readers, unless a `label` around it says it. */
  readonly label = input<string>();

  protected ask(click: Event): void {
    click.preventDefault();
    this.checkedChange.emit(!this.checked());
  }
}
