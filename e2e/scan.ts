import type { Locator } from '@playwright/test';
import sharp from 'sharp';
import { readCode } from './readCode.ts';

/**
 * Reads a barcode or QR code on the screen, like the scanner of a till. `turn`: degrees by which to rotate the picture.
 */
export async function scan(place: Locator, kind: Parameters<typeof readCode>[1], turn = 0): Promise<string> {
  const picture = sharp(await place.screenshot())
    .rotate(turn)
    .greyscale()
    .raw();
  const { data, info } = await picture.toBuffer({ resolveWithObject: true });
  return readCode({ width: info.width, height: info.height, brightness: [...data] }, kind);
}
