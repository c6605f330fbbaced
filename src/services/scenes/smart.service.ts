import { Injectable, inject } from '@angular/core';
import { sameId } from '../../core/ids';
import type { ControlAck } from '../../core/records/command';
import type { GatewayRecord, SmartScene } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { DeviceLine } from '../control/device-line';
import { CommandResult, type RunHandlers } from '../device/command-result';
import { HttpService } from '../requests/http.service';
import { StorageService } from '../storage.service';
import { UrlService } from '../requests/url.service';
import { type RecommendedScene, recommend } from './recommended-scenes';
import {
  dealDeviceListBySmartType,
  dealIuSettingParmaBySmartType,
  dealPlcSettingParmaBySmartType,
  settingPlcByType,
} from './scene-defaults';
import { type RunPlace, sceneRequest } from './scene-request';

@Injectable({ providedIn: 'root' })
export class SmartService {
  private readonly storageService = inject(StorageService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly line = inject(DeviceLine);
  private readonly commandResult = inject(CommandResult);

  // What a device starts with when it is picked for a scene
  readonly dealPlcSettingParmaBySmartType = dealPlcSettingParmaBySmartType;
  readonly dealIuSettingParmaBySmartType = dealIuSettingParmaBySmartType;
  readonly dealDeviceListBySmartType = dealDeviceListBySmartType;
  readonly settingPlcByType = settingPlcByType;

  /** Offers the scenes of leaving and coming home. Nothing of an earlier offer survives. */
  createCommonSmart(): void {
    const favourites = StaticVariable.isShowModel ? '1' : '12';
    this.storageService.set(keyInMode('commonSmartList'), recommend('12', favourites));
  }

  /** Offers the scenes for a home with accessories. */
  createPlcSmart(): void {
    const scenes = StaticVariable.isShowModel ? recommend('CDE', 'CDE') : recommend('ABCDE');
    this.storageService.set(keyInMode('plcSmartList'), scenes);
  }

  createSleepSecen(): void {
    this.storageService.set('sleepSecen', recommend('F'));
  }

  /** The scenes that `createCommonSmart` offers. */
  commonSmartList(): RecommendedScene[] {
    return this.storageService.get(keyInMode('commonSmartList')) ?? [];
  }

  /** The scenes that `createPlcSmart` offers. */
  plcSmartList(): RecommendedScene[] {
    return this.storageService.get(keyInMode('plcSmartList')) ?? [];
  }

  /** The scene as the service holds it now; nothing when the home has it no more. */
  async readScene({ smartId }: SmartScene): Promise<SmartScene | undefined> {
    const address = this.urlService.getUrl('SMART_LIST', { homeId: StaticVariable.currentHomeId });
    const reply = await this.httpService.httpGet<{ smartList?: SmartScene[] }>(address, { noNetTip: true });
    if (reply.code !== '200') throw new Error(`The scenes were refused: ${reply.code}`);
    return reply.data?.smartList?.find((scene) => sameId(scene.smartId, smartId));
  }

  /**
   * Runs a scene and follows what its gateways make of it: it is done when all of them are, and has failed with the
   * first that fails. A reply other than "200" starts nothing and is the caller's to tell.
   */
  async executeScene(
    scene: SmartScene,
    gateways: readonly GatewayRecord[],
    place: RunPlace,
    handlers: RunHandlers,
  ): Promise<ResponseEnvelope<ControlAck[]>> {
    const address = this.urlService.getUrl(place === 'list' ? 'SCENE_EXECUTE' : 'MultiIuOuCtrl');
    const request = sceneRequest(scene, gateways, place);
    const reply = await this.line.command(address, request);
    if (reply.code === '200') this.commandResult.followAll(reply, handlers);
    return reply;
  }
}

/** The demonstration has offers of its own and leaves the user's alone. */
function keyInMode<Key extends 'commonSmartList' | 'plcSmartList'>(key: Key) {
  return StaticVariable.isShowModel ? (`${key}_showMode` as const) : key;
}
