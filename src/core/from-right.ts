import { AnimationController } from '@ionic/angular/animation-controller';

/** How a page that lies over the others comes in from the right, and leaves there again. */
const animations = new AnimationController();

function slide(modal: HTMLElement, from: string, to: string, duration: number) {
  const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
  const page = animations
    .create()
    .addElement(modal.shadowRoot!.querySelector('.modal-wrapper')!)
    .beforeStyles({ opacity: 1 })
    .fromTo('transform', `translateX(${from})`, `translateX(${to})`);
  return animations
    .create()
    .addElement(modal)
    .easing('cubic-bezier(.25, .1, .25, 1)')
    .duration(isStill ? 0 : duration)
    .addAnimation(page);
}

export const fromRight = {
  enterAnimation: (modal: HTMLElement) => slide(modal, '100%', '0', 500),
  leaveAnimation: (modal: HTMLElement) => slide(modal, '0', '100%', 300),
};
