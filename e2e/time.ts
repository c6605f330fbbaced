import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';

const STEP = 1_000;

/** Lets time pass for the stand-in and for pages whose clock is installed. It goes by in seconds, so that answers arrive in between. */
export async function letTimePass(ms: number, cloud: Cloud, ...pages: Page[]): Promise<void> {
  for (let left = ms; left > 0; left -= STEP) {
    const step = Math.min(left, STEP);
    await cloud.letTimePass(step);
    for (const page of pages) await page.clock.runFor(step);
  }
}
