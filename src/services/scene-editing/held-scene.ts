/*
 * Reads one scene, keeps it in a signal, and sends changes to it and its sleep curves. `open` must
 * name the scene before anything else is called, because reads and curve requests use the ids it
 * stores. Changes carry the `updateTime` last read, so the service can refuse one based on an old
 * state; such a refusal brings the newer scene into `detail`. Most changes go through `write`,
 * which announces those that were done, while deleting the scene is left to `SceneWrites`.
 */
import { Injectable, inject, signal } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { ChangedKind } from '../../core/records/change';
import type { SmartScene } from '../../core/records/home';
import type { SceneDetail, SleepCurve } from '../../core/records/scene';
import type { RequestOptions } from '../requests/http.service';
import { STALE, SureWrites, type Write } from '../requests/sure-writes';
import { isOn } from '../scenes/scene-codes';
import { SceneWrites } from '../scenes/scene-writes';
import { isStoredAs } from '../scenes/stored-as';
import { type EditedCurve, type EditedScene, curveBody } from './scene-bodies';
import { SceneRequests } from './scene-requests';

/** "No such curve", when one is deleted. */
const GONE = ['201'];

/**
 * Undefined when the scene, its list or the curve is missing.
 */
export const curveIn = (scene: SceneDetail | undefined, curveId: number | undefined) =>
  scene?.curveList?.find((curve) => sameId(curve.curveId, curveId));

/** One scene as the service holds it, for the page that edits it or its sleep curves. The page provides it. */
@Injectable()
export class HeldScene {
  private readonly requests = inject(SceneRequests);
  private readonly sceneWrites = inject(SceneWrites);
  private readonly events = inject(EventBus);
  /**
   * Keeps a slow, older reply from overwriting what a later read or a local change has put into
   * `detail`.
   */
  private readonly questions = new Questions();
  private readonly writes = new SureWrites<SceneDetail>({
    // Reads the ids when it is called, so it follows the latest `open`. A refusal counts as no
    // scene, and `detail` is not touched.
    read: async () => {
      const reply = await this.requests.read(this.homeId, this.smartId);
      return reply?.code === '200' ? reply.data : undefined;
    },
  });
  private homeId: number | string = '';
  private smartId: SmartScene['smartId'] = '';

  /**
   * As the page has read it. A refused save brings in what somebody else has changed. What a look after a lost save
   * finds stays out, or the next save would replace it without a word.
   */
  readonly detail = signal<SceneDetail | undefined>(undefined);
  /** Of what is changed here. */
  readonly sign = Symbol();

  /**
   * Only stores the ids; `detail` stays as it was until `read` succeeds.
   */
  open(homeId: number | string, smartId: SmartScene['smartId']): void {
    this.homeId = homeId;
    this.smartId = smartId;
  }

  async read(options?: RequestOptions) {
    // Taken before the request goes out, so that of two overlapping reads only the later one may
    // set `detail`. The caller gets its reply either way.
    const isNewest = this.questions.ask();
    const reply = await this.requests.read(this.homeId, this.smartId, options);
    if (reply?.code === '200' && reply.data && isNewest()) this.detail.set(reply.data);
    return reply;
  }

  update(scene: EditedScene) {
    // The stamp comes from `detail`, not from the edited scene. The same body serves to send and
    // to recognise the scene as saved.
    const body = { ...this.requests.bodyOf(scene), updateTime: this.detail()?.updateTime };
    return this.write('scene', scene.smartId, {
      send: () => this.requests.update(scene.smartId, body),
      isDone: (now) => isStoredAs(body, now),
    });
  }

  async remove(scene: SmartScene) {
    // The passed scene's stamp is used only while `detail` has none.
    const { updateTime = scene.updateTime } = this.detail() ?? {};
    const outcome = await this.sceneWrites.remove({ ...scene, updateTime }, this.sign);
    // Brings in the scene as it is now, with the stamp that another try needs.
    if (!outcome.isDone && outcome.reply?.code === STALE) await this.read();
    return outcome;
  }

