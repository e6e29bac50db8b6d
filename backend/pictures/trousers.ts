import type { Item } from '../catalogue/styles.ts';
import { darken, drawMetalButton, drawSeam, drawSewnPiece, drawStitching, lighten, threadColour } from './cloth.ts';
import { drawBothSides, middle } from './symmetry.ts';

type Point = [number, number];
type Leg = { outer: Point[]; inner: Point[] };

const waist = { y: 112, half: 108 };
const crotch = 396;

/**
 * Returns the x coordinate at a distance from the middle. The distances in this file are those on a body. Empty
 * trousers lie flat and are wider, so the distance is multiplied.
 */
const x = (offset: number, side: number): number => middle + side * offset * 1.3;

/** Returns the edges of one leg at hip, knee and hem, as distances from the middle. Shorts end above the knee. */
function legOf(width: number, hem: number): Leg {
  const isShort = hem < 730;
  const hip = 136 + width * 8;
  const knee = (side: number): Point[] => (isShort ? [] : [[84 + width * 24 + side * (44 + width * 36), 640]]);
  const down = ((hem - 290) / 635) * 1.05;
  const outerHem = isShort ? hip + (6 + width * 34) * down : 121 + width * 76;
  const innerHem = isShort ? 10 - width * 4 : 59 - width * 16;
  return {
    outer: [[hip, 290], ...knee(1), [outerHem, hem]],
    inner: [[2, crotch], ...knee(-1), [innerHem, hem]],
  };
}

/** Returns a smooth line through the points. It is vertical at each of them. */
const smoothLine = (points: Point[], side: number): string =>
  points
    .slice(1)
    .map(([toX, y], i) => {
      const [fromX, fromY] = points[i] as Point;
      const bend = (y - fromY) * 0.42;
      return `C${x(fromX, side)} ${fromY + bend} ${x(toX, side)} ${y - bend} ${x(toX, side)} ${y}`;
    })
    .join(' ');

function legPath({ outer, inner }: Leg, side: number): string {
  const [hip = [0, 0]] = outer;
  const back = [...inner].reverse();
  const [hemInner = [0, 0]] = back;
  const dip = 8;
  return (
    `M${x(0, side)} ${waist.y + 12} L${x(waist.half, side)} ${waist.y} ` +
    `C${x(waist.half + 10, side)} ${waist.y + 70} ${x(hip[0], side)} ${hip[1] - 80} ${x(hip[0], side)} ${hip[1]} ` +
    `${smoothLine(outer, side)} Q${x((hemInner[0] + (outer.at(-1)?.[0] ?? 0)) / 2, side)} ${hemInner[1] + dip} ${x(hemInner[0], side)} ${hemInner[1]} ` +
    `${smoothLine(back, side)} L${x(0, side)} ${crotch - 6} Z`
  );
}

/** Lighter areas, where wearing has bleached the fabric. */
function drawFading(width: number, hem: number): string {
  const thigh = (side: number) =>
    `<ellipse cx="${x(74 + width * 14, side)}" cy="470" rx="${30 + width * 10}" ry="150" fill="#fff" opacity="0.3" filter="url(#soft)"/>` +
    (hem > 800
      ? `<ellipse cx="${x(86 + width * 20, side)}" cy="690" rx="22" ry="90" fill="#fff" opacity="0.2" filter="url(#soft)"/>`
      : '');
  const whisker = (y: number) =>
    drawBothSides(
      (side) =>
        `<path d="M${x(16, side)} ${y + 26} Q${x(60, side)} ${y + 4} ${x(112, side)} ${y - 10}" stroke="#fff" stroke-width="6" fill="none" opacity="0.11" filter="url(#crease)"/>`,
    );
  return drawBothSides(thigh) + [318, 337, 356, 375].map(whisker).join('');
}

function drawFront(fabric: string, thread: string, denim: boolean): string {
  const pocket = (side: number) => {
    const path = `M${x(52, side)} ${waist.y + 41} Q${x(62, side)} ${waist.y + 98} ${x(124, side)} ${waist.y + 108}`;
    const second = `M${x(46, side)} ${waist.y + 42} Q${x(56, side)} ${waist.y + 105} ${x(124, side)} ${waist.y + 116}`;
    return (
      drawSeam(path, fabric) +
      drawStitching(second, thread) +
      (denim ? drawMetalButton(x(56, side), waist.y + 48, 3) + drawMetalButton(x(118, side), waist.y + 104, 3) : '')
    );
  };
  const fly = `M${middle} ${waist.y + 45} L${middle} ${crotch - 8}`;
  const flyStitch = `M${middle + 27} ${waist.y + 45} L${middle + 26} ${crotch - 110} Q${middle + 22} ${crotch - 62} ${middle + 2} ${crotch - 50}`;
  return (
    drawBothSides(pocket) +
    drawSeam(fly, fabric) +
    drawStitching(flyStitch, thread) +
    drawStitching(flyStitch, thread).replace('<path', '<path transform="translate(5 0)"')
  );
}

