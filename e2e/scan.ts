import type { Locator } from '@playwright/test';
import sharp from 'sharp';
import { readCode } from './readCode.ts';

/**
 * Reads a barcode or QR code on the screen, like the scanner of a till. `rotation`: degrees by which to rotate the
 * picture.
 */
export async function scanCode(element: Locator, kind: Parameters<typeof readCode>[1], rotation = 0): Promise<string> {
  const picture = sharp(await element.screenshot())
    .rotate(rotation)
    .greyscale()
    .raw();
  const { data, info } = await picture.toBuffer({ resolveWithObject: true });
  return readCode({ width: info.width, height: info.height, brightness: [...data] }, kind);
}
