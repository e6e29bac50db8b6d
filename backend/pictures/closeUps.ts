import { seededRandom } from '../random.ts';
import { darken, lighten } from './cloth.ts';
import { drawRelief } from './relief.ts';

/** A close-up of fabric. Its SVG drawings are 1080 units wide, and `turn` rotates all of them, in degrees. */
type CloseUp = {
  turn: number;
  cloth: string;
  /** A drawing of the fabric's surface in greys. Lighter areas are higher. */
  heights: string;
  colours?: string;
  threads: string;
  folds?: number;
  yarn?: number;
};

const goldThread = '#c08a4c';

const drawStitches = (path: string, thread = goldThread, [length, gap, width] = [17, 14, 7]): string =>
  `<path d="${path}" fill="none" stroke="${thread}" stroke-width="${width}" stroke-linecap="round" stroke-dasharray="${length} ${gap}"/>`;

/** Two rows of stitches side by side. */
const drawDoubleStitches = (path: string, across: number, down: number): string =>
  `${drawStitches(path)}<g transform="translate(${across} ${down})">${drawStitches(path)}</g>`;

const drawArea = (grey: string, path: string): string => `<path d="${path}" fill="${grey}"/>`;

const drawCopperButton = (x: number, y: number): string =>
  `<circle cx="${x}" cy="${y}" r="40" fill="#7d5031"/><circle cx="${x - 3}" cy="${y - 4}" r="34" fill="#b98356"/><circle cx="${x - 11}" cy="${y - 13}" r="19" fill="#dcae80"/><circle cx="${x}" cy="${y}" r="24" fill="none" stroke="#8c5c39" stroke-width="3"/><circle cx="${x}" cy="${y}" r="8" fill="#62402a"/>`;

const drawShellButton = (x: number, y: number): string =>
  `<circle cx="${x}" cy="${y}" r="36" fill="#cfc4b0"/><circle cx="${x - 2}" cy="${y - 3}" r="31" fill="#f0e8d8"/><circle cx="${x}" cy="${y}" r="21" fill="#ded3bf"/>${[-7, 7].flatMap((across) => [-7, 7].map((down) => `<circle cx="${x + across}" cy="${y + down}" r="3.6" fill="#5b5148"/>`)).join('')}`;

const pocket: CloseUp = {
  turn: -9,
  cloth: '#293d60',
  heights: [
    drawArea('#888', 'M-400 -400 H1600 V390 H-400Z'),
    drawArea('#6c6c6c', 'M60 390 L300 2100 H-400 V390Z M920 390 L680 2100 H1000 V390Z'),
    drawArea('#a0a0a0', 'M1000 -400 H1600 V2100 H1000Z'),
    drawArea('#666', 'M180 560 H800 V1230 L490 1290 L180 1230Z'),
    drawArea('#b0b0b0', 'M160 520 Q160 500 180 500 H800 Q820 500 820 520 V680 L490 800 L160 680Z'),
  ].join(''),
  threads: [
    drawDoubleStitches('M-400 345 H1000', 0, 25),
    drawStitches('M180 520 H800 V667 L490 780 L180 667Z'),
    drawStitches('M202 545 H778 V652 L490 756 L202 652Z'),
    drawDoubleStitches('M16 395 L256 2100', 24, 0),
    drawDoubleStitches('M940 395 L700 2100', 24, 0),
    drawDoubleStitches('M1025 -400 V2100', 25, 0),
    drawStitches('M200 830 V1214 L490 1270 L780 1214 V830'),
    drawCopperButton(490, 712),
  ].join(''),
};

/** A traditional Japanese pattern: rows of stitches that cross each other. */
function drawSashiko(): string {
  const lines: string[] = [];
  for (let at = 0; at <= 12; at++) {
    const from = at % 2 ? 0 : 31;
    lines.push(`M${190 + from} ${330 + at * 62} H950`, `M${190 + at * 62} ${330 + from} V1090`);
  }
  return lines.map((line) => drawStitches(line, '#ece6d8', [34, 28, 9])).join('');
}

