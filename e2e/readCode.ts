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
  /** The brightness of each pixel, row by row: 0 is black, 255 is white. */
  brightness: readonly number[];
};

const ean8Hints = new Map([[DecodeHintType.POSSIBLE_FORMATS, [BarcodeFormat.EAN_8]]]);
const codeReaders = {
  bars: () => new Code128Reader(),
  digits: () => new MultiFormatOneDReader(ean8Hints),
  fields: () => new QRCodeReader(),
};

/** Reads a barcode or QR code as a scanner does. Throws an error if there is none in the picture. */
export function readCode({ width, height, brightness }: Picture, kind: keyof typeof codeReaders): string {
  const source = new RGBLuminanceSource(Uint8ClampedArray.from(brightness), width, height);
  return codeReaders[kind]()
    .decode(new BinaryBitmap(new HybridBinarizer(source)))
    .getText();
}