  saveCurve(curve: EditedCurve) {
    const { sbrList, ...sent } = curveBody(curve).curveDetail;
    // Pillows are compared by `deviceMac` alone; the rest of their fields do not count.
    const wanted = { ...sent, sbrList: sbrList.map(({ deviceMac }) => ({ deviceMac })) };
    // A new curve has no id to look for, so a stored curve with the same content counts as this
    // one.
    const isThis = ({ curveId }: SleepCurve) => curve.curveId === undefined || sameId(curveId, curve.curveId);
    const read = { ...curve, updateTime: this.stampOf(curve) };
    return this.write('sleepCurve', curve.curveId, {
      send: () => this.requests.saveCurve(read),
      isDone: (now) => !!now.curveList?.some((stored) => isThis(stored) && isStoredAs(wanted, stored)),
    });
  }

  deleteCurve(curve: SleepCurve) {
    const read = { ...curve, updateTime: this.stampOf(curve) };
    return this.write('sleepCurve', curve.curveId, {
      send: () => this.requests.deleteCurve(this.homeId, read),
      isDone: (now) => !curveIn(now, curve.curveId),
      stale: GONE,
    });
  }

  async switchCurve(curve: SleepCurve) {
    // The state wanted. The curve that is sent still carries its present flag.
    const openFlg = isOn(curve.openFlg) ? '0' : '1';
    const outcome = await this.write('sleepCurve', curve.curveId, {
      // The stamp is taken from `now` if that is given, otherwise from `detail`.
      send: (now) =>
        this.requests.switchCurve(this.homeId, { ...curve, updateTime: this.stampOf(curve, now) }),
      isDone: (now) => isOn(curveIn(now, curve.curveId)?.openFlg) === isOn(openFlg),
    });
    // On success only the flag and stamp of this curve change in `detail`. Otherwise a scene that
    // was found is taken over whole, whatever the code.
    if (outcome.reply?.code === '200') {
      const { updateTime = curve.updateTime } = outcome.reply.data ?? {};
      this.changeCurve(curve.curveId, { openFlg, updateTime });
    } else if (outcome.held) this.take(outcome.held);
    return outcome;
  }

  private changeCurve(curveId: number, changes: Partial<SleepCurve>): void {
    // A read still under way may have been answered before this change and would undo it.
    this.questions.outdate();
    this.detail.update(
      (scene) =>
        scene && {
          ...scene,
          curveList: scene.curveList?.map((one) =>
            sameId(one.curveId, curveId) ? { ...one, ...changes } : one,
          ),
        },
    );
  }

  private take(now: SceneDetail): void {
    this.questions.outdate();
    this.detail.set(now);
  }

  private stampOf({ curveId, updateTime }: Partial<SleepCurve>, scene = this.detail()): number | undefined {
    // The held stamp beats the caller's: with 7 in the scene and 5 in the curve, 7 is sent.
    return curveIn(scene, curveId)?.updateTime ?? updateTime;
  }

  private async write<T extends { curveId?: number; updateTime?: number } | null>(
    kind: ChangedKind,
    id: number | string | undefined,
    write: Write<T, SceneDetail>,
  ) {
    const outcome = await this.writes.write(write);
    // Only a stale refusal replaces `detail` here. After a success it keeps its old stamps until
    // somebody reads again; `switchCurve` alone patches them itself.
    if (outcome.held && outcome.reply?.code === STALE) this.take(outcome.held);
    const { curveId, updateTime } = outcome.reply?.data ?? {};
    // A new curve has no id until the reply names it. `sign` lets a listener recognise its own
    // change.
    const change = { kind, id: id ?? curveId, homeId: this.homeId, updateTime, by: this.sign };
    if (outcome.isDone) this.events.publish('changed', change);
    return outcome;
  }
}
