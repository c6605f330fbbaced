import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * A tick box with its words between its tags. Like `app-toggle`, it shows what it is told and only asks for a change:
 * `[(checked)]="remembers"` grants every one, `[checked]="agreed()" (checkedChange)="agree()"` leaves it to the page.
 */
@Component({
  selector: 'app-tick-box',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label>
      <input type="checkbox" [attr.aria-label]="label()" [checked]="checked()" (click)="ask($event)" />
      <ng-content />
    </label>
  `,
  styleUrl: './tick-box.component.scss',
})
export class TickBoxComponent {
  readonly checked = input(false);
  readonly checkedChange = output<boolean>();
  /** For screen readers, where the words do not stand between the tags. */
  readonly label = input<string>();

  protected ask(click: Event): void {
    click.preventDefault();
    this.checkedChange.emit(!this.checked());
  }
}
