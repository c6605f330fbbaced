/*
 * Renders the component with real markup and checks both halves of its work: what remains of the
 * text after filtering, and where a tap on a link goes.
 */
import { TestBed } from '@angular/core/testing';
import { Links } from '../../platform/other-apps/links';
import { MarkupComponent } from './markup.component';

async function shown(content: string): Promise<HTMLElement> {
  const fixture = TestBed.createComponent(MarkupComponent);
  fixture.componentRef.setInput('content', content);
  await fixture.whenStable();
  // The first child is the template's own `div`, so its `innerHTML` is just what the filter let
  // through.
  return fixture.nativeElement.firstElementChild;
}

it('keeps how a text looks, and nothing that asks or acts', async () => {
  const kept = '<table><tbody><tr><td style="color: red">1</td></tr></tbody></table><img src="a.png">';
  const acting = `<form><input type="password"><textarea></textarea><select></select><button></button></form>
    <iframe src="x"></iframe><link rel="stylesheet" href="x"><style>*{}</style><dialog open></dialog>`;
  // The line break and indent between the removed tags stay behind as text, hence `trim`.
  expect((await shown(kept + acting)).innerHTML.trim()).toBe(kept);
});

it.each([
  ['opens a link beside the app, never in its place', 'open', 'https://example.org/terms'],
  ['dials a number', 'dial', '400-820-1380'],
] as const)('%s', async (_, way, goal) => {
  // The mock keeps the test from really opening or dialling.
  const links = vi.spyOn(TestBed.inject(Links), way).mockReturnValue();
  const text = await shown(`<a href="${way === 'dial' ? 'tel:' : ''}${goal}"><b>Terms</b></a>`);
  // The tap lands on the `b` inside the link and must bubble to the host's listener. Were it not
  // cancelable, `defaultPrevented` would stay false.
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
  text.querySelector('b')!.dispatchEvent(tap);
  expect([tap.defaultPrevented, links.mock.calls]).toEqual([true, [[goal]]]);
});
