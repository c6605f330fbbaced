import type { Handlers } from '../routing.ts';
import { accountPaths } from './account.ts';
import { airMonitorPaths } from './air-monitors.ts';
import { bindDevicePaths } from './bind-devices.ts';
import { bindGatewayPaths } from './bind-gateways.ts';
import { commandPaths } from './commands.ts';
import { deviceSettingPaths } from './device-settings.ts';
import { devicePaths } from './devices.ts';
import { energyReportPaths } from './energy-reports.ts';
import { documentPaths } from './documents.ts';
import { homePaths } from './homes.ts';
import { mapPaths } from './map.ts';
import { memberPaths } from './members.ts';
import { releasePaths } from './release-devices.ts';
import { roomPaths } from './rooms.ts';
import { sceneDetailPaths } from './scene-details.ts';
import { scenePaths } from './scenes.ts';
import { serviceInformationPaths } from './service-information.ts';
import { serviceOrderPaths } from './service-orders.ts';
import { signInPaths } from './sign-in.ts';
import { sleepReportPaths } from './sleep-reports.ts';
import { socketPaths } from './sockets.ts';
import { statusPaths } from './status.ts';

export const handlers: Handlers = {
  ...signInPaths,
  ...accountPaths,
  ...homePaths,
  ...memberPaths,
  ...releasePaths,
  ...roomPaths,
  ...devicePaths,
  ...deviceSettingPaths,
  ...bindGatewayPaths,
  ...bindDevicePaths,
  ...socketPaths,
  ...energyReportPaths,
  ...airMonitorPaths,
  ...sleepReportPaths,
  ...statusPaths,
  ...commandPaths,
  ...scenePaths,
  ...sceneDetailPaths,
  ...mapPaths,
  ...documentPaths,
  ...serviceOrderPaths,
  ...serviceInformationPaths,
};
