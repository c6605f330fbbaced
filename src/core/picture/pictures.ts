/*
 * Keeps one table for the whole app, from picture name to SVG markup. The icons are imported as
 * text, and each family's call puts its own into the table, from which a drawing is then looked up
 * by name. The table is no signal, so a family has to be added before its pictures are first
 * drawn.
 */
import alertCircleOutline from '@mdi/svg/svg/alert-circle-outline.svg' with { loader: 'text' };
import alertOutline from '@mdi/svg/svg/alert-outline.svg' with { loader: 'text' };
import arrowLeft from '@mdi/svg/svg/arrow-left.svg' with { loader: 'text' };
import check from '@mdi/svg/svg/check.svg' with { loader: 'text' };
import chevronRight from '@mdi/svg/svg/chevron-right.svg' with { loader: 'text' };
import closeCircle from '@mdi/svg/svg/close-circle.svg' with { loader: 'text' };
import close from '@mdi/svg/svg/close.svg' with { loader: 'text' };
import eyeOffOutline from '@mdi/svg/svg/eye-off-outline.svg' with { loader: 'text' };
import eyeOutline from '@mdi/svg/svg/eye-outline.svg' with { loader: 'text' };

const drawings = new Map<string, string>();

/** A page family adds its own pictures when it is loaded; each drawing then travels with the pages that use it. */
export function addPictures(pictures: Record<string, string>): void {
  // A name that is already there is replaced, so the family added last wins everywhere.
  for (const [name, drawing] of Object.entries(pictures)) drawings.set(name, drawing);
}

export function drawingOf(name: string): string {
  const drawing = drawings.get(name);
  if (drawing === undefined) console.warn(`No picture is named "${name}".`);
  // After the warning an unknown name gives empty markup instead of an error.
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
});
