/*
 * Shows a picture under a crop frame and closes its overlay with the result. The cropper loads
 * `address` and reports either that it is ready, which enables the confirm button, or that loading
 * failed, which closes the overlay with the empty text. Cancelling closes it without a value, so
 * that the caller can tell backing out from a bad picture. Automatic cropping is off, so nothing
 * is cut while the frame moves; `confirm` does it once at the end.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ImageCropperComponent } from 'ngx-image-cropper';
import { Overlay } from '../../core/overlays/overlays';

/** Lets the user cut a square out of a picture. Answers its data address, or the empty text for what is no picture. */
@Component({
  selector: 'app-cropper',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ImageCropperComponent, TranslatePipe],
  template: `
    <header class="header">
      <span></span>
      <h1>{{ 'SELECT_AVATAR.CROP' | translate }}</h1>
      <span></span>
    </header>
    <main>
      <image-cropper
        format="png"
        [imageURL]="address()"
        [imageAltText]="'MY_ACCOUNT.HEAD_IMG' | translate"
        [cropperFrameAriaLabel]="'SELECT_AVATAR.CROP' | translate"
        [autoCrop]="false"
        [maintainAspectRatio]="true"
        [roundCropper]="true"
        [resizeToWidth]="side()"
        [onlyScaleDown]="true"
        (cropperReady)="isReady.set(true)"
        (loadImageFailed)="overlay.close('')"
      />
    </main>
    <div class="footer">
      <button type="button" class="button second" (click)="overlay.close()">
        {{ 'COMMON.CANCEL' | translate }}
      </button>
      <button type="button" class="button" [disabled]="!isReady()" (click)="confirm()">
        {{ 'COMMON.CONFIRM' | translate }}
      </button>
    </div>
  `,
  styles: `
    .header {
      margin-top: var(--ion-safe-area-top, 0px);
    }
    main {
      display: flex;
      align-items: center;
      container-type: size;
    }
    image-cropper {
      --cropper-outline-color: var(--surface-shade);
      --cropper-overlay-color: var(--surface-page);
      --cropper-color: var(--accent-deep);

      max-height: 100cqh;
      padding: var(--space-edge);
    }
  `,
})
export class CropperComponent {
  readonly address = input.required<string>();
  /** Of the square that is answered, in pixels at most. */
  readonly side = input.required<number>();
  protected readonly overlay = inject<Overlay<string>>(Overlay);
  /**
   * Keeps the confirm button disabled until the cropper has loaded the picture and can cut it.
   */
  protected readonly isReady = signal(false);
  private readonly cropper = viewChild.required(ImageCropperComponent);

  protected confirm(): void {
    // For 'base64' the cropper returns its result directly, not as a promise. When it returns
    // nothing, the answer is the empty text, the same as after a failed load.
    void this.overlay.close(this.cropper().crop('base64')?.base64 ?? '');
  }
}
