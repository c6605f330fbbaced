/*
 * Gives the template a place and, from its weather, a picture name and a translation key for the
 * air. Both are computed from the same input, and are undefined while no weather is given or the
 * lookup finds nothing.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Weather } from '../../../services/dashboard/home-store';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../pictures';
import { airGrade, weatherPicture } from './weather-look';

/** Where the home is, and what it is like outside. */
@Component({
  selector: 'app-weather',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  templateUrl: './weather.component.html',
  styleUrl: './weather.component.scss',
})
export class WeatherComponent {
  readonly place = input('');
  readonly weather = input<Weather>();

  protected readonly picture = computed(() => weatherPicture(this.weather()?.code));
  /**
   * An index that is no number, such as '--', fails every comparison and gets no key.
   */
  protected readonly air = computed(() => airGrade(this.weather()?.air));
}
