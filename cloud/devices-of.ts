/*
 * Flattens homes into their gateways, and gateways into their indoor units or accessories, with a
 * missing list counting as an empty one.
 */
import type { GatewayRecord, HomeDetail } from '../src/core/records/home.ts';

export const gatewaysOf = (homes: readonly HomeDetail[]) =>
  homes.flatMap(({ deviceList }) => deviceList ?? []);

export const unitsBehind = (gateways: readonly GatewayRecord[] = []) =>
  gateways.flatMap(({ iuList }) => iuList ?? []);

export const accessoriesBehind = (gateways: readonly GatewayRecord[] = []) =>
  gateways.flatMap(({ plcList }) => plcList ?? []);
