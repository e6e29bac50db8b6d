import { BinaryBitmap, Code128Reader, HybridBinarizer, QRCodeReader, RGBLuminanceSource } from '@zxing/library';

export type Picture = {
  width: number;
  height: number;
  /** From 0, black, to 255, row by row. */
  light: readonly number[];
};

const readers = { bars: Code128Reader, fields: QRCodeReader };

/** For tests: what a scanner reads in the picture of a code. It fails where it sees none. */
export function readCode({ width, height, light }: Picture, kind: keyof typeof readers = 'bars'): string {
  const source = new RGBLuminanceSource(Uint8ClampedArray.from(light), width, height);
  return new readers[kind]().decode(new BinaryBitmap(new HybridBinarizer(source))).getText();
}
