import { DestroyRef, ElementRef, inject } from '@angular/core';
import { SystemBars } from '../../platform/screen/system-bars';

/** Gives the status bar light signs while a dark page shows. Call it while that page is being created. */
export function darkPage(): void {
  const bars = inject(SystemBars);
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const restore = () => void bars.useDarkSigns();
  page.addEventListener('ionViewWillEnter', () => void bars.useLightSigns());
  page.addEventListener('ionViewWillLeave', restore);
  inject(DestroyRef).onDestroy(restore);
}