function drawBack(fabric: string, thread: string): string {
  const yoke = `M${x(119, -1)} ${waist.y + 64} L${middle} ${waist.y + 102} L${x(119, 1)} ${waist.y + 64}`;
  const pocket = (side: number) => {
    const at = x(62, side);
    const shape = `M${at - 47} ${waist.y + 116} L${at + 47} ${waist.y + 116} L${at + 43} ${waist.y + 204} L${at} ${waist.y + 224} L${at - 43} ${waist.y + 204} Z`;
    return (
      `<path d="${shape}" fill="#000" opacity="0.25" transform="translate(2 5)" filter="url(#crease)"/>` +
      drawSewnPiece(shape, lighten(fabric, 0.05), thread) +
      drawStitching(`M${at - 46} ${waist.y + 127} L${at + 46} ${waist.y + 127}`, thread)
    );
  };
  const centre = `M${middle} ${waist.y + 45} L${middle} ${crotch - 4}`;
  return (
    drawSeam(yoke, fabric) +
    drawStitching(yoke, thread).replace('<path', '<path transform="translate(0 6)"') +
    drawSeam(centre, fabric) +
    drawBothSides(pocket)
  );
}

const labelPatch = `<rect x="${middle + 42}" y="${waist.y + 7}" width="52" height="32" rx="2" fill="#b88a57" transform="rotate(-4 ${middle + 60} ${waist.y + 20})" stroke="#8a6238"/><text x="${middle + 68}" y="${waist.y + 26}" font-family="serif" font-size="12" text-anchor="middle" fill="#5e3d1d" transform="rotate(-4 ${middle + 60} ${waist.y + 20})">VELL’S</text>`;

function drawWaistband(fabric: string, thread: string, behind: boolean): string {
  const top = `M${x(waist.half, -1)} ${waist.y} Q${middle} ${waist.y + (behind ? 8 : 24)} ${x(waist.half, 1)} ${waist.y}`;
  const low = `L${x(waist.half + 3, 1)} ${waist.y + 35} Q${middle} ${waist.y + (behind ? 46 : 58)} ${x(waist.half + 3, -1)} ${waist.y + 35} Z`;
  const loops = [-112, -54, 54, 112]
    .map(
      (offset) =>
        `<rect x="${middle + offset - 5}" y="${waist.y + 2 + (120 - Math.abs(offset)) * 0.06}" width="10" height="44" rx="2" fill="${lighten(fabric, 0.07)}" stroke="${darken(fabric, 0.5)}" stroke-width="0.8"/>`,
    )
    .join('');
  const edge = `M${x(waist.half + 3, -1)} ${waist.y + 31} Q${middle} ${waist.y + (behind ? 41 : 53)} ${x(waist.half + 3, 1)} ${waist.y + 31}`;
  return `<path d="${top} ${low}" fill="${lighten(fabric, 0.03)}" filter="url(#flat)" stroke="${darken(fabric, 0.5)}" stroke-width="1"/>${drawStitching(edge, thread)}${loops}${behind ? '' : drawMetalButton(middle + 9, waist.y + 28, 8)}`;
}

/** Draws jeans, chinos and shorts. */
export function drawTrousers({ style, colour }: Item, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const { width, line } = style;
  const hem = line.garment === 'shorts' ? 560 + width * 40 : 925;
  const denim = line.palette === 'denim';
  const thread = denim ? threadColour(fabric) : darken(fabric, 0.25);
  const leg = legOf(width, hem);
  const half = (side: number) => `<path d="${legPath(leg, side)}" fill="${fill}"/>`;
  const [outerHem = [0, 0], innerHem = [0, 0]] = [leg.outer.at(-1), leg.inner.at(-1)];
  const hems = drawBothSides((side) => {
    const line = `M${x(outerHem[0], side)} ${hem - 14} Q${x((outerHem[0] + innerHem[0]) / 2, side)} ${hem - 6} ${x(innerHem[0], side)} ${hem - 14}`;
    return drawSeam(line, fabric) + drawStitching(line, thread).replace('<path', '<path transform="translate(0 -4)"');
  });
  const inside = `<path d="M${x(waist.half, -1)} ${waist.y} Q${middle} ${waist.y - 22} ${x(waist.half, 1)} ${waist.y} Q${middle} ${waist.y + 28} ${x(waist.half, -1)} ${waist.y}" fill="${darken(fabric, 0.45)}"/>`;
  return `
    ${behind ? '' : inside}
    <clipPath id="shape">${drawBothSides(half)}</clipPath>
    ${drawBothSides((side) => `<g filter="url(#cloth)">${half(side)}</g>`)}
    <g clip-path="url(#shape)">
      <path d="M${middle} ${crotch - 30} L${middle} ${crotch + 130}" stroke="#040814" stroke-width="26" opacity="0.35" filter="url(#soft)"/>
      ${colour.faded ? drawFading(width, hem) : ''}
      ${behind ? drawBack(fabric, thread) : drawFront(fabric, thread, denim)}${hems}
    </g>
    ${drawWaistband(fabric, thread, behind)}${behind && denim ? labelPatch : ''}`;
}
