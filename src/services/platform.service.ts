import { Injectable } from '@angular/core';

/** Pixel ratio, width and height of the screens with a notch. */
const NOTCHED = ['3,375,812', '3,414,896', '2,414,896', '3,315,812', '3,390,844', '3,428,926'];

@Injectable({ providedIn: 'root' })
export class PlatformService {
  /** An iPhone whose screen has a notch. */
  isIphonex(): boolean {
    if (!/iphone/i.test(navigator.userAgent)) return false;
    return NOTCHED.includes([devicePixelRatio, screen.width, screen.height].join());
  }
}
