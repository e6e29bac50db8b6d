/*
 * Prepares sample pictures for the catalogue of components. The icons are SVG text that main.ts
 * still has to draw, while the photos are complete JPEGs that it writes unchanged.
 */
import { items } from '../../backend/catalogue/styles.ts';
import { encodeJpeg } from '../../backend/pictures/pictures.ts';
import { drawProduct, drawSwatch } from '../../backend/pictures/products.ts';
import { drawIcon } from './icons.ts';
import { disc, drawStitches, pictureColors, svg } from './svg.ts';

/** Sample products for the catalogue of components, with their codes in the local shop. */
const products = {
  jeans: '100150001',
  jacket: '100500001',
  shirt: '101070003',
  tee: '101500005',
  sneakers: '103520004',
};
const swatches = { indigo: '100150001', stonewash: '100150003', ecru: '100150006', plaid: '101070003' };

export const sampleIcons = {
  navigate: drawIcon('navigation', { size: 30 }),
  call: drawIcon('phone', { size: 30 }),
  /** The logo of a magazine that publishes reviews. */
  magazine: svg(
    { width: 28, height: 28 },
    disc(14, 14, 14, pictureColors.denim),
    drawStitches('M6 14H22M14 6V22', pictureColors.thread, 2),
  ),
};

/**
 * A code that the local shop lacks stops the run with its number, instead of leaving a sample out.
 */
const findItem = (code: string) => {
  const item = items.find((each) => each.code === code);
  if (!item) throw new Error(`The local shop has no ${code}`);
  return item;
};

/**
 * Gives pairs of file name and JPEG, products first. One failure rejects the whole list.
 */
export const createSamplePhotos = async () =>
  Promise.all([
    ...Object.entries(products).map(async ([name, code]) => {
      const size = { width: 480, height: 667, quality: 76 };
      return [name, await encodeJpeg(drawProduct(findItem(code), 'front', size.width), size)] as const;
    }),
    ...Object.entries(swatches).map(async ([name, code]) => {
      // The same width goes to the drawing and the encoder, so change it here for both. Swatch
      // names get a suffix: indigo becomes indigoSwatch.
      const size = { width: 96, height: 96, quality: 80 };
      return [`${name}Swatch`, await encodeJpeg(drawSwatch(findItem(code), size.width), size)] as const;
    }),
  ]);
