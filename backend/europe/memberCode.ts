import qrcode from 'qrcode-generator';
import sharp from 'sharp';
import type { BarcodePictures } from '../../src/records/europe.ts';
import { appendCheckDigit } from '../barcode.ts';
import { type Handler, refusal } from '../http/call.ts';
import { requireSession } from '../members/session.ts';

/**
 * The bars of the digits 0 to 9 in the left half of the code: "1" is dark. In the right half, dark and light are
 * swapped.
 */
const barsByDigit = [
  '0001101',
  '0011001',
  '0010011',
  '0111101',
  '0100011',
  '0110001',
  '0101111',
  '0111011',
  '0110111',
  '0001011',
];

/**
 * Returns the bars of an EAN-8 code: seven digits and a check digit. A member's number already ends with a check digit,
 * so only its first seven digits are used.
 */
export function ean8Bars(text: string): string {
  const digits = appendCheckDigit(text.replace(/\D/g, '').slice(0, 7).padStart(7, '0'));
  const draw = (half: string) => half.replace(/./g, (digit) => barsByDigit[Number(digit)] ?? '');
  const turned = draw(digits.slice(4)).replace(/./g, (bar) => (bar === '0' ? '1' : '0'));
  return `101${draw(digits.slice(0, 4))}01010${turned}101`;
}

const createSvg = (size: string, path: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${size}" shape-rendering="crispEdges"><path fill="#fff" d="M-9-9h999v999h-999z"/><path d="${path}"/></svg>`;

function drawBars(text: string): string {
  const code = [...ean8Bars(text)];
  return createSvg(
    `-7 -2 ${code.length + 14} 34`,
    code.map((bar, i) => (bar === '1' ? `M${i} 0h1v30h-1z` : '')).join(''),
  );
}

function drawQrCode(text: string): string {
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const size = code.getModuleCount();
  const cells = Array.from({ length: size * size }, (_, i) => [i % size, Math.floor(i / size)] as const);
  const dark = cells.filter(([x, y]) => code.isDark(y, x)).map(([x, y]) => `M${x} ${y}h1v1h-1z`);
  return createSvg(`-4 -4 ${size + 8} ${size + 8}`, dark.join(''));
}

const drawCodes: Handler = async (call): Promise<BarcodePictures> => {
  requireSession(call, call.headers.user_token);
  const { mode, value } = call.body;
  if (!Array.isArray(value) || !value.length) throw refusal('ValidationError', 'The field value is missing');
  const draw = mode === 'EAN8' ? drawBars : drawQrCode;
  const pictures = value.map(async (text: unknown) => {
    const png = await sharp(Buffer.from(draw(String(text))))
      .resize({ width: 600, kernel: 'nearest' })
      .png()
      .toBuffer();
    return [String(text), png.toString('base64')];
  });
  return { response: Object.fromEntries(await Promise.all(pictures)) };
};

export const memberCodeRoutes = { 'POST /qrcode': drawCodes };
