/*
 * Keeps SVG texts by name in one map that lives as long as the module. `addPictures` fills it and
 * `drawingOf` reads it, so a name has to be added before it is asked for. The pictures at the end
 * are added as soon as the module loads; others follow when the modules that bring them are
 * loaded.
 */
import accountOutline from '@mdi/svg/svg/account-outline.svg' with { loader: 'text' };
import account from '@mdi/svg/svg/account.svg' with { loader: 'text' };
import alertCircleOutline from '@mdi/svg/svg/alert-circle-outline.svg' with { loader: 'text' };
import alertOutline from '@mdi/svg/svg/alert-outline.svg' with { loader: 'text' };
import arrowLeft from '@mdi/svg/svg/arrow-left.svg' with { loader: 'text' };
import check from '@mdi/svg/svg/check.svg' with { loader: 'text' };
import chevronRight from '@mdi/svg/svg/chevron-right.svg' with { loader: 'text' };
import closeCircle from '@mdi/svg/svg/close-circle.svg' with { loader: 'text' };
import close from '@mdi/svg/svg/close.svg' with { loader: 'text' };
import eyeOffOutline from '@mdi/svg/svg/eye-off-outline.svg' with { loader: 'text' };
import eyeOutline from '@mdi/svg/svg/eye-outline.svg' with { loader: 'text' };
import headset from '@mdi/svg/svg/headset.svg' with { loader: 'text' };
import homeOutline from '@mdi/svg/svg/home-variant-outline.svg' with { loader: 'text' };
import home from '@mdi/svg/svg/home-variant.svg' with { loader: 'text' };
import microphone from '@mdi/svg/svg/microphone.svg' with { loader: 'text' };
import starFourPointsOutline from '@mdi/svg/svg/star-four-points-outline.svg' with { loader: 'text' };
import starFourPoints from '@mdi/svg/svg/star-four-points.svg' with { loader: 'text' };
import nothingDevices from '../nothing/devices.svg' with { loader: 'text' };
import nothingRecords from '../nothing/records.svg' with { loader: 'text' };

/**
 * Has to stand above the call at the end of the module, which writes to it during loading.
 */
const drawings = new Map<string, string>();

/** A page family adds its own pictures when it is loaded; each drawing then travels with the pages that use it. */
export function addPictures(pictures: Record<string, string>): void {
  // A name that is already there gets the new drawing without a warning, so the last one added
  // wins. Adding the same pictures twice changes nothing.
  for (const [name, drawing] of Object.entries(pictures)) drawings.set(name, drawing);
}

/**
 * An unknown name does not throw: it leaves a warning in the console and gives an empty text, so
 * the caller can go on without a drawing.
 */
export function drawingOf(name: string): string {
  const drawing = drawings.get(name);
  // Compared with undefined, so that only a name that was never added warns, not one whose drawing
  // is an empty text.
  if (drawing === undefined) console.warn(`No picture is named "${name}".`);
  return drawing ?? '';
}

/** What every page needs. */
addPictures({
  icon_back: arrowLeft,
  icon_clear: closeCircle,
  icon_close: close,
  icon_eye: eyeOutline,
  icon_eye_off: eyeOffOutline,
  icon_next: chevronRight,
  icon_ok: check,
  icon_warning: alertOutline,
  icon_wrong: alertCircleOutline,
  'nothing-devices': nothingDevices,
  'nothing-records': nothingRecords,
  'tab-home': homeOutline,
  'tab-home-selected': home,
  'tab-smart': starFourPointsOutline,
  'tab-smart-selected': starFourPoints,
  'tab-voice': microphone,
  'tab-service': headset,
  'tab-service-selected': headset,
  'tab-mine': accountOutline,
  'tab-mine-selected': account,
});
