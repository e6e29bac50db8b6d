import sharp from 'sharp';
import { createNoise } from './noise.ts';

/** A close-up of fabric, described by several drawings of the same size. */
export type Relief = {
  width: number;
  height: number;
  /** How many units of the drawings are in one pixel. */
  unit: number;
  /** A drawing of the sewn-on pieces in greys. Lighter areas are higher. */
  heights: string;
  colours: string;
  /** Stitches and buttons on a transparent background. They lie on top of the fabric. */
  threads: string;
  /** How high the folds are. */
  folds: number;
  /** The distance from one yarn to the next. */
  yarn: number;
  /** The rotation of the fabric, in degrees. */
  turn: number;
  seed: string;
};

type Plane = Float32Array;
type Area = Pick<Relief, 'width' | 'height' | 'unit'>;

const pixelsOf = (svg: string, { width, height }: Area, channels: 3 | 4): Promise<Buffer> => {
  const picture = sharp(Buffer.from(svg)).resize(width, height, { fit: 'fill' });
  return (channels === 4 ? picture.ensureAlpha() : picture.removeAlpha()).raw().toBuffer();
};

/** `i` is the pixel's index. `x` and `y` are its position in the units of the drawings. */
function forEachPixel({ width, height, unit }: Area, visit: (i: number, x: number, y: number) => void) {
  for (let row = 0, i = 0; row < height; row++)
    for (let column = 0; column < width; column++, i++) visit(i, column * unit, row * unit);
}

function createPlane(area: Area, valueAt: (i: number, x: number, y: number) => number): Plane {
  const values = new Float32Array(area.width * area.height);
  forEachPixel(area, (i, x, y) => {
    values[i] = valueAt(i, x, y);
  });
  return values;
}

const pixelValue = (values: Plane, i: number): number => values[i] as number;

/**
 * Averages each pixel with its neighbours in the same line. Lines and columns are swapped in the result, so the next
 * call blurs the other direction.
 */
function blurLines(source: Plane, length: number, lines: number, reach: number): Plane {
  const result = new Float32Array(source.length);
  for (let line = 0; line < lines; line++) {
    const valueAt = (i: number) => pixelValue(source, line * length + Math.min(length - 1, Math.max(0, i)));
    let sum = 0;
    for (let i = -reach; i <= reach; i++) sum += valueAt(i);
    for (let i = 0; i < length; i++) {
      result[i * lines + line] = sum / (2 * reach + 1);
      sum += valueAt(i + reach + 1) - valueAt(i - reach);
    }
  }
  return result;
}

function blur(source: Plane, { width, height, unit }: Area, radius: number): Plane {
  const reach = Math.max(1, Math.round(radius / unit));
  const once = (values: Plane) => blurLines(blurLines(values, width, height, reach), height, width, reach);
  return once(once(source));
}

/** Returns how much light from the upper left falls on each pixel. */
function calculateLight(surface: Plane, area: Area): Plane {
  const { width, unit } = area;
  return createPlane(area, (i) => {
    const across = (pixelValue(surface, Math.min(surface.length - 1, i + 1)) - pixelValue(surface, i)) / unit;
    const down = (pixelValue(surface, Math.min(surface.length - 1, i + width)) - pixelValue(surface, i)) / unit;
    const light = (0.78 + across * 0.62 + down * 0.72) / Math.sqrt(1 + across ** 2 + down ** 2);
    return 0.3 + 0.78 * Math.min(1.5, Math.max(0, light));
  });
}

const wornColour = [226, 222, 218];

export async function drawRelief(relief: Relief): Promise<Buffer> {
  const { width, height, folds, yarn, turn, seed } = relief;
  const [heights, colours, threads] = await Promise.all([
    pixelsOf(relief.heights, relief, 3),
    pixelsOf(relief.colours, relief, 3),
    pixelsOf(relief.threads, relief, 4),
  ]);
  const noise = createNoise(seed);
  const sewn = createPlane(relief, (i) => (heights[i * 3] as number) / 255);
  const covered = createPlane(relief, (i) => (threads[i * 4 + 3] as number) / 255);
  const edges = blur(sewn, relief, 3);
  const around = blur(sewn, relief, 16);
  const nearThread = blur(covered, relief, 2.2);

  // Thread pulls the fabric together, which makes small waves beside the seam.
  const tight = blur(covered, relief, 14);
  const waves = createPlane(relief, (i, x, y) => noise((x + y) / 24, (y - x) / 60) * pixelValue(tight, i));
  const surface = createPlane(relief, (i, x, y) => {
    const drape = noise(x / 330 + y / 900, y / 420) * 2 + noise(x / 120, y / 260) * 0.5;
    return pixelValue(edges, i) * 60 + drape * folds + pixelValue(waves, i) * 27;
  });
  const light = calculateLight(surface, relief);

  const [cos, sin] = [Math.cos((turn * Math.PI) / 180), Math.sin((turn * Math.PI) / 180)];
  const shadow = Math.round(3 / relief.unit) * (width + 1);
  const result = Buffer.alloc(width * height * 3);
  forEachPixel(relief, (i, x, y) => {
    // Twill: dark yarns run down, and the white yarns below them are visible in diagonal rows.
    const place = (x * cos + y * sin) / yarn;
    const along = y * cos - x * sin;
    const thread = Math.floor(place);
    const roundness = 1 - (2 * (place - thread) - 1) ** 2;
    const row = (((along / yarn / 1.5 + thread) % 3) + 3) % 3;
    const white = row < 1 ? (1 - (2 * row - 1) ** 2) * roundness : 0;
    const uneven = noise(thread * 7.3, along / 70) - 0.5;

    // Lower areas beside an edge are in its shadow, and raised areas are worn and pale.
    const step = pixelValue(edges, i) - pixelValue(around, i);
    const worn = Math.max(0, step) * 1.5 + pixelValue(waves, i) * 0.9 - pixelValue(tight, i) * 0.36;
    const pale = Math.min(0.8, Math.max(0, worn + white * 0.26 + uneven * 0.05));
    const shade = pixelValue(light, i) * (1 + Math.min(0, step) * 2.6) * (0.84 + 0.2 * roundness + uneven * 0.2);

    const cover = pixelValue(covered, i);
    const lift = 1 + (cover - pixelValue(nearThread, i)) * 0.4;
    const shaded = i < shadow ? 0 : pixelValue(nearThread, i - shadow) * (1 - cover) * 0.55;
    // The light is strongest a little above the middle. The lower half is darker, because the app shows texts there.
    const [column, line] = [x / relief.unit / width, y / relief.unit / height];
    const far = (column - 0.42) ** 2 + (line * 0.9 - 0.324) ** 2;
    const dusk = 1 - 0.5 * Math.min(1, Math.max(0, (line - 0.5) * 3.5));
    const lamp = (1.12 - far * 0.95) * dusk * (1 - shaded);
    for (let c = 0; c < 3; c++) {
      const cloth = (colours[i * 3 + c] as number) * (1 - pale) + (wornColour[c] as number) * pale;
      const stitch = (threads[i * 4 + c] as number) * lift * (0.35 + 0.65 * shade);
      result[i * 3 + c] = Math.min(255, Math.max(0, (cloth * shade * (1 - cover) + stitch * cover) * lamp));
    }
  });
  return sharp(result, { raw: { width, height, channels: 3 } })
    .png()
    .toBuffer();
}
