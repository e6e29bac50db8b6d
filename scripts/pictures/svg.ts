import { palette } from '../../src/design/theme/palette.ts';

/** The app's colours, and more for the pictures: lighter shades of its denim, and the thread for its seams. */
export const pictureColors = {
  ...palette,
  denim700: '#12213B',
  denim400: '#435679',
  denim300: '#72809A',
  denim200: '#A1ABBC',
  denim100: '#D0D5DD',
  denim50: '#E8EAEE',
  sky: '#DCE5EC',
  thread: '#C99A4A',
  gold: '#8F6A1E',
  skin: '#C68F6D',
  skinDark: '#8A5A40',
};

export type Size = { width: number; height: number };

export const svg = ({ width, height }: Size, ...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes.join('')}</svg>`;

export const rect = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`;

export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;

export const disc = (x: number, y: number, radius: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" ${more}/>`;

export const moveAndScale = (x: number, y: number, scale: number, shapes: string, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${shapes}</g>`;

/** Returns the shapes together with their mirror image. `width` is the width of both together. */
export const addMirrorImage = (width: number, shapes: string) =>
  `${shapes}<g transform="translate(${width} 0) scale(-1 1)">${shapes}</g>`;

export const drawStitches = (d: string, color = pictureColors.thread, width = 1.6) =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-dasharray="${width * 3.2} ${width * 1.7}"/>`;

export const addShadow = (shapes: string, depth = 10) =>
  `<defs><filter id="shadow${depth}" x="-20%" y="-20%" width="140%" height="150%"><feDropShadow dx="0" dy="${depth}" stdDeviation="${depth}" flood-color="${pictureColors.denim700}" flood-opacity=".28"/></filter></defs>` +
  `<g filter="url(#shadow${depth})">${shapes}</g>`;

type Gradient = { from: string; to: string; turn?: number };

let gradientCount = 0;
/** Draws a rectangle that changes from one colour to another, from top to bottom by default. */
export const gradientRect = ({ width, height }: Size, { from, to, turn = 90 }: Gradient, y = 0) => {
  const id = `fade${gradientCount++}`;
  return (
    `<linearGradient id="${id}" gradientTransform="rotate(${turn} .5 .5)"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>` +
    rect(0, y, width, height, `url(#${id})`)
  );
};

/** Draws the diagonal lines of twill. */
export const drawTwillLines = ({ width, height }: Size, color: string, scale = 1) =>
  `<defs><pattern id="weave" width="${6 * scale}" height="${6 * scale}" patternUnits="userSpaceOnUse" patternTransform="rotate(28)"><path d="M0 0V${6 * scale}" stroke="${pictureColors.white}" stroke-opacity=".13" stroke-width="${3 * scale}"/></pattern></defs>` +
  rect(0, 0, width, height, color) +
  rect(0, 0, width, height, 'url(#weave)');

/** Draws twill with threads of uneven thickness, like denim. */
export const drawDenim = (size: Size, color: string, scale = 1) =>
  drawTwillLines(size, color, scale) +
  `<defs><filter id="threads" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency="${0.02 / scale} ${0.35 / scale}" numOctaves="2" seed="7"/><feColorMatrix values="0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  .9 0 0 0 -.32"/></filter></defs>` +
  rect(0, 0, size.width, size.height, pictureColors.white, 'filter="url(#threads)" opacity=".35"');
