import type { Item } from '../catalogue/styles.ts';
import {
  darken,
  drawMetalButton,
  drawSeam,
  drawSewnPiece,
  drawShirtButton,
  drawStitching,
  lighten,
  threadColour,
} from './cloth.ts';
import { drawBothSides, middle, x } from './symmetry.ts';

/** Soft folds that hang down from the waist. */
function drawHangingFolds(from: number, to: number, topHalf: number, endHalf: number): string {
  return [-0.78, -0.46, -0.16, 0.2, 0.5, 0.8]
    .map((at, i) => {
      const start = middle + at * topHalf * 0.9;
      const end = middle + at * endHalf;
      const path = `M${start} ${from + 16 + (i % 3) * 14} Q${(start + end) / 2 + (i % 2 ? 7 : -7)} ${(from + to) / 2} ${end} ${to}`;
      return (
        `<path d="${path}" fill="none" stroke="#090c16" stroke-width="15" opacity="0.2" filter="url(#fold)"/>` +
        `<path d="${path}" fill="none" stroke="#fff" stroke-width="13" opacity="0.1" transform="translate(-17 0)" filter="url(#fold)"/>`
      );
    })
    .join('');
}

export function drawDress({ style, colour }: Item, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const { name, width } = style;
  const hem = name.includes('Mini') ? 790 : 905;
  const waist = 404;
  const end = 172 + width * 62;
  const thread = colour.faded ? threadColour(fabric) : darken(fabric, 0.28);
  const collared = /Western|Denim/.test(name);
  const neck = behind ? 'Q360 178' : collared ? 'Q360 214' : 'L360 262 L';
  const bodice = `M306 152 ${neck} 414 152 L476 182 Q470 250 486 302 Q470 360 462 ${waist} Q360 ${waist + 12} 258 ${waist} Q250 360 234 302 Q250 250 244 182 Z`;
  const skirt = `M258 ${waist - 4} Q360 ${waist + 8} 462 ${waist - 4} C${x(130, 1)} ${waist + 90} ${x(end - 24, 1)} ${hem - 190} ${x(end, 1)} ${hem} Q360 ${hem + 30} ${x(end, -1)} ${hem} C${x(end - 24, -1)} ${hem - 190} ${x(130, -1)} ${waist + 90} 258 ${waist - 4} Z`;
  const sleeve = (side: number) =>
    `<path d="M${x(108, side)} 178 C${x(166, side)} 196 ${x(192, side)} 262 ${x(204, side)} 326 L${x(136, side)} 346 L${x(112, side)} 280 Z" fill="${fill}" filter="url(#cloth)"/>`;
  const tiers = name.includes('Tiered')
    ? [0.36, 0.7].map((part) => {
        const y = waist + (hem - waist) * part;
        const half = 108 + (end - 108) * (part * 0.92 + 0.08);
        return drawSeam(`M${x(half, -1)} ${y} Q360 ${y + 22} ${x(half, 1)} ${y}`, fabric);
      })
    : [];
  const buttons =
    collared && !behind
      ? [250, 300, 350, 432, 496, 560, 624].map((y) =>
          name.includes('Denim') ? drawMetalButton(middle, y, 6) : drawShirtButton(middle, y),
        )
      : [];
  const collar =
    collared && !behind
      ? drawBothSides(
          (side) =>
            `<path d="M${x(46, side)} 138 L${x(74, side)} 172 L${x(60, side)} 232 L${x(2, side)} 200 Q${x(34, side)} 180 ${x(46, side)} 138 Z" fill="${lighten(fabric, 0.05)}" filter="url(#flat)"/>`,
        )
      : '';
  const inside = behind
    ? ''
    : `<path d="M306 152 Q360 138 414 152 L360 270 Z" fill="${darken(fabric, 0.4)}"/><rect x="344" y="156" width="32" height="15" fill="#f4efe4"/>`;
  const belt = `M257 ${waist - 8} Q360 ${waist + 4} 463 ${waist - 8} L465 ${waist + 14} Q360 ${waist + 26} 255 ${waist + 14} Z`;
  return `
    <clipPath id="shape"><path d="${skirt}"/></clipPath>
    <path d="${skirt}" fill="${fill}" filter="url(#cloth)"/><g clip-path="url(#shape)">${drawHangingFolds(waist, hem + 20, 104, end)}${tiers.join('')}</g>
    ${drawBothSides(sleeve)}${inside}<path d="${bodice}" fill="${fill}" filter="url(#cloth)"/>
    ${behind ? drawSeam('M360 180 V400', fabric) : drawBothSides((side) => drawSeam(`M${x(62, side)} 300 Q${x(54, side)} 350 ${x(58, side)} 400`, fabric))}
    ${drawSewnPiece(belt, fill, thread)}${collar}${buttons.join('')}`;
}

export function drawSkirt({ style, colour }: Item, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const { width } = style;
  const thread = threadColour(fabric);
  const hem = 600 + width * 270;
  const end = 178 + width * 50;
  const shape = `M232 236 Q360 254 488 236 C${x(158, 1)} 330 ${x(end - 8, 1)} ${hem - 180} ${x(end, 1)} ${hem} Q360 ${hem + 20} ${x(end, -1)} ${hem} C${x(end - 8, -1)} ${hem - 180} ${x(158, -1)} 330 232 236 Z`;
  const band = 'M234 200 Q360 218 486 200 L490 240 Q360 258 230 240 Z';
  const pockets = behind
    ? drawBothSides((side) => {
        const pocket = `M${x(34, side)} 316 L${x(116, side)} 316 L${x(112, side)} 392 L${x(75, side)} 410 L${x(38, side)} 392 Z`;
        return drawSewnPiece(pocket, lighten(fabric, 0.05), thread);
      })
    : drawBothSides((side) => {
        const pocket = `M${x(66, side)} 250 Q${x(78, side)} 316 ${x(150, side)} 326`;
        return (
          drawSeam(pocket, fabric) +
          drawStitching(pocket, thread).replace('<path', '<path transform="translate(0 7)"') +
          drawMetalButton(x(70, side), 258, 3)
        );
      });
  return `
    ${behind ? '' : `<path d="M234 200 Q360 182 486 200 Q360 226 234 200" fill="${darken(fabric, 0.45)}"/>`}
    <clipPath id="shape"><path d="${shape}"/></clipPath>
    <path d="${shape}" fill="${fill}" filter="url(#cloth)"/>
    <g clip-path="url(#shape)">${width > 0.3 ? drawHangingFolds(250, hem + 10, 128, end) : ''}${colour.faded ? `<ellipse cx="360" cy="${hem - 160}" rx="74" ry="90" fill="#fff" opacity="0.2" filter="url(#softer)"/>` : ''}</g>
    ${drawSeam(`M360 248 V${hem + 6}`, fabric)}${drawStitching(`M354 250 V${hem + 4}`, thread)}${pockets}
    ${drawStitching(`M${x(end - 2, -1)} ${hem - 15} Q360 ${hem + 4} ${x(end - 2, 1)} ${hem - 15}`, thread)}
    ${drawSewnPiece(band, fill, thread)}${behind ? '' : drawMetalButton(368, 230, 8)}`;
}
