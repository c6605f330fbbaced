/*
 * Turns a scanned code, or one found in an album picture, into an invitation and hands it to
 * FamilyJoinPage. Both ways pass their text through readInvitation: a readable invitation goes to
 * toJoin, anything else is refused through the same reader. The reader also drives the scan window
 * and the light, so it is the state that the template and the methods share.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { type HomeInvitationCode, readInvitation } from '../../../services/family/invitation';
import { CodeReader } from '../../../services/scanning/code-reader';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { darkPage } from '../../../ui/scan-window/dark-page';
import { ScanWindowComponent } from '../../../ui/scan-window/scan-window.component';

/**
 * In milliseconds; handed to the reader with each album request.
 */
const ALBUM_FAILURE_DELAY = 500;

/** Reads the code that invites to a home, and makes way for the page that joins it. */
@Component({
  selector: 'page-scan',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, ScanWindowComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="isFamily() ? ('ADD_MEMBER.SCAN_ADD' | translate) : ''" />
    <main>
      <app-scan-window [reader]="reader" [tip]="'BINDING.NOT_VALID_QR_CODE' | translate" />
      @if (isFamily()) {
        <p>{{ 'ADD_MEMBER.SCAN_QR_CODE' | translate }}</p>
      }
      <div class="other-ways">
        <button type="button" (click)="openAlbum()"><app-picture name="icon_album" />相册</button>
        <button type="button" [attr.aria-pressed]="reader.light()" (click)="reader.toggleLight()">
          <app-picture name="icon_flashlight" />打开手电筒
        </button>
      </div>
    </main>
  `,
  styleUrl: '../../../ui/scan-window/scanner-page.scss',
})
export class ScanPage extends BaseComponent {
  readonly isFamily = input<boolean>();
  /** 1: the tabs are still to be opened after joining. */
  readonly newUser = input<number>();

  /**
   * The callback names this.reader, which is set by the time a text can arrive, since the reader
   * calls back only after it has been constructed.
   */
  protected readonly reader: CodeReader = new CodeReader((text) => {
    const invitation = readInvitation(text);
    if (invitation) void this.toJoin(invitation);
    else this.reader.refuse();
  });

  constructor() {
    super();
    darkPage();
    this.pages.forbidSwipeBack();
  }

  protected async openAlbum(): Promise<void> {
    // An undefined text ends the attempt silently: nothing is joined and nothing is refused. Only
    // a text that is no invitation is refused.
    const text = await this.reader.fromAlbum(ALBUM_FAILURE_DELAY);
    if (text === undefined) return;
    const invitation = readInvitation(text);
    if (invitation) await this.toJoin(invitation);
    else this.reader.refuseFromAlbum();
  }

  private async toJoin(invitation: HomeInvitationCode): Promise<void> {
    // The join page is pushed before this one closes. A missing newUser goes out as 0, so the join
    // page always gets a number.
    await this.pages.push('FamilyJoinPage', { ...invitation, newUser: this.newUser() ?? 0 });
    await this.closePage();
  }
}
