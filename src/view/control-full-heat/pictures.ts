import brightnessAuto from '@mdi/svg/svg/brightness-auto.svg' with { loader: 'text' };
import fan from '@mdi/svg/svg/fan.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import sync from '@mdi/svg/svg/sync.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

/** The ventilation modes by their number. Those beyond 3 have no name either. */
addPictures({
  icon_ventilation_0: brightnessAuto,
  icon_ventilation_1: fan,
  icon_ventilation_2: leaf,
  icon_ventilation_3: sync,
  icon_ventilation_4: fan,
  icon_ventilation_5: fan,
  icon_ventilation_6: fan,
  icon_ventilation_7: fan,
});
