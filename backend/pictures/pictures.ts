import sharp from 'sharp';
import { kept } from './kept.ts';

/** Widths by the renditions' names. */
const renditions = new Map([
  ['grid_mobile_full', 440],
  ['qv_desktop_full', 440],
  ['regular_mobile', 750],
  ['thumb_mobile', 160],
  ['cart_mobile', 260],
  ['swatch', 48],
]);

export type Size = { width: number; height?: number; quality: number };

const within = (value: number, most: number): number => Math.round(Math.min(most, Math.max(16, value)));

/** Sizes are asked for by a rendition's name between two "$", or by the image server's own parameters. */
export function sizeIn(query: URLSearchParams): Size {
  const rendition = /\$(\w+)\$/.exec([...query.keys()].join(' '))?.[1] ?? '';
  const number = (name: string) => Number(query.get(name)) || undefined;
  const height = number('hei');
  return {
    width: within(number('wid') ?? renditions.get(rendition) ?? 440, 1600),
    height: height && within(height, 2400),
    quality: within(number('qlt') ?? 82, 95),
  };
}

/** Light and cloth are costly by the pixel, and soft: large pictures are drawn smaller than they are wanted. */
export const drawnWidth = ({ width }: Size): number => Math.min(width, Math.max(300, Math.round(width * 0.75)), 1000);

/** Takes a drawing or a picture. */
export async function encode(source: string | Buffer, { width, height, quality }: Size): Promise<Buffer> {
  // In one step the drawing would be enlarged before it is drawn. Its outermost pixels are half transparent at times,
  // which a JPEG would show as a dark line.
  const { data, info } = await sharp(Buffer.from(source)).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  return sharp(data, { raw: info }).resize({ width, height, fit: 'cover' }).jpeg({ quality }).toBuffer();
}

const drawn = new Map<string, { ready: Promise<Buffer>; size: number }>();
const most = 200_000_000;
let held = 0;

function forget(name: string) {
  held -= drawn.get(name)?.size ?? 0;
  drawn.delete(name);
}

/** Draws what is asked for the first time, and keeps it. What was seen longest ago goes when there is too much. */
export function remember(name: string, draw: () => Promise<Buffer>): Promise<Buffer> {
  const known = drawn.get(name);
  if (known) {
    drawn.delete(name);
    drawn.set(name, known);
    return known.ready;
  }
  const picture = { ready: kept(name, draw), size: 0 };
  drawn.set(name, picture);
  picture.ready.then(
    ({ length }) => {
      picture.size = length;
      held += length;
      for (const oldest of drawn.keys()) {
        if (held <= most) break;
        forget(oldest);
      }
    },
    () => drawn.delete(name),
  );
  return picture.ready;
}
