import sharp from 'sharp';
import type { Category } from '../catalogue/categories.ts';
import { type Item, items } from '../catalogue/styles.ts';
import { seededPick } from '../random.ts';
import { darken, lighten } from './cloth.ts';
import { drawWithoutBackground } from './products.ts';

const wallColours = ['#56667c', '#8a6f5b', '#6c7661', '#93664f', '#4c627d', '#776b62', '#54706e', '#87644c'];

/** The size of a category's picture. It is wide, because it fills a row of the menu or the header above a submenu. */
export const categorySize = { pxWidth: 1080, pxLength: 300 };

/**
 * Draws one item, at most `maxHeight` pixels high. The outer 30 percent of its width are cut off at the edge of the
 * picture.
 */
async function drawCroppedItem(
  item: Item,
  width: number,
  maxHeight: number,
  isLeft: boolean,
): Promise<{ input: Buffer; height: number }> {
  const trimmed = await sharp(Buffer.from(drawWithoutBackground(item, Math.round(width * 1.2))))
    .trim()
    .png()
    .toBuffer();
  const { data, info } = await sharp(trimmed).resize({ width }).png().toBuffer({ resolveWithObject: true });
  const height = Math.min(info.height, maxHeight);
  const hiddenWidth = Math.round(width * 0.3);
  const visibleArea = { left: isLeft ? hiddenWidth : 0, top: 0, width: width - hiddenWidth, height };
  return { input: await sharp(data).extract(visibleArea).toBuffer(), height };
}

/**
 * The maximum width in pixels. It is small, because a menu loads a dozen of these pictures, and they need not be sharp
 * behind a text.
 */
const maxWidth = 600;

/** Draws two products of the category, with room for the category's name between them. */
export async function drawCategory({ id, includesItem }: Category, requestedWidth: number): Promise<Buffer> {
  const width = Math.min(requestedWidth, maxWidth);
  const height = Math.round((width * categorySize.pxLength) / categorySize.pxWidth);
  const wall = seededPick(wallColours, id);
  const ground = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
  <defs><linearGradient id="wall" x2="1" y2="1"><stop stop-color="${lighten(wall, 0.18)}"/><stop offset="1" stop-color="${darken(wall, 0.2)}"/></linearGradient></defs>
  <rect width="100%" height="100%" fill="url(#wall)"/>
</svg>`;
  const range = items.filter(includesItem);
  const first = seededPick(range, `${id} first`);
  const others = range.filter(({ style, colour }) => style !== first.style && colour.group !== first.colour.group);
  const second = seededPick(others.length ? others : range, `${id} second`);
  const size = Math.round(width * 0.3);
  const layers = await Promise.all(
    [first, second].map(async (item, i) => {
      const { input, height: drawn } = await drawCroppedItem(item, size, Math.round(height * 0.92), i === 0);
      return { input, top: height - drawn, left: i ? width - Math.round(size * 0.7) : 0 };
    }),
  );
  return sharp(Buffer.from(ground)).composite(layers).png().toBuffer();
}