/** The needle of an unfinished repair, with its thread. */
const needle = `<path d="M948 1074 Q1010 1130 940 1190 Q840 1260 700 1212" fill="none" stroke="#ece6d8" stroke-width="7"/>
  <path d="M706 1206 L380 1330 L698 1226 Q716 1218 706 1206Z" fill="#c9ccd2"/><path d="M704 1212 L420 1318" stroke="#f7f8fa" stroke-width="3"/>`;

const mendedDenim: CloseUp = {
  turn: 7,
  cloth: '#5b7598',
  heights: `${drawArea('#555', 'M-400 -400 H1600 V2200 H-400Z')}${drawArea('#9a9a9a', 'M150 290 H990 V1130 H150Z')}${drawArea('#777', 'M-400 1420 H1600 V2200 H-400Z')}`,
  colours: `${drawArea('#2c4063', 'M150 290 H990 V1130 H150Z')}`,
  threads: `${drawSashiko()}${needle}${drawDoubleStitches('M-400 1450 H1600', 0, 26)}`,
  folds: 44,
};

const cuff: CloseUp = {
  turn: 5,
  cloth: '#1d2c48',
  heights: [
    drawArea('#666', 'M-400 -400 H1600 V2200 H-400Z'),
    drawArea('#7c7c7c', 'M545 -400 H1600 V600 H545Z'),
    drawArea('#c4c4c4', 'M-400 600 H1600 V1170 H-400Z'),
    drawArea('#d8d8d8', 'M545 600 H640 V1170 H545Z M450 600 H542 V1170 H450Z'),
    drawArea('#141414', 'M-400 1170 H1600 V2200 H-400Z'),
  ].join(''),
  colours: [
    drawArea('#8d9bae', 'M-400 600 H1600 V1170 H-400Z'),
    drawArea('#e9e4d8', 'M545 600 H640 V1170 H545Z M450 600 H542 V1170 H450Z'),
    drawArea('#a8262c', 'M612 600 H624 V1170 H612Z M466 600 H478 V1170 H466Z'),
    drawArea('#1a1716', 'M-400 1170 H1600 V2200 H-400Z'),
  ].join(''),
  threads: drawDoubleStitches('M-400 1055 H1600', 0, 26),
};

/** Plaid. The stripes are half-transparent, so their colours mix where they cross. */
function drawPlaid(ground: string): string {
  const bands: [number, number, string, number][] = [
    [0, 120, '#1d1a1c', 0.62],
    [170, 16, '#e7d7b4', 0.6],
    [214, 54, darken(ground, 0.5), 0.5],
    [300, 16, '#e7d7b4', 0.6],
  ];
  const stripes = [-1, 0, 1, 2, 3, 4, 5].flatMap((turn) =>
    bands.map(
      ([from, size, colour, opacity]) =>
        `<rect x="${from + turn * 360}" y="-400" width="${size}" height="2700" fill="${colour}" opacity="${opacity}"/><rect x="-400" y="${from + turn * 360}" width="2200" height="${size}" fill="${colour}" opacity="${opacity}"/>`,
    ),
  );
  return stripes.join('');
}

const flannel: CloseUp = {
  turn: -12,
  cloth: '#8e2f2c',
  heights: `${drawArea('#666', 'M-400 -400 H1600 V2200 H-400Z')}${drawArea('#a6a6a6', 'M470 -400 H640 V2200 H470Z')}${drawArea('#8e8e8e', 'M730 520 H1230 V1130 L980 1190 L730 1130Z')}${drawArea('#b4b4b4', 'M710 470 H1250 V640 L980 720 L710 640Z')}`,
  colours: drawPlaid('#8e2f2c'),
  threads: `${drawStitches('M488 -400 V2200', '#d6c6a8', [12, 10, 5])}${drawStitches('M622 -400 V2200', '#d6c6a8', [12, 10, 5])}${drawStitches('M728 488 H1232 V628 L980 702 L728 628Z', '#d6c6a8', [12, 10, 5])}${[40, 440, 840, 1240, 1640].map((y) => drawShellButton(555, y)).join('')}${drawShellButton(980, 640)}`,
  folds: 60,
  yarn: 5,
};

function drawPatches(draw: (x: number, y: number, seed: string) => string): string {
  return Array.from({ length: 63 }, (_, i) =>
    draw((i % 7) * 290 - 400, Math.floor(i / 7) * 290 - 300, `patch ${i}`),
  ).join('');
}
const denimColours = ['#21304c', '#33496f', '#4d6990', '#7590b0', '#a5b6c9', '#2b2d35', '#d9d2c2'];

