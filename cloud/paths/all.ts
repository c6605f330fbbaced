/*
 * Joins the path tables of all areas of the service into the one table of handlers. Each area
 * keeps its own table beside the code that serves it, and a new area takes effect only once it is
 * spread in here.
 */
import type { Handlers } from '../routing.ts';
import { accountPaths } from './account.ts';
import { airMonitorPaths } from './reports/air-monitors.ts';
import { bindDevicePaths } from './binding/bind-devices.ts';
import { bindGatewayPaths } from './binding/bind-gateways.ts';
import { commandPaths } from './commands.ts';
import { deviceSettingPaths } from './device-settings.ts';
import { devicePaths } from './devices.ts';
import { energyReportPaths } from './reports/energy-reports.ts';
import { documentPaths } from './service/documents.ts';
import { homePaths } from './homes.ts';
import { mapPaths } from './map.ts';
import { memberPaths } from './members.ts';
import { releasePaths } from './binding/release-devices.ts';
import { roomPaths } from './rooms.ts';
import { sceneDetailPaths } from './scene-details.ts';
import { scenePaths } from './scenes.ts';
import { serviceInformationPaths } from './service/service-information.ts';
import { serviceOrderPaths } from './service/service-orders.ts';
import { signInPaths } from './sign-in.ts';
import { sleepReportPaths } from './reports/sleep-reports.ts';
import { socketPaths } from './reports/sockets.ts';
import { statusPaths } from './status.ts';

/**
 * A key is the method and the path together, so GET and PUT of one path are separate entries.
 * Should two tables hold the same key, the later one would silently replace the earlier, so keys
 * have to be unique across all of them.
 */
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
