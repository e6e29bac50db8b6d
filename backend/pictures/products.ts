import type { View } from '../catalogue/images.ts';
import type { Garment } from '../catalogue/productLines.ts';
import type { Item } from '../catalogue/styles.ts';
import { seededInteger } from '../random.ts';
import { drawBelt, drawCap, drawGiftCard, drawSneakers, drawTote } from './accessories.ts';
import { clothFilters, fabricOf, type Weave } from './cloth.ts';
import { drawDress, drawSkirt } from './dresses.ts';
import { drawTop } from './tops.ts';
import { drawTrousers } from './trousers.ts';

/**
 * How a kind of product is drawn, in a drawing of 720 by 1000 units. `close` is the part that the close-up shows:
 * position and size.
 */
type DrawingStyle = {
  drawItem(item: Item, behind: boolean, fill: string): string;
  /** True if the product stands on the floor. All others lie on it. */
  stands?: boolean;
  /** A transformation that makes the product fill the picture. */
  fit?: string;
  close: string;
};

const topDrawingStyle: DrawingStyle = {
  drawItem: drawTop,
  fit: 'translate(360 500) scale(1.2) translate(-360 -432)',
  close: '170 150 380 528',
};

const drawingStyles: Record<Garment, DrawingStyle> = {
  trousers: { drawItem: drawTrousers, stands: true, close: '190 90 340 472' },
  shorts: {
    drawItem: drawTrousers,
    fit: 'translate(360 500) scale(1.3) translate(-360 -350)',
    close: '170 160 380 528',
  },
  jacket: topDrawingStyle,
  shirt: topDrawingStyle,
  tee: topDrawingStyle,
  hoodie: topDrawingStyle,
  dress: { drawItem: drawDress, close: '180 120 360 500' },
  skirt: { drawItem: drawSkirt, fit: 'translate(360 500) scale(1.15) translate(-360 -500)', close: '190 190 340 472' },
  sneaker: { drawItem: drawSneakers, close: '300 330 330 458' },
  belt: { drawItem: drawBelt, close: '200 390 330 458' },
  cap: { drawItem: drawCap, close: '190 300 340 472' },
  tote: { drawItem: drawTote, close: '200 330 330 458' },
  card: { drawItem: drawGiftCard, close: '0 0 720 1000' },
};

const weavesByPalette: Record<string, Weave> = { denim: 'denim', twill: 'denim', cotton: 'knit', shirting: 'smooth' };

/** Larger than the drawing, because product lists crop their photos at the top and at the bottom. */
const photoFrame = '-60 -83 840 1166';
const squarePhotoFrame = '-223 -83 1166 1166';
const background = '<rect x="-223" y="-83" width="1166" height="1166" fill="url(#ground)"/>';

export const drawProduct = (item: Item, view: View, width: number, isSquare = false): string =>
  drawView(item, view, width, { backdrop: background, whole: isSquare ? squarePhotoFrame : photoFrame });

/** Draws a product without a background, for use in another picture. A product that `hangs` has no shadow beside it. */
export const drawWithoutBackground = (item: Item, width: number, hangs = false): string =>
  drawView(item, 'front', width, { hangs });

const filtersFor = ({ colour, code, style }: Item, scale: number): string =>
  clothFilters(seededInteger(1, 90, code), weavesByPalette[style.line.palette] ?? 'smooth', colour.fabric, scale);

export function drawSwatch(item: Item, width: number): string {
  const { fill, defs } = fabricOf(item.colour);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="40 40 120 120" width="${width}">
  <defs>${filtersFor(item, width / 120)}${defs}</defs>
  <rect width="200" height="200" fill="${fill}" filter="url(#cloth)"/></svg>`;
}

function drawView(
  item: Item,
  view: View,
  width: number,
  { backdrop = '', whole = '0 0 720 1000', hangs = false },
): string {
  const { garment } = item.style.line;
  const { drawItem: drawGarment, stands, fit, close } = drawingStyles[garment];
  const { fill, defs } = fabricOf(item.colour);
  const drawing = drawGarment(item, view === 'back' || view === 'backDetail', fill);
  const frame = view === 'front' || view === 'back' ? whole : close;
  const shadow =
    stands && !hangs
      ? '<ellipse cx="360" cy="938" rx="210" ry="16" fill="#4b4740" opacity="0.3" filter="url(#soft)"/>'
      : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${frame}" width="${width}">
  <defs>
    ${filtersFor(item, width / Number(frame.split(' ')[2]))}${defs}
    <linearGradient id="ground" x2="0" y2="1"><stop stop-color="#f4f3f1"/><stop offset="0.75" stop-color="#ecebe8"/><stop offset="1" stop-color="#e0deda"/></linearGradient>
    <filter id="lying" x="-10%" y="-10%" width="120%" height="125%" color-interpolation-filters="sRGB"><feGaussianBlur in="SourceAlpha" stdDeviation="11"/><feOffset dx="9" dy="16"/><feComponentTransfer><feFuncA type="linear" slope="0.34"/></feComponentTransfer><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>
  </defs>
  ${backdrop}${shadow}<g${fit ? ` transform="${fit}"` : ''}${stands || hangs ? '' : ' filter="url(#lying)"'}>${drawing}</g>
</svg>`;
}
