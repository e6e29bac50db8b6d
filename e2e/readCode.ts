import {
  BarcodeFormat,
  BinaryBitmap,
  Code128Reader,
  DecodeHintType,
  HybridBinarizer,
  MultiFormatOneDReader,
  QRCodeReader,
  RGBLuminanceSource,
} from '@zxing/library';

export type Picture = {
  width: number;
  height: number;
  /** From 0, black, to 255, row by row. */
  light: readonly number[];
};

const shortNumbers = new Map([[DecodeHintType.POSSIBLE_FORMATS, [BarcodeFormat.EAN_8]]]);
const readers = {
  bars: () => new Code128Reader(),
  digits: () => new MultiFormatOneDReader(shortNumbers),
  fields: () => new QRCodeReader(),
};

/** For tests: what a scanner reads in the picture of a code. It fails where it sees none. */
export function readCode({ width, height, light }: Picture, kind: keyof typeof readers): string {
  const source = new RGBLuminanceSource(Uint8ClampedArray.from(light), width, height);
  return readers[kind]()
    .decode(new BinaryBitmap(new HybridBinarizer(source)))
    .getText();
}
