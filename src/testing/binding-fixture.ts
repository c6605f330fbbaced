import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SessionFixture } from './session-fixture';

/** For tests of adding devices: time stands still, and the services of a page are there without the page. */
export function bindingFixture(...providers: Provider[]): SessionFixture {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers });
  return new SessionFixture();
}

export const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

export const ok = (data: unknown = {}) => ({ code: '200', message: '操作成功', data });

/** A reply that takes so long. */
export const late = <T>(ms: number, reply: T) => new Promise<T>((resolve) => setTimeout(resolve, ms, reply));
