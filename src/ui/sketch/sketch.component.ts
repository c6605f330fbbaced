import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PictureComponent } from '../../core/picture/picture.component';

/** A line drawing as wide as its place. The classes of its shapes say how each is drawn. */
@Component({
  selector: 'app-sketch',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: '<app-picture [name]="name()" />',
  styleUrl: './sketch.component.scss',
})
export class SketchComponent {
  readonly name = input.required<string>();
}
