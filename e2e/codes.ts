import type { Locator } from '@playwright/test';
import { type Picture, readCode } from './readCode.ts';

/** What a scanner reads on the screen. One along the phone's longer side is read with the head turned. */
export async function scan(code: Locator, { isTurned = false } = {}): Promise<string> {
  const png = (await code.screenshot()).toString('base64');
  const picture = await code.page().evaluate(
    async ([data, turned]): Promise<Picture> => {
      const bytes = Uint8Array.from(atob(String(data)), (sign) => sign.charCodeAt(0));
      const bitmap = await createImageBitmap(new Blob([bytes], { type: 'image/png' }));
      const [width, height] = turned ? [bitmap.height, bitmap.width] : [bitmap.width, bitmap.height];
      const context = new OffscreenCanvas(width, height).getContext('2d') as OffscreenCanvasRenderingContext2D;
      if (turned) context.setTransform(0, -1, 1, 0, 0, height);
      context.drawImage(bitmap, 0, 0);
      const { data: colours } = context.getImageData(0, 0, width, height);
      return { width, height, light: Array.from({ length: width * height }, (_, at) => colours[at * 4] ?? 0) };
    },
    [png, isTurned] as const,
  );
  return readCode(picture);
}
