/*
 * Registers the drawings the scene cards use, as a side effect of being imported, so that
 * `PictureComponent` can be given their names.
 */
import arrowCollapseHorizontal from '@mdi/svg/svg/arrow-collapse-horizontal.svg' with { loader: 'text' };
import arrowExpandHorizontal from '@mdi/svg/svg/arrow-expand-horizontal.svg' with { loader: 'text' };
import power from '@mdi/svg/svg/power.svg' with { loader: 'text' };
import trashCanOutline from '@mdi/svg/svg/trash-can-outline.svg' with { loader: 'text' };
import '../picture/device-pictures';
import '../picture/mode-pictures';
import { addPictures } from '../../core/picture/pictures';

// Several names share one drawing, so a plain name and its `_xuanzhong` twin differ in nothing
// here.
addPictures({
  ico_kai: power,
  ico_KT: power,
  icon_dakai: arrowExpandHorizontal,
  icon_dakai_xuanzhong: arrowExpandHorizontal,
  icon_guanbi: arrowCollapseHorizontal,
  icon_guanbi_xuanzhong: arrowCollapseHorizontal,
  trash: trashCanOutline,
});
