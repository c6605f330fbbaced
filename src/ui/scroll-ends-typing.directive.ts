import { Directive, inject } from '@angular/core';
import { Phone } from '../platform/phone';
import { SoftKeyboard } from '../platform/screen/soft-keyboard';

/** A finger that has moved less than so many pixels is tapping. */
const SLACK = 10;

/**
 * An iPhone's keyboard has no key that closes it, so scrolling the form does. It is the finger that counts: the app's
 * own scrolling keeps the field in sight. A field with the class `keeps-keyboard` gives it up only on the way up.
 */
@Directive({
  selector: '[appScrollEndsTyping]',
  host: { '(touchstart)': 'start = $event.touches[0].clientY', '(touchmove)': 'follow($event)' },
})
export class ScrollEndsTypingDirective {
  protected start = 0;
  private readonly phone = inject(Phone);
  private readonly keyboard = inject(SoftKeyboard);

  protected follow({ touches, target }: TouchEvent): void {
    const field = document.activeElement;
    const pulledDown = touches[0].clientY - this.start;
    if (!this.phone.isAppleDevice || target === field || Math.abs(pulledDown) < SLACK) return;
    if (pulledDown > 0 || !field?.closest('.keeps-keyboard')) void this.keyboard.close();
  }
}
