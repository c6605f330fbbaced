/*
 * Lets the user link a scene to one key of a panel and closes once the choice is saved. The list,
 * the selection and the saving state live in KeyScenes, which is created for this page alone, so
 * an unsaved choice ends with the page. The page opens the service with the key and its accessory,
 * taps change the selection there, and save() sends it.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import type { PlcRecord } from '../../../core/records/home';
import { KeyScenes } from '../../../services/accessories/key-scenes';
import type { PanelKey } from '../../../services/accessories/ways';
import { ControlService } from '../../../services/control/control.service';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../../../ui/picture/scene-pictures';

/** Chooses the scene of one key of a scene panel. Its texts are Chinese in every language. */
@Component({
  selector: 'page-select-smart',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NotLoadedComponent, NothingComponent, PageHeaderComponent, PictureComponent],
  providers: [KeyScenes],
  template: `
    <app-page-header [heading]="'选择按键0' + (smart().index + 1) + '关联场景'">
      <button type="button" class="text-button" [attr.aria-busy]="scenes.isSaving()" (click)="save()">
        保存
      </button>
    </app-page-header>
    <main>
      @if (scenes.smartList(); as smartList) {
        @for (scene of smartList; track $index) {
          <button
            type="button"
            role="checkbox"
            class="card"
            [attr.aria-checked]="!!scene.isSelect"
            (click)="scenes.selectSmart(scene)"
          >
            <span class="disc"><app-picture [name]="controlService.getSmartSrc(scene.type, true)" /></span>
            <span class="name">{{ scene.smartName }}</span>
            <span class="tick"><app-picture name="icon_ok" /></span>
          </button>
        } @empty {
          <app-nothing text="暂无可关联的场景" />
        }
      } @else if (hasAsked()) {
        <app-not-loaded [again]="load" />
      }
    </main>
  `,
  styleUrl: './select-smart.page.scss',
})
export class SelectSmartPage extends BaseComponent implements OnInit {
  readonly smart = input.required<PanelKey>();
  readonly iuData = input.required<PlcRecord>();

  protected readonly scenes = inject(KeyScenes);
  protected readonly controlService = inject(ControlService);
  /**
   * Keeps the message about a failed load away during the first request. It appears only when that
   * request has ended and there is still no list; an empty list counts as loaded and shows its own
   * text.
   */
  protected readonly hasAsked = signal(false);

  ngOnInit(): void {
    void this.load().then(() => this.hasAsked.set(true));
  }

  /**
   * An arrow function keeps its "this" when the template hands it to the retry component. The
   * inputs are read at the time of the call, so creating the field early does no harm.
   */
  protected readonly load = () => this.scenes.open(this.smart(), this.iuData());

  protected async save(): Promise<void> {
    // The page stays open when saving does not succeed, so the selection is kept for another try.
    if (await this.scenes.save()) await this.closePage();
  }
}
