/*
 * Takes a tap on a card down one of two paths. A scene marked `isFirstUse` is handed to
 * `SceneChanges`, and the list is read again once that succeeds; any other goes through the
 * inherited `run`. The fields supply what that base class leaves abstract.
 */
import { Injectable, inject } from '@angular/core';
import { StatusQuery } from '../../../core/records/command';
import type { SmartScene } from '../../../core/records/home';
import { statusQuery } from '../../rooms/room-cards';
import { SceneRunner } from '../run/scene-runner';
import { SceneChanges } from './scene-changes';
import type { SceneEntry } from './scene-entries';
import { SceneList } from './scene-list';

/** What the run button of a card does. */
@Injectable()
export class SceneRun extends SceneRunner {
  private readonly list = inject(SceneList);
  private readonly changes = inject(SceneChanges);

  protected readonly place = 'list';
  /**
   * Read afresh at each call, so that `mark` notices when the tab has been left or entered again.
   */
  protected readonly visit = () => this.list.visit;
  protected readonly reload = () => void this.list.getSmartList({ noNetTip: true });

  async runScenes(scene: SceneEntry): Promise<void> {
    if (!scene.isFirstUse) return this.workOn(scene, () => this.run(scene as SmartScene));
    this.list.tellKey('SCENE.RUN_SECEN');
    if (await this.changes.create(scene)) await this.list.getSmartList();
  }

  /** Nobody polls while the list shows. */
  protected readonly unitsOf = async ({ iuList = [] }: SmartScene) => {
    const units = statusQuery({ iuList, plcList: [], sbrList: [], boxList: [] });
    const query = Object.assign(new StatusQuery(), units, { noNetTip: true });
    const { data } = await this.controlService.getAllPlcAndIuDeviceStatus(query);
    // Without data the result is empty, so no unit counts as heating.
    return data?.statusList?.flatMap(({ values }) => values ?? []) ?? [];
  };
}
