import { ChangeDetectionStrategy, Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import type { SmartScene } from '../../../core/records/home';
import { CommandDialogs } from '../../../services/control/command-dialogs';
import { isLinkage } from '../../../services/scenes/linkage/linkage-scenes';
import { SceneChanges } from '../../../services/scenes/list/scene-changes';
import {
  type SceneEntry,
  isLocked,
  isSleepManagement,
  keyOf,
} from '../../../services/scenes/list/scene-entries';
import { SceneList } from '../../../services/scenes/list/scene-list';
import { SceneRun } from '../../../services/scenes/list/scene-run';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { ListCardComponent } from './list-card.component';

/** Every scene of the home, to be run, switched, ordered and opened. */
@Component({
  selector: 'page-intelligent',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ListCardComponent, NotLoadedComponent, NothingComponent, PictureComponent, TranslatePipe],
  providers: [CommandDialogs, SceneChanges, SceneList, SceneRun],
  templateUrl: './intelligent.page.html',
  styleUrl: './intelligent.page.scss',
})
export class IntelligentPage extends BaseComponent {
  protected readonly list = inject(SceneList);
  protected readonly changes = inject(SceneChanges);
  protected readonly run = inject(SceneRun);
  protected readonly keyOf = keyOf;

  protected readonly isEdit = signal(false);
  private readonly cards = viewChild<ElementRef<HTMLElement>>('cards');
  /** While the cards are gone their room stays, so that the user returns to the place they left. */
  protected readonly keptHeight = signal(0);

  ionViewWillEnter(): void {
    this.list.enter();
  }

  ionViewWillLeave(): void {
    this.isEdit.set(false);
    this.keptHeight.update((height) => this.cards()?.nativeElement.offsetHeight || height);
    this.list.leave();
  }

  ionViewDidLeave(): void {
    this.list.smartList.set([]);
  }

  protected readonly reload = () => this.list.showScenes();

  protected editting(): void {
    this.isEdit.set(true);
  }

  protected finish(): void {
    this.isEdit.set(false);
    void this.changes.smartsSort();
  }

  protected addSecen(): void {
    void this.pages.push('AddPage', { smartList: this.list.smartList() as SmartScene[] });
  }

  protected async editScenes(scene: SceneEntry): Promise<void> {
    if (isLocked(scene)) return this.list.tell('请先关闭场景后再进行编辑。');
    if (!scene.isFirstUse) return this.openEditor(scene);
    const isHere = this.list.mark();
    const outcome = await this.changes.create(scene);
    if (!outcome?.isDone) this.list.tell(outcome?.reply?.message);
    else if (isHere()) await this.openEditor(outcome.scene);
  }

  private openEditor(scene: SceneEntry): Promise<void> {
    const params = { smartScene: scene as SmartScene, smartList: this.list.smartList() as SmartScene[] };
    if (isLinkage(scene)) return this.pages.push('AutoSceneDetailPage', params);
    return this.pages.push(isSleepManagement(scene) ? 'SleepSecenDetailPage' : 'SceneDetailPage', params);
  }
}
