import qrcode from 'qrcode-generator';

/**
 * Returns an SVG path that draws the dark squares of the QR code, and the number of squares in a row. Each square is 1
 * unit wide. Returns undefined if the text is too long.
 */
export function drawQrSquares(value: string): { path: string; count: number } | undefined {
  const code = qrcode(0, 'M');
  code.addData(String.fromCharCode(...new TextEncoder().encode(value)), 'Byte');
  try {
    code.make();
  } catch {
    return;
  }
  const count = code.getModuleCount();
  const fields = Array.from({ length: count ** 2 }, (_, at) => ({ x: at % count, y: Math.floor(at / count) }));
  const dark = fields.filter(({ x, y }) => code.isDark(y, x));
  return { path: dark.map(({ x, y }) => `M${x} ${y}h1v1h-1z`).join(''), count };
}
