/*
 * Draws an outdoor scene as SVG text from a `Landscape`: sky, sun, rows of hills, grass and
 * people. `drawLandscape` creates one noise function from the scene's name and passes it to
 * `drawHills` and `drawMeadow`. Both compute the edge of the nearest hill from it, so the grass
 * follows that hill. The parts are then stacked from far to near.
 */
import { blend, darken, lighten } from './cloth.ts';
import { bodyFilter, drawFigure, type Figure } from './figures.ts';
import { createNoise } from './noise.ts';

/** One row of hills. `steep` has table mountains and cliffs, `soft` has dunes and meadows. */
type Ridge = { y: number; high: number; shape: 'steep' | 'soft' | 'peaks' | 'flat' };

export type Landscape = {
  /** The colours from the top down to the horizon. */
  sky: string[];
  /**
   * Without a sun there is no glow, and people get their bright edge on the right.
   */
  sun?: { x: number; y: number; size: number; colour: string };
  /**
   * Ordered from far to near. At least one row is needed, because the grass grows on the last one.
   */
  ridges: Ridge[];
  /** Distant hills have the colour `air`, and near hills have the colour `ground`. */
  air: string;
  ground: string;
  figures: Figure[];
  /**
   * SVG text that is placed in front of the nearest hill and its first row of grass, but behind
   * the people.
   */
  extra?: string;
};

type Noise = ReturnType<typeof createNoise>;

/**
 * Each function returns a height as a part of the row's `high`, roughly from 0 to 1 for noise in
 * that range. Numbers added to `row` select other noise, so that coarse and fine shapes do not
 * repeat each other.
 */
const heightsByShape: Record<Ridge['shape'], (x: number, noise: Noise, row: number) => number> = {
  soft: (x, noise, row) => noise(x / 420, row) * 0.8 + noise(x / 150, row + 9) * 0.2,
  flat: (x, noise, row) => noise(x / 300, row) * 0.3 + noise(x / 16, row + 9) * 0.08,
  peaks: (x, noise, row) => {
    // Folds the noise at its middle: 0.5 becomes 1, while 0 and 1 both become 0. This turns smooth
    // waves into sharp crests.
    const ridge = (scale: number, seed: number) => 1 - Math.abs(noise(x / scale, seed) * 2 - 1);
    return ridge(260, row) * 0.7 + ridge(90, row + 5) * 0.22 + noise(x / 24, row + 9) * 0.08;
  },
  steep: (x, noise, row) => {
    // Cuts the noise off at both ends, which gives flat ground, flat tops and steep sides. Up to
    // 0.44 the result is 0, at 0.5 it is 0.54, and from about 0.55 it is 1.
    const table = Math.min(1, Math.max(0, (noise(x / 190, row) - 0.44) * 9));
    return table * (0.72 + noise(x / 90, row + 3) * 0.18) + noise(x / 30, row + 7) * 0.1;
  },
};

/**
 * Returns a function that finds the upper edge of a row of hills at the position `x`. `rowNumber` is the number of the
 * row, and gives each row another shape.
 */
const edgeOf =
  ({ y, high, shape }: Ridge, rowNumber: number, noise: Noise) =>
  (x: number): number =>
    y - heightsByShape[shape](x, noise, rowNumber * 17.3) * high;

function drawHills({ ridges, air, ground }: Landscape, noise: Noise, length: number, full: number): string[] {
  return ridges.map((ridge, i) => {
    // Runs up to exactly 1 for the last row. With four rows it is 0.25, 0.5, 0.75 and 1, so only
    // the first gets the stronger blur.
    const near = (i + 1) / ridges.length;
    const colour = blend(air, ground, near ** 1.4);
    // Distant hills fade back into the air at their foot, like haze in a valley. The nearest hill
    // becomes darker instead.
    const foot = near === 1 ? darken(colour, 0.55) : blend(colour, air, 0.55);
    const edge = edgeOf(ridge, i, noise);
    // One point every 4 units. A width of 1080 gives 271 points, and the last lies exactly on the
    // right edge.
    const points = Array.from({ length: full / 4 + 1 }, (_, step) => `${step * 4} ${edge(step * 4).toFixed(1)}`);
    return `<linearGradient id="hill-${i}" x2="0" y2="1"><stop stop-color="${colour}"/><stop offset="1" stop-color="${foot}"/></linearGradient>
    <path d="M0 ${length} L${points.join(' L')} L${full} ${length} Z" fill="url(#hill-${i})" filter="url(#${near < 0.5 ? 'far' : 'near'})"/>`;
  });
}

/**
 * Rows of grass, from the edge of the nearest hill to the lower edge of the picture. The nearest rows are out of focus.
 */
