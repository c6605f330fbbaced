/*
 * Finds the label, picture and tone that belong to a message's group, for the card and for the
 * heading of the detail page. Loading the module also registers the drawings, so their names are
 * known before a card is drawn.
 */
import airFilter from '@mdi/svg/svg/air-filter.svg' with { loader: 'text' };
import alertCircleOutline from '@mdi/svg/svg/alert-circle-outline.svg' with { loader: 'text' };
import bellOutline from '@mdi/svg/svg/bell-outline.svg' with { loader: 'text' };
import cellphoneArrowDown from '@mdi/svg/svg/cellphone-arrow-down.svg' with { loader: 'text' };
import wrenchOutline from '@mdi/svg/svg/wrench-outline.svg' with { loader: 'text' };
import type { MessageRecord } from '../../../core/records/session';
import { addPictures } from '../../../core/picture/pictures';

// The names must match the `picture` values in `GROUPS`. Five drawings serve six groups, as 3 and
// 5 share one.
addPictures({
  icon_xitongxiaoxi: bellOutline,
  icon_shebeiguzhang: alertCircleOutline,
  icon_baoyangtixing: airFilter,
  icon_fuwujindu: wrenchOutline,
  icon_banbentuisong: cellphoneArrowDown,
});

interface MessageGroup {
  label: string;
  picture: string;
  /**
   * Missing for the groups 1, 4 and 6, whose disc then gets no class for a tone.
   */
  tone?: 'alarm' | 'care';
}

/**
 * The keys are strings and `groupOf` converts what it is given, so 2 and '2' both find the fault
 * entry, while a missing group becomes 'undefined' and finds nothing.
 */
const GROUPS = new Map<string, MessageGroup>([
  ['1', { label: 'MESSAGE.SYSTEM_MESSAGE_TITLE', picture: 'icon_xitongxiaoxi' }],
  ['2', { label: 'MESSAGE.DEVICE_FAULT', picture: 'icon_shebeiguzhang', tone: 'alarm' }],
  ['3', { label: 'MESSAGE.MAINTAIN_REMIND', picture: 'icon_baoyangtixing', tone: 'care' }],
  ['4', { label: 'MESSAGE.SERVE_SCHEDULE_REMIND', picture: 'icon_fuwujindu' }],
  ['5', { label: 'MESSAGE.LIST_NOTICE', picture: 'icon_baoyangtixing', tone: 'care' }],
  ['6', { label: 'MESSAGE.UPDATE', picture: 'icon_banbentuisong' }],
]);

/** A message of any other group has neither picture nor label. */
export const groupOf = ({ msgGroup }: MessageRecord) => GROUPS.get(String(msgGroup));
