import sharp from 'sharp';
import { renditions } from '../catalogue/images.ts';

export type PictureSize = { width: number; height?: number; quality: number };

const clampSize = (value: number, most: number): number => Math.round(Math.min(most, Math.max(16, value)));

/**
 * Reads the size from the picture's address: the name of a rendition between two "$", or the parameters `wid`, `hei`
 * and `qlt`.
 */
export function requestedSize(query: URLSearchParams): PictureSize {
  const renditionName = /\$(\w+)\$/.exec([...query.keys()].join(' '))?.[1];
  const rendition = Object.values(renditions).find(({ name }) => name === renditionName) ?? renditions.Grid_Mobile;
  const number = (name: string) => Number(query.get(name)) || undefined;
  const width = number('wid');
  const height = number('hei') ?? (width ? undefined : rendition.height);
  return {
    width: clampSize(width ?? rendition.width, 1600),
    height: height && clampSize(height, 2400),
    quality: clampSize(number('qlt') ?? 82, 95),
  };
}

/**
 * Large pictures are drawn smaller and then enlarged, because drawing takes time for each pixel, and fabric looks soft
 * anyway.
 */
export const drawnWidth = ({ width }: PictureSize): number =>
  Math.min(width, Math.max(300, Math.round(width * 0.75)), 1000);

/** Converts an SVG drawing or a picture to a JPEG in the requested size. */
export async function encodeJpeg(source: string | Buffer, { width, height, quality }: PictureSize): Promise<Buffer> {
  // Drawing and resizing are two steps: in one step, the SVG would be drawn in the larger size, which takes longer.
  // Transparency is removed first, because a JPEG would show half-transparent pixels at the edge as a dark line.
  const { data, info } = await sharp(Buffer.from(source)).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  return sharp(data, { raw: info }).resize({ width, height, fit: 'cover' }).jpeg({ quality }).toBuffer();
}
