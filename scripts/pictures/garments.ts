/*
 * Draws clothes as pieces of SVG text, without an svg element around them, so that scenes.ts can
 * place and scale them inside larger pictures. Each drawing has its own coordinates that start at
 * the top left, and takes its colours from the caller. Later shapes cover earlier ones, so the
 * order of the strings matters. Symmetrical parts are drawn for the left half and mirrored over
 * the full width; parts that exist once, such as a shirt's pocket, stay outside the mirror.
 */
import { addMirrorImage, disc, drawStitches, path, pictureColors, rect } from './svg.ts';

/** The colours of a garment: its cloth, the darker parts and the thread. */
type GarmentColors = { cloth: string; shade: string; thread?: string };

/**
 * The satisfies check keeps the exact keys, and scenes.ts uses them as the type of a colour name.
 * Entries without a thread get the default of the function that draws them.
 */
export const garmentColors = {
  dark: { cloth: pictureColors.denim, shade: pictureColors.denim700 },
  middle: { cloth: '#2F5583', shade: '#234369' },
  light: { cloth: '#7E9DB8', shade: '#6686A4', thread: '#F0E2C4' },
  ecru: { cloth: '#EFEAE0', shade: '#DDD5C6', thread: '#B9AC93' },
  black: { cloth: '#2B2B2E', shade: '#1E1E21', thread: '#77777C' },
  red: { cloth: pictureColors.red, shade: '#A10F28', thread: '#E7A2AE' },
  white: { cloth: pictureColors.white, shade: '#E4E6EA', thread: pictureColors.denim200 },
  grey: { cloth: '#B9BEC6', shade: '#A5ABB5', thread: '#8B929E' },
} satisfies Record<string, GarmentColors>;

/** Draws jeans, 160 wide and 260 high. */
export function drawJeans({ cloth, shade, thread = pictureColors.thread }: GarmentColors) {
  const seam = (d: string) => drawStitches(d, thread, 1.3);
  // The waistband follows the mirrored part to cover the upper ends of its shapes. The curved seam
  // at x 90 is not mirrored, or a second one would appear at x 70. The button sits at 17.5,
  // halfway between the band's edges at 10 and 25.
  return [
    path('M36 12H124L131 64 139 250Q118 254 97 250L82 92Q80 84 78 92L63 250Q42 254 21 250L29 64Z', cloth),
    path('M82 92Q80 84 78 92L74 134Q80 108 86 134Z', shade),
    addMirrorImage(
      160,
      path('M46 96Q56 84 66 98L57 224Q45 232 36 222Z', pictureColors.white, 'opacity=".06"') +
        path('M42 25Q43 46 31 51L29 64 36 25Z', shade) +
        seam('M43 26Q45 48 31 53') +
        seam('M33 62 25 240') +
        seam('M22 238Q42 242 64 238') +
        rect(50, 8, 5, 20, shade, 'rx="1"'),
    ),
    path('M36 10H124V25H36Z', cloth),
    path('M36 25H124', 'none', `stroke="${shade}" stroke-width="1.5"`),
    seam('M37 13H123'),
    seam('M37 22.5H123'),
    path('M80 25V84', 'none', `stroke="${shade}" stroke-width="1.5"`),
    seam('M90 26V56Q90 68 81 72'),
    disc(80, 17.5, 3.6, thread),
  ].join('');
}

/** Draws a jacket, 240 wide and 250 high. */
export function drawJacket({ cloth, shade, thread = pictureColors.thread }: GarmentColors) {
  const seam = (d: string) => drawStitches(d, thread, 1.4);
  // The sleeve comes first so that the body covers its inner edge. The body ends at x 120, the
  // middle of 240, where its mirror image meets it.
  const half =
    path('M58 44Q38 54 33 92L16 206Q32 216 48 213L68 112Z', cloth) +
    path('M66 96 68 112 48 213 44 213Z', shade) +
    seam('M19 190Q34 199 51 196') +
    path('M98 30 57 44Q66 70 67 100L69 228H120V48Z', cloth) +
    seam('M67 91H113') +
    seam('M58 46Q67 72 69 102') +
    seam('M84 108 92 208') +
    seam('M70 211H113') +
    path('M79 88H107V101L93 108 79 101Z', shade) +
    seam('M81 90V100L93 105.5 105 100V90') +
    disc(93, 100, 1.9, thread);
  // The strip from x 113 to 127 hides the join of the halves at 120. The collar is mirrored
  // separately, after that strip, because the strip would otherwise cover its inner corners.
  return [
    path('M96 32Q120 14 144 32L120 66Z', shade),
    addMirrorImage(240, half),
    rect(113, 48, 14, 180, cloth),
    path('M113 56V228', 'none', `stroke="${shade}" stroke-width="1.4"`),
    seam('M125 56V227'),
    addMirrorImage(240, path('M98 27 87 36 98 70 120 50Q104 44 98 27Z', shade) + seam('M91 38 100 65 116 50')),
    ...[74, 106, 138, 170, 202, 220].map((y) => disc(119, y, 2.7, thread)),
  ].join('');
}