const grassRows = [
  { down: 0, tall: 46, step: 3 },
  { down: 46, tall: 70, step: 5 },
  { down: 120, tall: 104, step: 8, blur: 'near' },
  { down: 230, tall: 160, step: 13, blur: 'far' },
  { down: 400, tall: 260, step: 22, blur: 'close' },
];

function drawMeadow({ ridges, ground }: Landscape, noise: Noise, full: number): string[] {
  // Must use the same row number and noise as `drawHills`, or the grass would float above the hill
  // or sink into it.
  const edge = edgeOf(ridges.at(-1) as Ridge, ridges.length - 1, noise);
  return grassRows.map(({ down, tall, step, blur }, row) => {
    const blades = Array.from({ length: Math.ceil(full / step) + 1 }, (_, i) => {
      const x = i * step + noise(i, row) * step * 2;
      // The square makes short blades more common than tall ones. For noise from 0 to 1, a blade
      // has 0.15 to 1.15 times the height `tall`.
      const high = tall * (0.15 + noise(i * 1.7, row + 2) ** 2);
      const lean = (noise(i, row + 5) - 0.4) * high * 0.7;
      // Blades start 6 units below the edge, which hides their roots. The curve is relative to
      // that start, so its height is negative.
      return `M${x.toFixed()} ${(edge(x) + down + 6).toFixed()} q${(lean * 0.2).toFixed(1)} ${(-high * 0.6).toFixed(1)} ${lean.toFixed(1)} ${(-high).toFixed(1)}`;
    });
    const colour = darken(lighten(ground, row % 2 ? 0.02 : 0.1), 0.2 + row * 0.11);
    return `<path d="${blades.join('')}" fill="none" stroke="${colour}" stroke-width="${(step / 4 + 1.4).toFixed(1)}" stroke-linecap="round" ${blur ? `filter="url(#${blur})"` : ''}/>`;
  });
}

export function drawLandscape(
  name: string,
  scene: Landscape,
  width: number,
  length: number,
  sceneWidth: number,
): string {
  const { sky, sun, ridges, air, ground, figures, extra = '' } = scene;
  const noise = createNoise(name);
  // Needs at least two colours, because the offsets divide by their number minus one. Three
  // colours lie at 0, 0.5 and 1.
  const stops = sky.map((colour, i) => `<stop offset="${i / (sky.length - 1)}" stop-color="${colour}"/>`).join('');
  const horizon = ridges[0]?.y ?? length;
  const hills = drawHills(scene, noise, length, sceneWidth);
  // The first row of grass is drawn behind the people and the others in front, so that people
  // stand in the meadow.
  const [edge, ...meadow] = drawMeadow(scene, noise, sceneWidth);
  const light = sun?.colour ?? lighten(air, 0.4);
  const people = figures.map((figure) =>
    drawFigure(figure, darken(ground, 0.62), blend(light, ground, 0.25), sun && sun.x < figure.x ? -1 : 1),
  );
  // The sun comes before the hills, so they can cover it. A second, weaker glow lies over the
  // distant hills but behind the nearest one. The clouds depend only on the length of the name, so
  // names of equal length share a pattern.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${sceneWidth} ${length}" width="${width}">
  <defs>
    <linearGradient id="sky" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="0" y2="${horizon}">${stops}</linearGradient>
    <filter id="far"><feGaussianBlur stdDeviation="2.4"/></filter>
    <filter id="near"><feGaussianBlur stdDeviation="0.7"/></filter>
    <filter id="close"><feGaussianBlur stdDeviation="7"/></filter>
    <radialGradient id="glow"><stop stop-color="${light}" stop-opacity="0.95"/><stop offset="0.25" stop-color="${light}" stop-opacity="0.5"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient>
    <filter id="clouds" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency="0.0016 0.011" numOctaves="4" seed="${name.length}"/><feColorMatrix values="0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  2.6 0 0 0 -1.25"/></filter>
    ${bodyFilter}
  </defs>
  <rect width="${sceneWidth}" height="${length}" fill="url(#sky)"/>
  <rect width="${sceneWidth}" height="${horizon}" filter="url(#clouds)" opacity="0.32"/>
  ${sun ? `<circle cx="${sun.x}" cy="${sun.y}" r="${sun.size * 6}" fill="url(#glow)"/><circle cx="${sun.x}" cy="${sun.y}" r="${sun.size}" fill="${lighten(sun.colour, 0.6)}" filter="url(#far)"/>` : ''}
  ${hills.slice(0, -1).join('')}
  ${sun ? `<circle cx="${sun.x}" cy="${sun.y}" r="${sun.size * 7}" fill="url(#glow)" opacity="0.35"/>` : ''}
  ${hills.at(-1)}${edge}${extra}<g filter="url(#near)">${people.join('')}</g>${meadow.join('')}
</svg>`;
}
