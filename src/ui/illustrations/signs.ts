/*
 * Gathers small line pictures as plain SVG text under short names, so that drawings can be put
 * together as strings without fetching a file. The `text` loader makes each import the content of
 * its file rather than an address. `sign` in the widgets looks a name up here, cuts the first `
 * d="…"` out of the text and scales it from a grid of 24 by 24. An entry therefore needs its whole
 * outline in one path, with double quotes around `d`; a second path would be dropped. The
 * hand-written `unit` keeps to the same form, without an `svg` element around it.
 */
import person from '@mdi/svg/svg/account-outline.svg' with { loader: 'text' };
import invite from '@mdi/svg/svg/account-plus-outline.svg' with { loader: 'text' };
import closeCurtain from '@mdi/svg/svg/arrow-collapse-horizontal.svg' with { loader: 'text' };
import openCurtain from '@mdi/svg/svg/arrow-expand-horizontal.svg' with { loader: 'text' };
import back from '@mdi/svg/svg/arrow-left.svg' with { loader: 'text' };
import bell from '@mdi/svg/svg/bell-ring-outline.svg' with { loader: 'text' };
import calendar from '@mdi/svg/svg/calendar-check-outline.svg' with { loader: 'text' };
import check from '@mdi/svg/svg/check.svg' with { loader: 'text' };
import down from '@mdi/svg/svg/chevron-down.svg' with { loader: 'text' };
import next from '@mdi/svg/svg/chevron-right.svg' with { loader: 'text' };
import order from '@mdi/svg/svg/clipboard-text-outline.svg' with { loader: 'text' };
import clock from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import close from '@mdi/svg/svg/close.svg' with { loader: 'text' };
import cog from '@mdi/svg/svg/cog-outline.svg' with { loader: 'text' };
import compass from '@mdi/svg/svg/compass-outline.svg' with { loader: 'text' };
import crown from '@mdi/svg/svg/crown.svg' with { loader: 'text' };
import curtains from '@mdi/svg/svg/curtains.svg' with { loader: 'text' };
import bin from '@mdi/svg/svg/delete-outline.svg' with { loader: 'text' };
import leaving from '@mdi/svg/svg/exit-run.svg' with { loader: 'text' };
import fan from '@mdi/svg/svg/fan.svg' with { loader: 'text' };
import torch from '@mdi/svg/svg/flashlight.svg' with { loader: 'text' };
import tap from '@mdi/svg/svg/gesture-tap.svg' with { loader: 'text' };
import headset from '@mdi/svg/svg/headset.svg' with { loader: 'text' };
import home from '@mdi/svg/svg/home.svg' with { loader: 'text' };
import homeComing from '@mdi/svg/svg/home-import-outline.svg' with { loader: 'text' };
import bulb from '@mdi/svg/svg/lightbulb-outline.svg' with { loader: 'text' };
import unlink from '@mdi/svg/svg/link-variant-off.svg' with { loader: 'text' };
import pin from '@mdi/svg/svg/map-marker.svg' with { loader: 'text' };
import microphone from '@mdi/svg/svg/microphone.svg' with { loader: 'text' };
import minus from '@mdi/svg/svg/minus.svg' with { loader: 'text' };
import movie from '@mdi/svg/svg/movie-open-outline.svg' with { loader: 'text' };
import pencil from '@mdi/svg/svg/pencil-outline.svg' with { loader: 'text' };
import play from '@mdi/svg/svg/play.svg' with { loader: 'text' };
import plus from '@mdi/svg/svg/plus.svg' with { loader: 'text' };
import power from '@mdi/svg/svg/power.svg' with { loader: 'text' };
import plug from '@mdi/svg/svg/power-plug-outline.svg' with { loader: 'text' };
import shield from '@mdi/svg/svg/shield-check-outline.svg' with { loader: 'text' };
import snow from '@mdi/svg/svg/snowflake.svg' with { loader: 'text' };
import scene from '@mdi/svg/svg/star-four-points-outline.svg' with { loader: 'text' };
import panel from '@mdi/svg/svg/view-grid-outline.svg' with { loader: 'text' };
import drop from '@mdi/svg/svg/water-outline.svg' with { loader: 'text' };
import moon from '@mdi/svg/svg/weather-night.svg' with { loader: 'text' };
import sunrise from '@mdi/svg/svg/weather-sunset-up.svg' with { loader: 'text' };
import wifi from '@mdi/svg/svg/wifi.svg' with { loader: 'text' };
import wrench from '@mdi/svg/svg/wrench-outline.svg' with { loader: 'text' };

/** The library's air conditioner carries letters. */
const unit =
  '<path d="M5 4h14a4 4 0 0 1 4 4v2a4 4 0 0 1-4 4H5a4 4 0 0 1-4-4V8a4 4 0 0 1 4-4zm0 2a2 2 0 0 0-2 2v2a2 2 0 0 0 2 2h14a2 2 0 0 0 2-2V8a2 2 0 0 0-2-2zm1 3h12v1.5H6zm0 7h2v4H6zm5 0h2v6h-2zm5 0h2v4h-2z"/>';

/** The small signs within illustrations. */
export const SIGNS = {
  back,
  bell,
  bin,
  bulb,
  calendar,
  check,
  clock,
  close,
  closeCurtain,
  cog,
  compass,
  crown,
  curtains,
  down,
  drop,
  fan,
  headset,
  home,
  homeComing,
  invite,
  leaving,
  microphone,
  minus,
  moon,
  movie,
  next,
  openCurtain,
  order,
  panel,
  pencil,
  person,
  pin,
  play,
  plug,
  plus,
  power,
  scene,
  shield,
  snow,
  sunrise,
  tap,
  torch,
  unit,
  unlink,
  wifi,
  wrench,
};
/**
 * The names that may be drawn, taken from the keys of `SIGNS` itself: a new entry there is allowed
 * here at once, and removing one turns its remaining uses into compile errors. This works because
 * `SIGNS` has no wider annotation; declared as a record with string keys, it would let any string
 * through. The names are the keys, not those of the picture files: 'bin' is accepted,
 * 'delete-outline' is not. The type is gone at run time, so a name that arrives as plain data has
 * to be checked before it is used.
 */
export type Sign = keyof typeof SIGNS;
