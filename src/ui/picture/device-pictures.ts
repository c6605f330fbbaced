/*
 * Registers the drawings of devices and chooses among their names. Accessories are looked up by
 * `PlcType`, either as the exact model or reduced to one picture for their kind, and monitors by
 * their sub type. Whatever the tables do not list comes out as undefined, for which
 * `app-device-picture` draws an empty disc.
 */
import lightbulbGroupOutline from '@mdi/svg/svg/lightbulb-group-outline.svg' with { loader: 'text' };
import lightbulbMultipleOutline from '@mdi/svg/svg/lightbulb-multiple-outline.svg' with { loader: 'text' };
import lightbulbOutline from '@mdi/svg/svg/lightbulb-outline.svg' with { loader: 'text' };
import viewGridOutline from '@mdi/svg/svg/view-grid-outline.svg' with { loader: 'text' };
import { PlcType } from '../../core/codes/device-codes';
import curtain from './drawings/curtain.svg' with { loader: 'text' };
import curtains from './drawings/curtains.svg' with { loader: 'text' };
import gateway from './drawings/gateway.svg' with { loader: 'text' };
import indoorUnit from './drawings/indoor-unit.svg' with { loader: 'text' };
import monitorLite from './drawings/monitor-lite.svg' with { loader: 'text' };
import monitor from './drawings/monitor.svg' with { loader: 'text' };
import pillow from './drawings/pillow.svg' with { loader: 'text' };
import socketThree from './drawings/socket-three.svg' with { loader: 'text' };
import socket from './drawings/socket.svg' with { loader: 'text' };
import { addPictures } from '../../core/picture/pictures';

/**
 * The keys are the registered names and also make up the type `DevicePicture`, so the tables below
 * cannot name a drawing that is missing here.
 */
const DRAWINGS = {
  gateway,
  indoor_unit: indoorUnit,
  lamp: lightbulbOutline,
  lamp_double: lightbulbMultipleOutline,
  lamp_triple: lightbulbGroupOutline,
  curtain,
  curtain_double: curtains,
  socket_five: socket,
  socket_three: socketThree,
  scene_panel: viewGridOutline,
  pillow,
  monitor,
  monitor_lite: monitorLite,
};
addPictures(DRAWINGS);

export type DevicePicture = keyof typeof DRAWINGS;

/**
 * Lights with four keys share the drawing of those with three.
 */
const ACCESSORIES: Partial<Record<PlcType, DevicePicture>> = {
  [PlcType.ONE_KEY_LIGHT]: 'lamp',
  [PlcType.TWO_KEY_LIGHT]: 'lamp_double',
  [PlcType.THREE_KEY_LIGHT]: 'lamp_triple',
  [PlcType.FOUR_KEY_LIGHT]: 'lamp_triple',
  [PlcType.MONORAIL_CURTAIN]: 'curtain',
  [PlcType.DOUBLE_CURTAIN]: 'curtain_double',
  [PlcType.AMPERE_SOCKET_10]: 'socket_five',
  [PlcType.AMPERE_SOCKET_16]: 'socket_three',
  [PlcType.FOUR_KEY_SCENE_PANEL]: 'scene_panel',
};

/** This very model, with its ways and holes. Of the panels, only the one with four keys has a picture. */
export function accessoryPicture(plcType: PlcType): DevicePicture | undefined {
  return ACCESSORIES[plcType];
}

/**
 * Looked up only once, so each value must be the final picture. Kinds that keep their own picture
 * need no entry.
 */
const KINDS: Partial<Record<DevicePicture, DevicePicture>> = {
  lamp_double: 'lamp',
  lamp_triple: 'lamp',
  curtain: 'curtain_double',
  socket_three: 'socket_five',
};

/** One picture for all lamps, one for all curtains and one for all sockets: for lists to choose from. */
export function accessoryKindPicture(plcType: PlcType): DevicePicture | undefined {
  const model = accessoryPicture(plcType);
  // THREE_KEY_LIGHT gives `lamp_triple`, then `lamp`. FOUR_KEY_SCENE_PANEL gives `scene_panel`,
  // which has no entry in KINDS and stays.
  return model && (KINDS[model] ?? model);
}

/**
 * Number keys of an object are stored as text, so the sub type "1201" finds `monitor`.
 */
const MONITORS: Partial<Record<string, DevicePicture>> = { 1201: 'monitor', 1203: 'monitor_lite' };

export function monitorPicture(subType: string | undefined): DevicePicture | undefined {
  return MONITORS[subType ?? ''];
}
