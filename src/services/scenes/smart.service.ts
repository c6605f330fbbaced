import { Injectable, inject } from '@angular/core';
import type { ControlAck } from '../../core/records/command';
import type { GatewayRecord, SmartScene } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { CommandResult, type Refused } from '../device/command-result';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { StorageService } from '../storage.service';
import { type RunPlace, sceneRequest } from './scene-request';

/** A scene that is offered before the home has one of its type. It lives on the phone only. */
export interface RecommendedScene extends Pick<SmartScene, 'smartName' | 'type' | 'favoriteFlg'> {
  smartId: number;
  isFirstUse: boolean;
}

/** How a run ends. Only one of `done` and `failed` is called, and `waiting` at most once before it. */
export interface RunHandlers {
  done: () => void;
  failed: (reason: string | Refused) => void;
  waiting: (text: string) => void;
}

@Injectable({ providedIn: 'root' })
export class SmartService {
  private readonly storageService = inject(StorageService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commandResult = inject(CommandResult);

  /** Offers the scenes of leaving and coming home. Nothing of an earlier offer survives. */
  createCommonSmart(): void {
    const { isShowModel } = StaticVariable;
    const scenes: RecommendedScene[] = [
      { smartId: 10000001, smartName: '安心离家', type: '1', favoriteFlg: '1', isFirstUse: true },
      {
        smartId: 10000002,
        smartName: '回家即享',
        type: '2',
        favoriteFlg: isShowModel ? '0' : '1',
        isFirstUse: true,
      },
    ];
    this.storageService.set(this.commonSmartKey(), scenes);
  }

  /** The scenes that `createCommonSmart` offers. */
  commonSmartList(): RecommendedScene[] {
    return this.storageService.get(this.commonSmartKey()) ?? [];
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
    const reply = await this.httpService.httpPost<ControlAck[]>(address, request);
    if (reply.code === '200') this.follow(reply, handlers);
    return reply;
  }

  private follow(reply: ResponseEnvelope<ControlAck[]>, { done, failed, waiting }: RunHandlers): void {
    // A reply that names no gateway fails like one whose gateway does.
    const commands = reply.data?.length ? reply.data.map((ack) => ({ ...reply, data: [ack] })) : [reply];
    let left = commands.length;
    let hasEnded = false;
    let isWaiting = false;
    const end = (answer: () => void) => {
      if (!hasEnded) answer();
      hasEnded = true;
    };
    const wait = (text: string) => {
      if (!isWaiting && !hasEnded) waiting(text);
      isWaiting = true;
    };
    for (const command of commands) {
      this.commandResult.follow(
        command,
        () => --left || end(done),
        (reason) => end(() => failed(reason)),
        wait,
      );
    }
  }

  private commonSmartKey() {
    return StaticVariable.isShowModel ? 'commonSmartList_showMode' : 'commonSmartList';
  }
}