const patchwork: CloseUp = {
  turn: 14,
  cloth: '#33496f',
  heights: drawPatches(
    (x, y, seed) =>
      `<rect x="${x + 5}" y="${y + 5}" width="280" height="280" fill="${lighten('#444444', seededRandom(seed) * 0.4)}"/>`,
  ),
  colours: drawPatches(
    (x, y, seed) =>
      `<rect x="${x}" y="${y}" width="290" height="290" fill="${denimColours[Math.floor(seededRandom(`${seed} wash`) * denimColours.length)]}"/>`,
  ),
  threads: drawPatches((x, y) => drawStitches(`M${x + 20} ${y + 20} H${x + 272} V${y + 272}`, '#d0a468')),
  folds: 50,
};

const waistband: CloseUp = {
  turn: -4,
  cloth: '#24344f',
  heights: [
    drawArea('#5c5c5c', 'M-400 -400 H1600 V2200 H-400Z'),
    drawArea('#7a7a7a', 'M560 420 H1600 V2200 H560 Z'),
    drawArea('#3c3c3c', 'M350 400 Q340 800 -400 900 V400Z'),
    drawArea('#a2a2a2', 'M-400 170 H1600 V430 H-400Z'),
    drawArea('#d0d0d0', 'M110 130 H200 V480 H110Z M900 130 H990 V480 H900Z'),
  ].join(''),
  threads: [
    drawStitches('M-400 196 H1600'),
    drawStitches('M-400 404 H1600'),
    drawDoubleStitches('M374 440 Q364 820 -400 926', 12, 24),
    drawDoubleStitches('M790 440 V1250 Q780 1480 580 1560', 26, 0),
    drawStitches('M585 440 V2200'),
    drawStitches('M126 130 V480 M184 130 V480 M916 130 V480 M974 130 V480'),
    drawCopperButton(640, 300),
  ].join(''),
};

const sideSeam: CloseUp = {
  turn: 11,
  cloth: '#34496c',
  heights: `${drawArea('#5c5c5c', 'M-400 -400 H1600 V2200 H-400Z')}${drawArea('#9c9c9c', 'M700 -400 H1600 V2200 H700Z')}`,
  threads: drawDoubleStitches('M728 -400 V2200', 30, 0),
  folds: 62,
};

const backPocket: CloseUp = {
  turn: 6,
  cloth: '#2b2c33',
  heights: [
    drawArea('#5c5c5c', 'M-400 -400 H1600 V2200 H-400Z'),
    drawArea('#8c8c8c', 'M-400 -400 H1600 V210 L540 330 L-400 210Z'),
    drawArea('#b0b0b0', 'M200 470 H880 L850 1230 L540 1390 L230 1230Z'),
  ].join(''),
  threads: [
    drawDoubleStitches('M-400 160 L540 280 L1600 160', 0, 26),
    drawStitches('M222 500 H858 M222 540 H858'),
    drawStitches('M222 500 L252 1214 L540 1362 L828 1214 L858 500'),
    drawStitches('M246 540 L274 1200 L540 1336 L806 1200 L834 540'),
  ].join(''),
};

export const closeUps = { pocket, mended: mendedDenim, cuff, flannel, patchwork, waistband, sideSeam, backPocket };

export function drawCloseUp(
  name: keyof typeof closeUps,
  width: number,
  length: number,
  sceneWidth: number,
): Promise<Buffer> {
  const { turn, cloth, heights, colours = '', threads, folds = 34, yarn = 7 }: CloseUp = closeUps[name];
  const sheet = (ground: string, drawing: string) =>
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${sceneWidth} ${length}" width="${width}">${ground && `<rect width="${sceneWidth}" height="${length}" fill="${ground}"/>`}<g transform="rotate(${turn} ${sceneWidth / 2} ${length / 3})">${drawing}</g></svg>`;
  return drawRelief({
    width,
    height: Math.round((length * width) / sceneWidth),
    unit: sceneWidth / width,
    heights: sheet('#444', heights),
    colours: sheet(cloth, colours),
    threads: sheet('', threads),
    folds,
    yarn,
    turn,
    seed: name,
  });
}
