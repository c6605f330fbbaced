/*
 * Loads drawings and icons as SVG text and registers them under names for the picture component.
 * It exports nothing and works by being imported, as the search ring does, so the import must stay
 * even though it binds no name.
 */
import lockOutline from '@mdi/svg/svg/lock-outline.svg' with { loader: 'text' };
import refresh from '@mdi/svg/svg/refresh.svg' with { loader: 'text' };
import wifi from '@mdi/svg/svg/wifi.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';
import accessories from './drawings/accessories.svg' with { loader: 'text' };
import gateway from './drawings/gateway.svg' with { loader: 'text' };
import monitor from '../../ui/picture/drawings/monitor-large.svg' with { loader: 'text' };
import monitorCode from './drawings/monitor-code.svg' with { loader: 'text' };
import monitorLite from '../../ui/picture/drawings/monitor-lite-large.svg' with { loader: 'text' };
import monitorLitePress from './drawings/monitor-lite-press.svg' with { loader: 'text' };
import monitorSettings from './drawings/monitor-settings.svg' with { loader: 'text' };
import monitorWifi from './drawings/monitor-wifi.svg' with { loader: 'text' };
import pillow from '../../ui/picture/drawings/pillow-large.svg' with { loader: 'text' };
import switchingOn from './drawings/switching-on.svg' with { loader: 'text' };
import unit from './drawings/unit.svg' with { loader: 'text' };

// Runs once, when the module is first loaded. The names are plain strings elsewhere, as in the
// slides of the Wi-Fi monitor's page, so a renamed key has to be changed there by hand. The prefix
// "binding-" also matters: the search ring draws pictures with it large.
addPictures({
  'binding-accessories': accessories,
  'binding-gateway': gateway,
  'binding-monitor': monitor,
  'binding-monitor-code': monitorCode,
  'binding-monitor-lite': monitorLite,
  'binding-monitor-lite-press': monitorLitePress,
  'binding-monitor-settings': monitorSettings,
  'binding-monitor-wifi': monitorWifi,
  'binding-pillow': pillow,
  'binding-switching-on': switchingOn,
  'binding-unit': unit,
  'binding-lock': lockOutline,
  'binding-refresh': refresh,
  'binding-wifi': wifi,
});
