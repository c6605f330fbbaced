/*
 * Checks, with fake timers, that a dialog with `goneAfter` closes its `Overlay` on time although
 * the session ended first.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlay } from '../overlays';
import { SessionLife } from '../../session-life';
import { DialogComponent } from './dialog.component';

describe('A notice', () => {
  afterEach(() => void vi.useRealTimers());

  it('goes by itself, also when the session has ended meanwhile', async () => {
    vi.useFakeTimers();
    // Never laid on a page, so its `element` stays undefined and `close()` has only the answer to
    // settle.
    const overlay = new Overlay('dialog');
    const gone = vi.fn();
    void overlay.answer.then(gone);
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: Overlay, useValue: overlay }],
    });
    TestBed.inject(SessionLife).begin();
    const notice = TestBed.createComponent(DialogComponent);
    notice.componentRef.setInput('options', { message: 'Sent', goneAfter: 2000 });
    notice.detectChanges();
    TestBed.inject(SessionLife).end();
    // One millisecond short of 2000. The async variant also lets promises settle, which `close()`
    // needs before `answer` resolves.
    await vi.advanceTimersByTimeAsync(1999);
    expect(gone).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(gone).toHaveBeenCalled();
  });
});
