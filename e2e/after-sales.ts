import type { Page } from '@playwright/test';
import { servicePath } from '../cloud/paths/service/service-methods.ts';
import type { Cloud } from '../cloud/server.ts';
import { type App, expect } from './app.ts';
import { button, field, follow } from './screen.ts';

/** The route of one method of the service-order server, for `cloud.answer`. */
export const route = (method: string) => `GET ${servicePath(method)}`;

/** The queries that one method got, decoded, without its name. */
export const queries = (cloud: Cloud, method: string) =>
  cloud
    .sent('GET', servicePath(method))
    .map(({ search }) => decodeURIComponent(search).replace(`method=${method}&`, ''));

/** Signs in on 8 March 2027 and opens the fourth tab. */
export async function openService(app: App, cloud: Cloud, start: Parameters<App['start']>[0] = {}) {
  cloud.state.offlineGateways = [];
  await app.page.clock.install({ time: new Date('2027-03-08T04:00:00Z') });
  await app.signIn('13800138000', start);
  await app.page
    .locator('page-tabs nav')
    .getByText(/服务|Service/)
    .click();
  await expect(app.page.locator('page-serve')).toBeVisible();
}

/** Turns each of the named wheels to an entry, and confirms. */
export async function turnWheels(page: Page, entries: Record<string, string> = {}): Promise<void> {
  const picker = page.locator('app-wheel-picker');
  // Not before it has come in and stands still.
  await picker.locator('.confirm').click({ trial: true });
  for (const [wheel, name] of Object.entries(entries)) {
    const entry = picker.getByRole('listbox', { name: wheel }).getByRole('option', { name, exact: true });
    // A finger would scroll first; a tap brings the entry there by itself.
    await entry.dispatchEvent('click');
    await expect(entry).toHaveAttribute('aria-selected', 'true');
    await expect(picker.locator('.moving')).toHaveCount(0);
  }
  await picker.locator('.confirm').click();
  await expect(picker).toHaveCount(0);
}

export async function chooseRegion(page: Page, wheels: Record<string, string>): Promise<void> {
  await button(page, /^所在地区/).click();
  await turnWheels(page, wheels);
}

/** Name and region, once the region list has come. */
export async function fillCustomer(page: Page): Promise<void> {
  await chooseRegion(page, { 省份: '浙江省', 城市: '杭州市', 区县: '西湖区' });
  await field(page, '姓名').fill('林知夏');
}

export async function fillRepair(page: Page, address = '云栖路8号'): Promise<void> {
  await follow(page, '在线报修');
  await fillCustomer(page);
  await field(page, '详细地址').fill(address);
  await button(page, /^购买日期/).click();
  await turnWheels(page, { 年: '2024', 月: '5', 日: '1' });
  await field(page, '故障描述').fill('不制冷');
  await button(page, /^上门时间/).click();
  await turnWheels(page);
}
