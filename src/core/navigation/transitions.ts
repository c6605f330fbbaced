import { AnimationController } from '@ionic/angular/animation-controller';
import { beginSwipe } from './page-life';

/** A way to come to lie over the page and to go again. */
export type Transition = 'modal-from-right' | 'modal-from-bottom' | 'modal-scale' | 'sheet' | 'dialog';

type Animation = ReturnType<AnimationController['create']>;

interface Move {
  from: string;
  to: string;
  time: number;
  curve: string;
  /** From and to; the box is opaque all the time where this is not given. */
  opacity?: [number, number];
  /** The part of the screen that the page in the box fills. */
  height?: string;
}

const EVEN = 'cubic-bezier(.25, .1, .25, 1)';
const QUICK = 'cubic-bezier(.1, .7, .1, 1)';
const SETTLE = 'cubic-bezier(0.2, 0.8, 0.2, 1)';
const LEAVE = 'cubic-bezier(0.4, 0, 1, 1)';

/** How the box of something that lies over the page comes and goes. */
const MOVES: Record<`${Transition}-${'enter' | 'leave'}`, Move> = {
  'modal-from-right-enter': { from: 'translateX(100%)', to: 'translateX(0)', time: 500, curve: EVEN },
  'modal-from-right-leave': { from: 'translateX(0)', to: 'translateX(100%)', time: 300, curve: EVEN },
  'modal-from-bottom-enter': {
    from: 'translateY(100%)',
    to: 'translateY(55%)',
    time: 300,
    curve: EVEN,
    height: '45%',
  },
  'modal-from-bottom-leave': { from: 'translateY(55%)', to: 'translateY(100%)', time: 300, curve: EVEN },
  'modal-scale-enter': { from: 'scale(0)', to: 'scale(1)', time: 400, curve: QUICK },
  'modal-scale-leave': { from: 'scale(1)', to: 'scale(0)', time: 400, curve: QUICK },
  'sheet-enter': { from: 'translateY(100%)', to: 'translateY(0)', time: 320, curve: SETTLE },
  'sheet-leave': { from: 'translateY(0)', to: 'translateY(100%)', time: 200, curve: LEAVE },
  'dialog-enter': { from: 'scale(0.94)', to: 'scale(1)', time: 320, curve: SETTLE, opacity: [0, 1] },
  'dialog-leave': { from: 'scale(1)', to: 'scale(0.94)', time: 200, curve: LEAVE, opacity: [1, 0] },
};

const animations = new AnimationController();

export function animationsOf(transition: Transition) {
  const shade = 'var(--backdrop-opacity)';
  return {
    enterAnimation: (modal: HTMLElement) => move(modal, MOVES[`${transition}-enter`], ['0', shade]),
    leaveAnimation: (modal: HTMLElement) => move(modal, MOVES[`${transition}-leave`], [shade, '0']),
  };
}

function move(
  modal: HTMLElement,
  { from, to, time, curve, opacity, height }: Move,
  shade: string[],
): Animation {
  const box = animations
    .create()
    .addElement(modal.shadowRoot!.querySelector('.modal-wrapper')!)
    .fromTo('transform', from, to)
    .fromTo('opacity', ...(opacity ?? [1, 1]));
  const backdrop = animations
    .create()
    .addElement(modal.shadowRoot!.querySelector('ion-backdrop')!)
    .fromTo('opacity', shade[0], shade[1]);
  const page = modal.querySelector('.ion-page');
  if (height && page) box.addAnimation(animations.create().addElement(page).beforeStyles({ height }));
  return animations.create().addElement(modal).duration(time).easing(curve).addAnimation([box, backdrop]);
}

/** What the framework tells of two pages of which one makes way for the other. */
interface PageChange {
  enteringEl: HTMLElement;
  leavingEl: HTMLElement;
  direction?: 'back' | 'forward';
  /** A finger moves the pages, and may think better of it. */
  progressAnimation?: boolean;
}

/** The new page slides over the old one, or off it. The finger that swipes back holds the same move. */
export function slidePage(_stack: HTMLElement, change: PageChange): Animation {
  const { enteringEl, leavingEl, direction, progressAnimation } = change;
  if (progressAnimation) beginSwipe({ entering: enteringEl, leaving: leavingEl });
  const isBack = direction === 'back';
  const [upper, lower] = isBack ? [leavingEl, enteringEl] : [enteringEl, leavingEl];
  const way = <T>(away: T, there: T): [T, T] => (isBack ? [there, away] : [away, there]);
  const slide = animations
    .create()
    .addElement(upper)
    .fromTo('transform', ...way('translateX(100%)', 'translateX(0)'));
  const yieldRoom = animations
    .create()
    .addElement(lower)
    .fromTo('transform', ...way('translateX(0)', 'translateX(-30%)'))
    .fromTo('opacity', ...way(1, 0.7));
  return animations
    .create()
    .addElement(enteringEl)
    .beforeRemoveClass('ion-page-invisible')
    .duration(400)
    .easing(SETTLE)
    .addAnimation([slide, yieldRoom]);
}
