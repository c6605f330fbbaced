/*
 * Runs a `PageStack` against a plain element that stands in for `ion-nav`, to check when the swipe
 * back is allowed and how pushes behave when the session changes.
 */
import { TestBed } from '@angular/core/testing';
import { pages } from '../pages';
import { SessionLife } from '../session-life';
import { PageStack } from './page-stack';

/** A stack on an `ion-nav` that holds what `show` was given last. */
function stackOn(swipeGesture: boolean) {
  let shown: HTMLElement[] = [];
  const nav = Object.assign(document.createElement('div'), {
    swipeGesture,
    getLength: async () => shown.length,
    getByIndex: async (index: number) => ({ element: shown[index] }),
  });
  // The stack injects `SessionLife`, so it can only be created in an injection context.
  const stack = TestBed.runInInjectionContext(() => new PageStack());
  stack.attach(nav);
  const show = async (...pages: HTMLElement[]) => {
    shown = pages;
    nav.dispatchEvent(new Event('ionNavDidChange'));
    // The stack reads its pages asynchronously. It settles the swipe in the same go as it sets the
    // new top, so `swipeGesture` is up to date once this holds.
    await vi.waitUntil(() => stack.isOnTop(pages.at(-1)!), { interval: 1 });
  };
  return { stack, nav, show };
}

it.each([
  ['comes back on a phone that has it', true, false, true],
  ['stays away on a phone that has none', false, false, false],
  ['stays away when it was forbidden meanwhile', true, true, false],
])('after a page that asks first, the swipe back %s', async (_, isHabit, isForbidden, swipes) => {
  const { stack, nav, show } = stackOn(isHabit);
  const [root, form] = [document.createElement('div'), document.createElement('div')];
  // This first call also makes the stack remember the phone's habit, before `swipeGesture` is
  // overwritten.
  stack.keepFromSwipe(form);
  await show(root, form);
  expect(nav.swipeGesture).toBe(false);

  if (isForbidden) stack.forbidSwipeBack();
  await show(root);
  expect(nav.swipeGesture).toBe(swipes);
});

it('opens a page for a new session while the former one has the same on its way', async () => {
  const { stack, nav } = stackOn(false);
  vi.spyOn(pages, 'HintPage').mockResolvedValue(class {} as never);
  const insert = vi.fn(async () => true);
  Object.assign(nav, { insert });
  const session = TestBed.inject(SessionLife);
  session.begin();
  // Not awaited, so that it is still on its way when the next session begins.
  void stack.push('HintPage');
  session.begin();
  // The first of these does not count the former session's push as its own and queues a new one;
  // the second finds that one on its way and adds nothing. With the former push given up, one
  // `insert` remains of three pushes.
  await Promise.all([stack.push('HintPage'), stack.push('HintPage')]);
  expect(insert).toHaveBeenCalledOnce();
});
