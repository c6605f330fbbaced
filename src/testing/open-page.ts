/*
 * Mounts a page and lets a test act on it through its labels and button texts. The first rendering
 * and each action wait for pending work, so a test can look at the element straight after.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle } from './session-fixture';

/** A page in a test, used by the names and texts that a person would go by. Make a `SessionFixture` first. */
export async function openPage<T>(page: Type<T>, inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const element: HTMLElement = fixture.nativeElement;
  const update = async () => {
    // This waits on a timer, so under fake timers it does not return until the clock is advanced.
    await settle();
    await fixture.whenStable();
  };
  await update();
  return {
    element,
    async type(label: string, text: string) {
      const isMeant = (field: HTMLInputElement) =>
        field.getAttribute('aria-label') === label || field.labels?.[0]?.textContent === label;
      const field = [...element.querySelectorAll('input')].find(isMeant)!;
      field.value = text;
      // Setting the value from code raises no event, so the form would not notice the text without
      // this one.
      field.dispatchEvent(new Event('input'));
      await update();
    },
    async press(name: string) {
      [...element.querySelectorAll('button')].find((button) => button.textContent?.trim() === name)!.click();
      await update();
    },
  };
}
