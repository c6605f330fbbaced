import bedClock from '@mdi/svg/svg/bed-clock.svg' with { loader: 'text' };
import exitRun from '@mdi/svg/svg/exit-run.svg' with { loader: 'text' };
import gestureTap from '@mdi/svg/svg/gesture-tap.svg' with { loader: 'text' };
import homeImportOutline from '@mdi/svg/svg/home-import-outline.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import movieOpenOutline from '@mdi/svg/svg/movie-open-outline.svg' with { loader: 'text' };
import plus from '@mdi/svg/svg/plus.svg' with { loader: 'text' };
import rollerShade from '@mdi/svg/svg/roller-shade.svg' with { loader: 'text' };
import weatherNight from '@mdi/svg/svg/weather-night.svg' with { loader: 'text' };
import weatherSunsetUp from '@mdi/svg/svg/weather-sunset-up.svg' with { loader: 'text' };
import { addPictures } from './pictures';

/** The kinds of scenes, as `getSmartSrc` of the control service names them. */
addPictures({
  icon_scene_add: plus,
  icon_scene_back_home: homeImportOutline,
  icon_scene_before_sleep: weatherNight,
  icon_scene_leave_home: exitRun,
  icon_scene_manual: gestureTap,
  icon_scene_movie: movieOpenOutline,
  icon_scene_save_energy: leaf,
  icon_scene_sleep: bedClock,
  icon_scene_sun_shade: rollerShade,
  icon_scene_wake_up: weatherSunsetUp,
});
