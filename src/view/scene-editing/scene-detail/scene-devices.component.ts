/*
 * Turns the sections of a SceneDraft into cards and carries taps on them back into that draft. The
 * looks are computed from the draft, so a change goes through the draft's methods and returns as
 * new cards; this component keeps no copy of the entries. Sheets, wheels and questions run through
 * one Busy, and the draft is changed only after they have been answered. The touched output tells
 * the parent that leaving should ask first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Busy } from '../../../core/busy';
import { SceneType } from '../../../core/codes/scene-types';
import { PageStack } from '../../../core/navigation/page-stack';
import { Dialogs } from '../../../core/overlays/dialogs';
import { PageOverlays } from '../../../core/overlays/page-overlays';
import { type SceneIuEntry, type ScenePlcEntry, SleepTypeEnum } from '../../../core/records/scene';
import { CommonService } from '../../../services/common.service';
import { type SceneDraft, minutesField } from '../../../services/scene-editing/scene-draft';
import { SceneModeImgService } from '../../../services/scenes/scene-mode-img.service';
import { StorageService } from '../../../services/storage.service';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { AccessoryCardComponent, type WayTap } from '../../../ui/scene-cards/accessory-card.component';
import { inCardOrder } from '../../../ui/scene-cards/card-looks';
import { UnitCardComponent } from '../../../ui/scene-cards/unit-card.component';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { accessoryLook, unitLook } from './scene-looks';
import { SleepingUnitCardComponent } from './sleeping-unit-card.component';

/**
 * Kept as text because the wheel shows these entries and hands the chosen text back.
 */
const RAISES = ['1', '2', '3', '4', '5'];

/** The cards of a scene or of a sleep curve's phases, and all that can be done on them. */
@Component({
  selector: 'app-scene-devices',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    AccessoryCardComponent,
    NothingComponent,
    SleepingUnitCardComponent,
    TranslatePipe,
    UnitCardComponent,
  ],
  templateUrl: './scene-devices.component.html',
  styles: `
    app-nothing {
      padding-block: var(--space-groups);
    }
  `,
})
export class SceneDevicesComponent {
  readonly draft = input.required<SceneDraft>();
  /** The user began a change that is worth a question before it is given up. */
  readonly touched = output<void>();

  private readonly pages = inject(PageStack);
  private readonly pageOverlays = inject(PageOverlays);
  private readonly dialogs = inject(Dialogs);
  private readonly wheelPickers = inject(WheelPickers);
  private readonly translate = inject(TranslateService);
  private readonly commonService = inject(CommonService);
  private readonly storageService = inject(StorageService);
  private readonly sceneModeImgService = inject(SceneModeImgService);
  private readonly destroyRef = inject(DestroyRef);
  /** A second tap is faster than a sheet or a dialog. */
  private readonly busy = new Busy();

  protected readonly SleepTypeEnum = SleepTypeEnum;
  protected readonly raises = computed(() => this.draft().type === SceneType.SUN_PROTECTION);
  /**
   * Each entry travels with its look, so that a tap can name the entry itself to the draft.
   * Sections are filtered last: one with neither units nor accessories would otherwise leave a
   * bare title.
   */
  protected readonly sections = computed(() => {
    const draft = this.draft();
    return draft
      .sections()
      .map(({ title, units, accessories }) => ({
        title,
        units: units.map((entry) => ({ entry, look: unitLook(entry, draft.type, this.sceneModeImgService) })),
        accessories: inCardOrder(accessories).map((entry) => ({ entry, look: accessoryLook(entry, draft) })),
      }))
      .filter(({ units, accessories }) => units.length || accessories.length);
  });

  /**
   * The draft is asked only if the entry allows it; otherwise the user is told that its settings
   * are fixed.
   */
  protected changeType(entry: ScenePlcEntry, { way, side }: WayTap): void {
    if (entry.canChangeSetting) this.draft().changeType(entry, way, side);
    else this.commonService.showToast('此场景智能设备参数不可设置!');
  }

  /**
   * Passes the minutes that this way has now. The answer does not come back here but as a
   * 'light-hour' event, which the scene page hands to the draft.
   */
  protected goLightControl(item: ScenePlcEntry, switchNo: number): void {
    const nowMin = item.ctrlJson[minutesField(item, switchNo)!];
    void this.pages.push('LightControlPage', { switchNo, item, nowMin });
  }

  /**
   * A sun protection scene sets a rise in degrees on wheels, other types open the sheet with the
   * unit's settings. touched goes out before the check, so a refused tap counts as well.
   */
  protected async showDetail(entry: SceneIuEntry): Promise<void> {
    this.touched.emit();
    if (!entry.canChangeSetting) return this.commonService.showToast('此场景空调参数不可设置!');
    await this.busy.run(() => (this.raises() ? this.initScroller(entry) : this.editTarget(entry)));
  }

  protected showHelp(): void {
    void this.busy.run(() => this.pageOverlays.show('SleepHelpPage', {}, 'dialog').answer);
  }

  /**
   * An entry with a ctrlPhase belongs to a phase of a sleep curve, and removing it does not emit
   * touched. The entry leaves the draft only after a yes.
   */
  protected async remove(entry: SceneIuEntry | ScenePlcEntry): Promise<void> {
    if (!entry.ctrlPhase) this.touched.emit();
    const question = this.translate.instant('SCENE.SURE_DELETE_AIR');
    if (await this.busy.run(() => this.dialogs.confirm(question, {}, this.destroyRef)))
      this.draft().remove(entry);
  }

  private async editTarget(entry: SceneIuEntry): Promise<void> {
    // The sheet works on the entry it is given and answers only whether it was saved; without that
    // the draft is not told.
    const isSaved = await this.pageOverlays.show('IuDetailPage', { entry }, 'sheet').answer;
    if (isSaved) this.draft().takeTarget(entry);
  }

  /**
   * The outer wheels hold a single fixed sign each, so only the middle one can be turned. A tempUp
   * of 3 is found at index 2; a missing one gives -1, which is lifted to 0, so the wheel starts at
   * 1.
   */
  private async initScroller(entry: SceneIuEntry): Promise<void> {
    const title = this.translate.instant('SCENE.TEMP');
    const choice = await this.wheelPickers.ask({
      title,
      isChinese: this.storageService.get('translate') !== 'en_US',
      wheels: [
        { label: '+', entries: ['+'], chosen: 0 },
        { label: title, entries: RAISES, chosen: Math.max(0, RAISES.indexOf(String(entry.ctrlJson.tempUp))) },
        { label: '℃', entries: ['℃'], chosen: 0 },
      ],
    });
    // Index 1 is the middle wheel, so this depends on the order of the wheels above. Without a
    // choice the entry keeps its value.
    if (choice) this.draft().setRaise(entry, Number(choice[1].text));
  }
}
