/*
 * Offers a new user three ways on: creating a home, joining one by scanning a code, or going
 * straight to the tabs. Each button has one method, which passes the step to a service or pushes
 * the next page. The page holds no state of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { CameraGate } from '../../services/device/camera-gate';
import { HomeCreation } from '../../services/home/home-creation';
import { Shell } from '../../services/session/shell';
import { PictureComponent } from '../../core/picture/picture.component';
import './pictures';

/** A new user's last step before the tabs: to create a home, to join one, or neither for now. */
@Component({
  selector: 'page-family-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  providers: [HomeCreation],
  template: `
    <main>
      <h1>{{ 'FAMILY_CHOICE.CHOICE' | translate }}</h1>
      <app-picture class="house" name="family_house" />
      <button type="button" class="card row" (click)="toFamilyAdd()">
        <app-picture class="disc" name="family_new" />
        <span class="name">{{ 'FAMILY_CHOICE.NEW_FAMILY' | translate }}</span>
        <app-picture name="icon_next" />
      </button>
      <button type="button" class="card row" (click)="toScan()">
        <app-picture class="disc" name="family_join" />
        <span class="name">{{ 'FAMILY_CHOICE.ADD_FAMILY' | translate }}</span>
        <app-picture name="icon_next" />
      </button>
    </main>
    <div class="footer">
      <button type="button" class="text-button" (click)="toHome()">
        {{ 'FAMILY_CHOICE.JUMP' | translate }}
      </button>
    </div>
  `,
  styleUrl: './family-choice.page.scss',
  host: { class: 'cooling' },
})
export class FamilyChoicePage extends BaseComponent {
  /**
   * Provided by the component itself, so this page has its own instance, separate from that of the
   * home list.
   */
  private readonly homeCreation = inject(HomeCreation);
  private readonly cameraGate = inject(CameraGate);
  private readonly shell = inject(Shell);

  protected toFamilyAdd(): void {
    // The argument tells HomeCreation where the user comes from; the home list passes another one.
    void this.homeCreation.toFamilyAdd('firstChoice');
  }

  protected async toScan(): Promise<void> {
    // The scan page opens only once the camera gate lets the user through. It gets newUser 1,
    // which the home list leaves out when it opens the same page.
    if (await this.cameraGate.pass(this.destroyRef))
      await this.pages.push('ScanPage', { newUser: 1, isFamily: true });
  }

  protected toHome(): void {
    void this.shell.enterShell();
  }
}
