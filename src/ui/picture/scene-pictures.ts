/*
 * Registers the drawings of scenes under two sets of names. The first set is written out; the
 * second comes from a table by type of scene, which also yields the exported lookup from type to
 * name. Because both are derived from that one table, a name given by the lookup has been
 * registered by the time it can be read.
 */
import airPurifier from '@mdi/svg/svg/air-purifier.svg' with { loader: 'text' };
import bedClock from '@mdi/svg/svg/bed-clock.svg' with { loader: 'text' };
import clockOutline from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import exitRun from '@mdi/svg/svg/exit-run.svg' with { loader: 'text' };
import gestureTap from '@mdi/svg/svg/gesture-tap.svg' with { loader: 'text' };
import homeImportOutline from '@mdi/svg/svg/home-import-outline.svg' with { loader: 'text' };
import leaf from '@mdi/svg/svg/leaf.svg' with { loader: 'text' };
import movieOpenOutline from '@mdi/svg/svg/movie-open-outline.svg' with { loader: 'text' };
import plus from '@mdi/svg/svg/plus.svg' with { loader: 'text' };
import powerSleep from '@mdi/svg/svg/power-sleep.svg' with { loader: 'text' };
import rollerShade from '@mdi/svg/svg/roller-shade.svg' with { loader: 'text' };
import snowman from '@mdi/svg/svg/snowman.svg' with { loader: 'text' };
import sunThermometerOutline from '@mdi/svg/svg/sun-thermometer-outline.svg' with { loader: 'text' };
import waterPercent from '@mdi/svg/svg/water-percent.svg' with { loader: 'text' };
import weatherNight from '@mdi/svg/svg/weather-night.svg' with { loader: 'text' };
import weatherSunny from '@mdi/svg/svg/weather-sunny.svg' with { loader: 'text' };
import weatherSunsetUp from '@mdi/svg/svg/weather-sunset-up.svg' with { loader: 'text' };
import weatherWindy from '@mdi/svg/svg/weather-windy.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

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

/**
 * The key is the type, the pair its picture's name and drawing. Each name may stand here only
 * once: with two alike, the later drawing would replace the earlier one. Drawings may repeat, and
 * several also serve the names above. The names keep their spelling, some with `ico_` and some
 * with `icon_`.
 */
const OF_TYPES: Record<string, [name: string, drawing: string]> = {
  1: ['icon_lijia', exitRun],
  2: ['icon_huijia', homeImportOutline],
  3: ['icon_jieneng', leaf],
  4: ['icon_shuimian', bedClock],
  5: ['icon_shoudong', gestureTap],
  6: ['icon_dingshi', clockOutline],
  7: ['icon_songfeng', weatherWindy],
  A: ['ico_qichuang', weatherSunsetUp],
  B: ['ico_shuiqain', weatherNight],
  C: ['ico_sun', weatherSunny],
  D: ['icon_chuanglian', rollerShade],
  E: ['ico_guanyin', movieOpenOutline],
  F: ['ico_shuimianchangjing', powerSleep],
  G: ['icon_xiaji', sunThermometerOutline],
  H: ['icon_dongji', snowman],
  J: ['icon_chushi', waterPercent],
  K: ['icon_jinghua', airPurifier],
};
// The pairs already have the form of name and value that `fromEntries` expects, so the types
// simply drop out: type 7 adds `icon_songfeng` with the drawing `weatherWindy`. Below, the same
// row gives "7" the name `icon_songfeng`.
addPictures(Object.fromEntries(Object.values(OF_TYPES)));

/** By type of scene, its picture in the list of scenes. */
export const TYPE_PICTURES: Partial<Record<string, string>> = Object.fromEntries(
  Object.entries(OF_TYPES).map(([type, [name]]) => [type, name]),
);
