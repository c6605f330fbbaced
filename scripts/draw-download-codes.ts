/** Draws the codes of the about page from the addresses in the settings: `node scripts/draw-download-codes.ts`. */
import { writeFileSync } from 'node:fs';
import QRCode from 'qrcode';
import { settings } from '../src/core/settings.ts';

for (const [build, address] of Object.entries(settings.downloadAddresses)) {
  const file = new URL(`../src/assets/imgs/download-${build}.svg`, import.meta.url);
  writeFileSync(file, await QRCode.toString(address, { type: 'svg', margin: 0 }));
}
