import { type App, expect } from './app.ts';

/** The home with an accessory of every kind and both air monitors. */
export const HOME = 1012;

/** Signs in there, with the browser's clock in the journey's hands, and opens a device from its card. */
export async function openDevice(app: App, name: string, time?: Date): Promise<void> {
  await app.page.clock.install({ time });
  await app.signIn('13800138012', { phone: 'android' });
  await openCard(app, name);
}

export async function openCard({ page }: App, name: string): Promise<void> {
  const card = page.locator('page-device').getByRole('button', { name, exact: true });
  await card.click();
  // The page has come in once the dashboard is out of sight.
  await expect(card).toBeHidden();
}
