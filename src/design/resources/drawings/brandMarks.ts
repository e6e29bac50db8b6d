/** The logos use `currentColor`, so each icon can have its own colour. */
const createSvg = (width: number, height: number, ...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes.join('')}</svg>`;

type TextLayout = { x: number; y: number; size: number; anchor?: 'start' | 'middle'; spacing?: number };

const drawText = (text: string, { x, y, size, anchor = 'middle', spacing = 1 }: TextLayout) =>
  `<text x="${x}" y="${y}" text-anchor="${anchor}" font-family="Interstate-Bold" font-size="${size}" letter-spacing="${spacing}" fill="currentColor">${text}</text>`;

/** The logo of the loyalty programme: a thread with one loop, 48 wide and 30 high. */
const drawLoop = (x: number, y: number, scale = 1) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" d="M2 28C18 28 35 22 35 12A11 10 0 0 0 13 12C13 22 30 28 46 28" fill="none" stroke="currentColor" stroke-width="3.2" stroke-linecap="round"/>`;

const drawSeam = (x: number, y: number, length: number) =>
  `<path d="M${x} ${y}h${length}" stroke="currentColor" stroke-width="2" stroke-dasharray="6 3.5"/>`;

const wordmark = 'VELL’S';

export const brandMarks = {
  brand: createSvg(120, 55, drawText(wordmark, { x: 61, y: 36, size: 33, spacing: 1.5 }), drawSeam(4.5, 46, 111)),
  loop: createSvg(48, 32, drawLoop(0, 1)),
  loopAboveName: createSvg(
    90,
    90,
    drawLoop(14, 8, 1.3),
    drawText('GOLD', { x: 45.5, y: 67, size: 16 }),
    drawText('LOOP', { x: 45.5, y: 84, size: 16 }),
  ),
  loopBesideName: createSvg(
    164,
    32,
    drawLoop(0, 1),
    drawText('GOLD LOOP', { x: 58, y: 22.5, size: 17, anchor: 'start' }),
  ),
  brandWithLoop: createSvg(
    150,
    32,
    drawText(wordmark, { x: 0, y: 23, size: 21, anchor: 'start' }),
    '<path d="M90 5v22" stroke="currentColor"/>',
    drawLoop(100, 1),
  ),
  underline: createSvg(320, 5, '<path d="M0 4C90 1.5 230 1 320 2V4C230 3 90 3.5 0 5Z" fill="currentColor"/>'),
  largeUnderline: createSvg(320, 8, '<path d="M0 6C90 2 230 1 320 3V6C230 4.5 90 5 0 8Z" fill="currentColor"/>'),
};
