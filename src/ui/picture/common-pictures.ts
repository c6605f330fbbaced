import calendarMonthOutline from '@mdi/svg/svg/calendar-month-outline.svg' with { loader: 'text' };
import chevronDown from '@mdi/svg/svg/chevron-down.svg' with { loader: 'text' };
import clockOutline from '@mdi/svg/svg/clock-outline.svg' with { loader: 'text' };
import cogOutline from '@mdi/svg/svg/cog-outline.svg' with { loader: 'text' };
import deleteOutline from '@mdi/svg/svg/delete-outline.svg' with { loader: 'text' };
import dotsHorizontal from '@mdi/svg/svg/dots-horizontal.svg' with { loader: 'text' };
import informationOutline from '@mdi/svg/svg/information-outline.svg' with { loader: 'text' };
import magnify from '@mdi/svg/svg/magnify.svg' with { loader: 'text' };
import mapMarkerOutline from '@mdi/svg/svg/map-marker-outline.svg' with { loader: 'text' };
import minus from '@mdi/svg/svg/minus.svg' with { loader: 'text' };
import pencilOutline from '@mdi/svg/svg/pencil-outline.svg' with { loader: 'text' };
import phoneOutline from '@mdi/svg/svg/phone-outline.svg' with { loader: 'text' };
import plus from '@mdi/svg/svg/plus.svg' with { loader: 'text' };
import power from '@mdi/svg/svg/power.svg' with { loader: 'text' };
import qrcodeScan from '@mdi/svg/svg/qrcode-scan.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

/** What pages behind the sign-in share; they are loaded with the tabs. */
addPictures({
  icon_add: plus,
  icon_arrow_down: chevronDown,
  icon_calendar: calendarMonthOutline,
  icon_delete: deleteOutline,
  icon_edit: pencilOutline,
  icon_info: informationOutline,
  icon_location: mapMarkerOutline,
  icon_minus: minus,
  icon_more: dotsHorizontal,
  icon_phone: phoneOutline,
  icon_power: power,
  icon_scan: qrcodeScan,
  icon_search: magnify,
  icon_set: cogOutline,
  icon_time: clockOutline,
});
