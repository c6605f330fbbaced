import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { DevicePictureComponent } from '../picture/device-picture.component';
import { TickBoxComponent } from '../tick-box/tick-box.component';

/**
 * A device to be chosen; the whole card takes the tap. Like `app-tick-box`, it shows what it is told and only asks for
 * a change. Tiles stand two abreast in an element of the class `two-up`.
 */
@Component({
  selector: 'app-device-tile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, TickBoxComponent],
  template: `
    <app-device-picture [name]="picture()" />
    <p>{{ room() }}</p>
    <h3 class="two-lines">{{ name() }}</h3>
    <app-tick-box [label]="name()" [checked]="selected()" (checkedChange)="selectedChange.emit($event)" />
  `,
  styleUrl: './device-tile.component.scss',
  host: { class: 'card', '[class.selected]': 'selected()' },
})
export class DeviceTileComponent {
  /** A name of `device-pictures.ts`. */
  readonly picture = input<string>();
  readonly name = input.required<string>();
  readonly room = input<string>();
  readonly selected = input(false);
  readonly selectedChange = output<boolean>();
}
