import gcoord from 'gcoord';
import { places } from './sample/places.ts';

const SIZE = 256;
const BLOCK = 64;

/** Where a place lies on the whole world's picture at a zoom level, in the coordinates that the tiles are drawn in. */
function pixelOf(place: { lat: number; lng: number }, zoom: number): [number, number] {
  const [lng, lat] = gcoord.transform([place.lng, place.lat], gcoord.BD09, gcoord.GCJ02);
  const world = SIZE * 2 ** zoom;
  const north = Math.log(Math.tan(Math.PI / 4 + (lat * Math.PI) / 360)) / Math.PI;
  return [((lng + 180) / 360) * world, ((1 - north) / 2) * world];
}

/** Made-up blocks between streets, the same for the same spot; some are parks and ponds. */
function blocks(x: number, y: number): string[] {
  return Array.from({ length: 16 }, (_, index) => {
    const [column, row] = [index % 4, Math.floor(index / 4)];
    const chance = Math.abs(Math.sin((x * 4 + column) * 12.9898 + (y * 4 + row) * 78.233) * 43758.5453) % 1;
    const fill = chance < 0.1 ? '#d5ead8' : chance < 0.14 ? '#cde6f2' : '#e9eeed';
    const [left, top] = [column * BLOCK + (column ? 1.5 : 4), row * BLOCK + (row ? 1.5 : 4)];
    const [right, bottom] = [(column + 1) * BLOCK - 1.5, (row + 1) * BLOCK - 1.5];
    return `<rect x="${left}" y="${top}" width="${right - left}" height="${bottom - top}" rx="4" fill="${fill}"/>`;
  });
}

/** One square of a plain map that names the known places. From afar, the first of each city stands for it. */
export function drawTile(zoom: number, x: number, y: number): string {
  const isNear = zoom >= 11;
  const labels = places
    .filter((place) => isNear || place === places.find(({ city }) => city === place.city))
    .flatMap((place) => {
      const [worldLeft, worldTop] = pixelOf(place, zoom);
      const [left, top] = [worldLeft - x * SIZE, worldTop - y * SIZE];
      // A name may reach into the next square.
      if (Math.max(Math.abs(left - SIZE / 2), Math.abs(top - SIZE / 2)) > SIZE) return [];
      const name = isNear ? place.name : place.city;
      return `<circle cx="${left}" cy="${top}" r="3"/><text x="${left}" y="${top + 17}">${name}</text>`;
    });
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}">` +
    `<rect width="${SIZE}" height="${SIZE}" fill="#fff"/>${blocks(x, y).join('')}` +
    `<g fill="#566668" font-family="sans-serif" font-size="12" text-anchor="middle">${labels.join('')}</g></svg>`
  );
}
