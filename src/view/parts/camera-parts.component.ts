/*
 * Two buttons try the scan page and the album, and both end in `code`, which the template shows
 * beneath them. The scan answers through a callback that it is given, the album through a promise.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { PageStack } from '../../core/navigation/page-stack';
import { Camera } from '../../platform/camera/camera';

/** The album, and the scan window on the page that scans any code. */
@Component({
  selector: 'app-camera-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section class="group">
      <h2>Camera and album</h2>
      <div class="card rows">
        <button type="button" class="row" (click)="scan()"><span class="name">Scan a code</span></button>
        <button type="button" class="row" (click)="pick()"><span class="name">Read a picture</span></button>
      </div>
      <p class="hint" role="status">{{ code() }}</p>
    </section>
  `,
})
export class CameraPartsComponent {
  private readonly camera = inject(Camera);
  private readonly pages = inject(PageStack);
  protected readonly code = signal('');

  protected scan(): void {
    // An arrow function, so `this` is still this component when the scan page calls it.
    const callbackFunction = async (code: string) => this.code.set(code);
    void this.pages.push('ScanNBCodePage', { pageName: 'my-product-scan', callbackFunction });
  }

  protected async pick(): Promise<void> {
    // A failure is shown like a result: `String` turns the reason into text, so an `Error` with
    // the message 'no access' appears as 'Error: no access'.
    this.code.set(await this.camera.readFromAlbum().catch(String));
  }
}
