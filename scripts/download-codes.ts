/**
 * Draws the codes of the about page. A release gets those of its own settings while it is built; those of
 * development are drawn by `node scripts/download-codes.ts`.
 */
import { writeFileSync } from 'node:fs';
import QRCode from 'qrcode';
import { settings } from '../src/core/settings.ts';
import { root } from './tools.ts';

export async function drawDownloadCodes({ downloadAddresses }: typeof settings, app: string): Promise<void> {
  for (const [build, address] of Object.entries(downloadAddresses)) {
    const drawing = await QRCode.toString(address, { type: 'svg', margin: 0 });
    writeFileSync(`${root}${app}/assets/imgs/download-${build}.svg`, drawing);
  }
}

if (import.meta.main) await drawDownloadCodes(settings, 'src');
