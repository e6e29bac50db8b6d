import sharp from 'sharp';
import { renditions } from '../catalogue/images.ts';

export type Size = { width: number; height?: number; quality: number };

const within = (value: number, most: number): number => Math.round(Math.min(most, Math.max(16, value)));

/** Sizes are asked for by a rendition's name between two "$", or by the image server's own parameters. */
export function sizeIn(query: URLSearchParams): Size {
  const named = /\$(\w+)\$/.exec([...query.keys()].join(' '))?.[1];
  const rendition = Object.values(renditions).find(({ name }) => name === named) ?? renditions.Grid_Mobile;
  const number = (name: string) => Number(query.get(name)) || undefined;
  const height = number('hei');
  return {
    width: within(number('wid') ?? rendition.width, 1600),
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