/** Draws a T-shirt, 200 wide and 200 high. */
export function drawTee({ cloth, shade, thread = shade }: GarmentColors) {
  // Unlike the other garments, the thread falls back to the shade, so a dark or middle T-shirt
  // gets stitches in the tone of its cloth.
  return [
    path('M70 18Q100 30 130 18L168 34 194 82 164 98 152 80V188Q100 194 48 188V80L36 98 6 82 32 34Z', cloth),
    addMirrorImage(200, path('M48 80V112L42 90Z', shade) + drawStitches('M10 79 38 94', thread, 1.2)),
    path('M70 18Q100 54 130 18L124 16Q100 42 76 16Z', shade),
    drawStitches('M49 181Q100 187 151 181', thread, 1.2),
  ].join('');
}

/** Draws a shirt, 200 wide and 240 high. */
export function drawShirt({ cloth, shade, thread = pictureColors.thread }: GarmentColors) {
  const half =
    path('M76 20 42 36Q28 60 22 110L12 196 36 201 54 112V222Q76 232 100 232V30Z', cloth) +
    path('M54 84V112L50 130Z', shade) +
    drawStitches('M14 184 38 188', thread, 1.2) +
    path('M78 14 70 26 82 54 100 34Z', shade);
  // The pocket comes after both halves, or the right one would cover it.
  return [
    path('M78 16Q100 6 122 16L100 40Z', shade),
    addMirrorImage(200, half),
    path('M94 36V232M106 40V232', 'none', `stroke="${shade}" stroke-width="1.2"`),
    path('M116 84H140V106L128 113 116 106Z', 'none', `stroke="${shade}" stroke-width="1.6"`),
    ...[58, 88, 118, 148, 178, 208].map((y) => disc(100, y, 2.1, thread)),
  ].join('');
}

/** Draws a bag with the brand's name, 160 wide and 180 high. */
export const drawTote = (cloth: string, print: string) =>
  [
    path('M50 66V40Q50 8 80 8T110 40V66', 'none', `stroke="${print}" stroke-opacity=".75" stroke-width="7"`),
    path('M16 56H144L152 170Q80 180 8 170Z', cloth),
    path('M144 56 152 170Q142 172 132 173L128 56Z', pictureColors.denim700, 'opacity=".08"'),
    drawStitches('M20 64H140', print, 1.4),
    `<text x="80" y="124" text-anchor="middle" font-family="Interstate-Bold" font-size="27" letter-spacing="1" fill="${print}">VELL’S</text>`,
  ].join('');

/** Draws a folded garment, 150 wide and 34 high, with the fold at the front. */
export const drawFoldedGarment = ({ cloth, shade, thread = pictureColors.thread }: GarmentColors) =>
  path('M8 0H142Q150 0 150 9V25Q150 34 142 34H8Q0 34 0 25V9Q0 0 8 0Z', cloth) +
  path('M0 17H150', 'none', `stroke="${shade}" stroke-width="2"`) +
  drawStitches('M6 6H144', thread, 1.3);

/** Draws a hanger, 100 wide and 50 high, with its hook at the top. */
export const drawHanger = (color: string) =>
  path(
    'M50 24V17Q58 15 57 8T46 5M50 24 6 44Q2 48 8 48H92Q98 48 94 44Z',
    'none',
    `stroke="${color}" stroke-width="3.4" stroke-linecap="round" stroke-linejoin="round"`,
  );
