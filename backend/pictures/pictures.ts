import sharp from 'sharp';

/** Widths by the renditions' names. */
const renditions = new Map([
  ['grid_mobile_full', 440],
  ['quickview_desktop', 440],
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

/** Light and cloth are costly by the pixel: pictures are drawn as small as they are wanted, and never larger than this. */
export const drawnWidth = ({ width }: Size): number => Math.min(width, 1000);

/** Takes a drawing or a picture. */
export const encode = (source: string | Buffer, { width, height, quality }: Size): Promise<Buffer> =>
  sharp(Buffer.from(source)).resize({ width, height, fit: 'cover' }).jpeg({ quality }).toBuffer();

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
  const picture = { ready: draw(), size: 0 };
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
