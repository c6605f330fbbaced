/*
 * Checks that the list of sleep curves catches up by itself. The first entry is answered, the
 * second is not, and the answer that turns up later must reach the list without a third entry.
 */
import { TestBed } from '@angular/core/testing';
import { StaticVariable } from '../../../core/static-variable';
import { ok } from '../../../testing/binding-fixture';
import { SessionFixture } from '../../../testing/session-fixture';
import '../../../ui/picture/common-pictures';
import { SleepSecenDetailPage } from './sleep-secen-detail.page';

const SCENE = 'GET /api/apptimer/homes/7/smarts/3';
/**
 * A curve's id is its place in the arguments, so the first curve keeps id 0 when a second one
 * joins it.
 */
const curves = (...names: string[]) =>
  ok({ curveList: names.map((curveName, curveId) => ({ curveId, curveName, openFlg: '0' })) });

afterEach(() => vi.useRealTimers());

it('a new sleep curve comes into the list although the first look was lost', async () => {
  // Faked before the page exists, so that the waits it starts can be run forward by hand.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const { answers } = new SessionFixture();
  StaticVariable.currentHomeId = 7;
  answers['GET /api/apphome/homes/7'] = ok({ homeDetail: {} });
  const page = TestBed.createComponent(SleepSecenDetailPage);
  page.componentRef.setInput('smartScene', { smartId: 3, smartName: '睡眠管理', type: 'F' });
  const enter = () => {
    page.componentInstance.ionViewWillEnter();
    return vi.advanceTimersByTimeAsync(100);
  };
  answers[SCENE] = curves('夏夜');
  await enter();
  delete answers[SCENE];
  await enter();
  answers[SCENE] = curves('夏夜', '好眠');
  // Nobody enters again here: only the page's own repeated load can bring the second curve.
  await vi.advanceTimersByTimeAsync(3000);
  page.detectChanges();
  const names = [...page.nativeElement.querySelectorAll('li strong')].map(({ textContent }) => textContent);
  expect(names).toEqual(['夏夜', '好眠']);
});
