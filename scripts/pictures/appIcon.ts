import { line } from './lines.ts';
import { at, cloth, ink, path, stitches, svg } from './svg.ts';

const size = { width: 1024, height: 1024 };

/** The first letter of the brand. */
const letter = path('M232 262H392L512 596 632 262H792L592 770H432Z', ink.white);
const seam = stitches('M268 288H374L512 672 650 288H756L574 744H450Z', ink.red, 9);

/** Android crops icons to various shapes, and only the middle is always visible. */
const inTheMiddle = (shapes: string) => svg(size, at(102, 102, 0.8, shapes));

/** The letter is sewn onto denim. It keeps a distance from the edge, because phones round the corners. */
export const appIcon = svg(size, cloth(size, ink.denim, 3), letter, seam);

/** Phones draw these on a coloured background, or fill them with a colour. */
export const nativePictures = {
  letter: inTheMiddle(letter + seam),
  plainLetter: inTheMiddle(letter),
  notification: svg({ width: 96, height: 96 }, at(-29, -30, 0.15, letter)),
};

const look = { size: 24, box: 60, color: ink.denim };

/** For the shortcuts that phones show when the app's icon is held. */
export const shortcuts = {
  contact: line('phone', look),
  findAStore: line('map-pin', look),
  orders: line('shopping-bag', look),
  settings: line('settings', look),
};
