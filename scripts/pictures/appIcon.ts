import { drawIcon } from './icons.ts';
import { drawDenim, drawStitches, moveAndScale, path, pictureColors, svg } from './svg.ts';

const size = { width: 1024, height: 1024 };

/** The first letter of the brand. */
const letter = path('M232 262H392L512 596 632 262H792L592 770H432Z', pictureColors.white);
const letterSeam = drawStitches('M268 288H374L512 672 650 288H756L574 744H450Z', pictureColors.red, 9);

/** Android crops icons to various shapes, and only the middle is always visible. */
const shrinkToMiddle = (shapes: string) => svg(size, moveAndScale(102, 102, 0.8, shapes));

/** The letter is sewn onto denim. It keeps a distance from the edge, because phones round the corners. */
export const appIcon = svg(size, drawDenim(size, pictureColors.denim, 3), letter, letterSeam);

/** Icons that phones draw on a coloured background, or fill with a colour. */
export const nativePictures = {
  letter: shrinkToMiddle(letter + letterSeam),
  plainLetter: shrinkToMiddle(letter),
  notification: svg({ width: 96, height: 96 }, moveAndScale(-29, -30, 0.15, letter)),
};

const shortcutStyle = { size: 24, box: 60, color: pictureColors.denim };

/** Icons for the shortcuts that phones show after a long press on the app's icon. */
export const shortcutIcons = {
  contact: drawIcon('phone', shortcutStyle),
  findAStore: drawIcon('map-pin', shortcutStyle),
  orders: drawIcon('shopping-bag', shortcutStyle),
  settings: drawIcon('settings', shortcutStyle),
};
