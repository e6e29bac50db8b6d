import type { Item } from '../catalogue/styles.ts';
import {
  darken,
  drawMetalButton,
  drawSeam,
  drawSewnPiece,
  drawShirtButton,
  drawStitching,
  isDark,
  lighten,
  threadColour,
} from './cloth.ts';
import { drawBothSides, middle, x } from './symmetry.ts';

type Cut = {
  sleeve: 'short' | 'long';
  hem: number;
  width: number;
  tails?: boolean;
  neck: 'crew' | 'vee' | 'collar';
};

const shoulder = { x: 148, y: 196 };
const armpit = { x: 150, y: 372 };
const neck = { x: 58, y: 160 };

const neckline = (kind: Cut['neck'], behind: boolean): string => {
  if (behind) return `Q${middle} ${neck.y + 22}`;
  return kind === 'vee' ? `L${middle} ${neck.y + 108} L` : `Q${middle} ${neck.y + (kind === 'crew' ? 84 : 60)}`;
};

function torsoPath({ hem, width, tails, neck: kind }: Cut, behind: boolean): string {
  const end = 152 + width * 34;
  const half = (side: number, back: boolean) => {
    const points = [
      [shoulder.x, shoulder.y],
      [armpit.x - 16 + width * 10, shoulder.y + 90],
      [armpit.x + width * 26, armpit.y],
      [end, hem - (tails ? 44 : 0)],
    ].map(([offset = 0, y]) => `${x(offset, side)} ${y}`);
    const [top, arm, pit, low] = points;
    return back
      ? `L${low} C${x(end - 4, side)} ${hem - 130} ${x(armpit.x + width * 26, side)} ${armpit.y + 120} ${pit} Q${arm} ${top}`
      : `L${top} Q${arm} ${pit} C${x(armpit.x + width * 26, side)} ${armpit.y + 120} ${x(end - 4, side)} ${hem - 130} ${low}`;
  };
  const bottom = tails
    ? `C${x(end - 20, 1)} ${hem - 10} ${x(70, 1)} ${hem + 6} ${middle} ${hem + 6} C${x(70, -1)} ${hem + 6} ${x(end - 20, -1)} ${hem - 10} ${x(end, -1)} ${hem - 44}`
    : `Q${middle} ${hem + 12} ${x(end, -1)} ${hem}`;
  return `M${x(neck.x, -1)} ${neck.y} ${neckline(kind, behind)} ${x(neck.x, 1)} ${neck.y} ${half(1, false)} ${bottom} ${half(-1, true)} Z`;
}

function sleevePath({ sleeve, width }: Cut, side: number): string {
  const room = width * 16;
  if (sleeve === 'short') {
    return `M${x(shoulder.x - 20, side)} ${shoulder.y - 8} C${x(196, side)} ${shoulder.y + 18} ${x(232 + room, side)} ${shoulder.y + 110} ${x(252 + room, side)} ${shoulder.y + 178} L${x(164, side)} ${armpit.y + 36 + room} L${x(armpit.x - 40, side)} ${armpit.y - 20} Z`;
  }
  return `M${x(shoulder.x - 20, side)} ${shoulder.y - 8} C${x(198 + room, side)} ${shoulder.y + 20} ${x(232 + room, side)} ${shoulder.y + 180} ${x(256 + room, side)} ${shoulder.y + 440} L${x(196 + room, side)} ${shoulder.y + 450} C${x(188, side)} ${shoulder.y + 340} ${x(176, side)} ${shoulder.y + 280} ${x(armpit.x - 30, side)} ${armpit.y - 40} Z`;
}

/** The band at the end of a long sleeve. */
function drawCuff({ width }: Cut, side: number, fill: string, thread: string): string {
  const room = width * 16;
  const shape = `M${x(254 + room, side)} ${shoulder.y + 406} L${x(258 + room, side)} ${shoulder.y + 454} L${x(195 + room, side)} ${shoulder.y + 463} L${x(193 + room, side)} ${shoulder.y + 414} Z`;
  return drawSewnPiece(shape, fill, thread);
}

const drawInsideOfCollar = (fabric: string): string =>
  `<path d="M${x(neck.x, -1)} ${neck.y} Q${middle} ${neck.y - 14} ${x(neck.x, 1)} ${neck.y} Q${middle} ${neck.y + 88} ${x(neck.x, -1)} ${neck.y}" fill="${darken(fabric, 0.3)}"/>` +
  `<rect x="${middle - 17}" y="${neck.y + 5}" width="34" height="17" rx="1.5" fill="#f4efe4"/><text x="${middle}" y="${neck.y + 17}" font-family="sans-serif" font-weight="bold" font-size="8.5" text-anchor="middle" fill="#9b2a2d">VELL’S</text>`;

function drawPocket(at: number, y: number, size: number, fabric: string, thread: string, pointed: boolean): string {
  const low = pointed ? `L${at} ${y + size * 1.18}` : '';
  const shape = `M${at - size / 2} ${y} L${at + size / 2} ${y} L${at + size / 2 - 2} ${y + size} ${low} L${at - size / 2 + 2} ${y + size} Z`;
  return `<path d="${shape}" fill="#000" opacity="0.2" transform="translate(1.5 3)" filter="url(#crease)"/>${drawSewnPiece(shape, fabric, thread)}`;
}

function drawFlap(at: number, y: number, size: number, fabric: string, thread: string): string {
  const shape = `M${at - size / 2} ${y} L${at + size / 2} ${y} L${at + size / 2} ${y + 20} L${at} ${y + 37} L${at - size / 2} ${y + 20} Z`;
  return `<path d="${shape}" fill="#000" opacity="0.3" transform="translate(1.5 4)" filter="url(#crease)"/>${drawSewnPiece(shape, fabric, thread)}`;
}

function drawCollar(fill: string, thread: string, behind: boolean): string {
  if (behind) {
    const shape = `M${x(66, -1)} ${neck.y + 10} Q${middle} ${neck.y - 34} ${x(66, 1)} ${neck.y + 10} L${x(74, 1)} ${neck.y + 34} Q${middle} ${neck.y + 14} ${x(74, -1)} ${neck.y + 34} Z`;
    return drawSewnPiece(shape, fill, thread);
  }
  return drawBothSides((side) => {
    const shape = `M${x(50, side)} ${neck.y - 18} L${x(78, side)} ${neck.y + 18} L${x(66, side)} ${neck.y + 92} L${x(3, side)} ${neck.y + 52} Q${x(36, side)} ${neck.y + 30} ${x(50, side)} ${neck.y - 18} Z`;
    return `<path d="${shape}" fill="#000" opacity="0.3" transform="translate(1 6)" filter="url(#crease)"/>${drawSewnPiece(shape, fill, thread)}`;
  });
}

/** The strip that holds the buttons. */
function drawPlacket(
  hem: number,
  fill: string,
  fabric: string,
  thread: string,
  button: (x: number, y: number) => string,
): string {
  const buttons = Array.from({ length: 6 }, (_, i) =>
    button(middle, neck.y + 86 + (i * (hem - neck.y - 116)) / 5.4),
  ).join('');
  return `<rect x="${middle - 16}" y="${neck.y + 50}" width="32" height="${hem - neck.y - 48}" fill="${fill}" filter="url(#flat)"/>${drawSeam(`M${middle + 16} ${neck.y + 56} L${middle + 16} ${hem + 4}`, fabric)}${drawStitching(`M${middle - 13} ${neck.y + 60} L${middle - 13} ${hem + 4}`, thread)}${drawStitching(`M${middle + 13} ${neck.y + 60} L${middle + 13} ${hem + 4}`, thread)}${buttons}`;
}

/** Ribbed edges, as on sweatshirts. */
const ribPattern = (fabric: string): string =>
  `<pattern id="ribs" width="7" height="8" patternUnits="userSpaceOnUse"><rect width="7" height="8" fill="${fabric}"/><rect width="2.4" height="8" fill="${darken(fabric, 0.22)}"/></pattern>`;

function drawPrint(fabric: string, seed: number): string {
  const inks = isDark(fabric) ? ['#f0e9da', '#e3a443', '#d9d4c8'] : ['#b5393c', '#2f5d8a', '#22262e'];
  const ink = inks[seed % 3] as string;
  const paper = isDark(fabric) ? darken(fabric, 0.1) : lighten(fabric, 0.85);
  const words = (y: number, size: number, text: string) =>
    `<text x="${middle}" y="${y}" font-family="serif" font-weight="bold" font-size="${size}" letter-spacing="2" text-anchor="middle" fill="${ink}">${text}</text>`;
  const sun = `<circle cx="${middle}" cy="345" r="50" fill="${ink}"/><path d="M${middle - 62} 366 L${middle - 24} 330 L${middle} 352 L${middle + 26} 322 L${middle + 62} 366 Z" fill="${paper}"/>`;
  return `<g opacity="0.92">${seed % 2 ? sun + words(428, 30, 'VELL’S') : `${words(350, 52, 'VELL’S')}<rect x="${middle - 88}" y="364" width="176" height="5" fill="${ink}"/>${words(392, 17, 'WORKWEAR CO.')}`}</g>`;
}

function drawTeeDetails({ style, colour }: Item, cut: Cut, behind: boolean): string {
  const { fabric } = colour;
  const edge = style.name.includes('Ringer') ? '#2c3b5c' : lighten(fabric, 0.06);
  const thread = darken(fabric, 0.22);
  const neckPath = `M${x(neck.x, -1)} ${neck.y} ${neckline(cut.neck, behind)} ${x(neck.x, 1)} ${neck.y}`;
  const ribbing = `<path d="${neckPath}" fill="none" stroke="${darken(fabric, 0.35)}" stroke-width="15" opacity="0.5"/><path d="${neckPath}" fill="none" stroke="${edge}" stroke-width="12.5"/>`;
  const hems = drawStitching(
    `M${x(150 + cut.width * 34, -1)} ${cut.hem - 16} Q${middle} ${cut.hem - 4} ${x(150 + cut.width * 34, 1)} ${cut.hem - 16}`,
    thread,
  );
  const seed = Number(style.code);
  if (behind) return ribbing + hems;
  const chest = style.name.includes('Pocket')
    ? drawPocket(middle + 70, 318, 62, lighten(fabric, 0.03), thread, true)
    : '';
  const picture = /Graphic|Logo/.test(style.name) ? drawPrint(fabric, seed) : '';
  return ribbing + hems + chest + picture;
}

function drawShirtDetails({ style, colour }: Item, cut: Cut, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const thread = colour.pattern ? lighten(fabric, 0.35) : darken(fabric, 0.25);
  const western = /Western|Utility/.test(style.name);
  const button = (at: number, y: number) => drawShirtButton(at, y, western ? '#e8e2d4' : '#f7f4ec');
  const yoke = behind
    ? drawSeam(`M${x(144, -1)} 268 L${middle} ${western ? 300 : 268} L${x(144, 1)} 268`, fabric)
    : western
      ? drawBothSides((side) =>
          drawSeam(
            `M${x(146, side)} 262 L${x(104, side)} 262 L${x(76, side)} 290 L${x(48, side)} 262 L${x(16, side)} 262`,
            fabric,
          ),
        )
      : '';
  if (behind) return yoke + drawCollar(fill, thread, true);
  const pockets = drawBothSides((side) =>
    side === 1 || western
      ? drawPocket(x(78, side), 318, 68, fill, thread, true) +
        (western ? drawFlap(x(78, side), 308, 72, fill, thread) + button(x(78, side), 332) : '')
      : '',
  );
  return yoke + pockets + drawPlacket(cut.hem, fill, fabric, thread, button) + drawCollar(fill, thread, false);
}

function drawJacketDetails({ style, colour }: Item, cut: Cut, behind: boolean): string {
  const { fabric } = colour;
  const thread = threadColour(fabric);
  const warm = style.name.includes('Sherpa');
  const end = 152 + cut.width * 34;
  const band = `M${x(end + 1, -1)} ${cut.hem - 34} Q${middle} ${cut.hem - 22} ${x(end + 1, 1)} ${cut.hem - 34} L${x(end - 2, 1)} ${cut.hem + 4} Q${middle} ${cut.hem + 15} ${x(end - 2, -1)} ${cut.hem + 4} Z`;
  const waistband = drawSewnPiece(band, fabric, thread);
  const collarFill = warm ? '#e9dfca' : lighten(fabric, 0.04);
  const line = (path: string) =>
    drawSeam(path, fabric) + drawStitching(path, thread).replace('<path', '<path transform="translate(5 0)"');
  if (behind) {
    const seams = drawBothSides((side) => line(`M${x(96, side)} 282 L${x(62, side)} ${cut.hem - 30}`));
    return line(`M${x(146, -1)} 282 L${x(146, 1)} 282`) + seams + waistband + drawCollar(collarFill, thread, true);
  }
  const front = drawBothSides((side) =>
    [
      line(`M${x(146, side)} 290 L${x(18, side)} 290`),
      line(`M${x(112, side)} 300 L${x(66, side)} ${cut.hem - 30}`),
      line(`M${x(58, side)} 300 L${x(40, side)} ${cut.hem - 30}`),
      drawFlap(x(86, side), 290, 76, lighten(fabric, 0.05), thread),
      drawMetalButton(x(86, side), 314, 6),
    ].join(''),
  );
  return (
    front +
    drawPlacket(cut.hem - 8, lighten(fabric, 0.03), fabric, thread, (at, y) => drawMetalButton(at, y, 7)) +
    waistband +
    drawMetalButton(middle, cut.hem - 9, 7) +
    drawCollar(collarFill, warm ? '#cfc3a8' : thread, false)
  );
}

function drawHoodieDetails({ style, colour }: Item, cut: Cut, behind: boolean): string {
  const { fabric } = colour;
  const thread = darken(fabric, 0.28);
  const end = 152 + cut.width * 34;
  const band = `<path d="M${x(end, -1)} ${cut.hem - 34} Q${middle} ${cut.hem - 22} ${x(end, 1)} ${cut.hem - 34} L${x(end - 8, 1)} ${cut.hem + 6} Q${middle} ${cut.hem + 17} ${x(end - 8, -1)} ${cut.hem + 6} Z" fill="url(#ribs)" filter="url(#flat)"/>`;
  if (behind) {
    const hood = `M${x(84, -1)} 168 Q${x(92, -1)} 320 ${middle} 338 Q${x(92, 1)} 320 ${x(84, 1)} 168 Q${middle} 120 ${x(84, -1)} 168 Z`;
    return `${band}<path d="${hood}" fill="#000" opacity="0.3" transform="translate(2 8)" filter="url(#crease)"/><path d="${hood}" fill="${fabric}" filter="url(#cloth)"/>${drawSeam(`M${middle} 146 L${middle} 336`, fabric)}`;
  }
  const kangaroo = `M${x(66, -1)} ${cut.hem - 170} L${x(66, 1)} ${cut.hem - 170} L${x(112, 1)} ${cut.hem - 88} L${x(112, 1)} ${cut.hem - 36} Q${middle} ${cut.hem - 24} ${x(112, -1)} ${cut.hem - 36} L${x(112, -1)} ${cut.hem - 88} Z`;
  const hood = drawBothSides((side) => {
    const shape = `M${x(2, side)} 262 Q${x(62, side)} 222 ${x(54, side)} 140 Q${x(40, side)} 92 ${middle} 88 L${middle} 74 Q${x(80, side)} 76 ${x(92, side)} 160 Q${x(92, side)} 232 ${x(2, side)} 284 Z`;
    return `<path d="${shape}" fill="${fabric}" filter="url(#cloth)"/>`;
  });
  const cords = drawBothSides(
    (side) =>
      `<path d="M${x(30, side)} 246 Q${x(38, side)} 300 ${x(30, side)} 366" fill="none" stroke="#0006" stroke-width="7" filter="url(#crease)"/><path d="M${x(30, side)} 244 Q${x(38, side)} 300 ${x(30, side)} 362" fill="none" stroke="${lighten(fabric, 0.55)}" stroke-width="5"/>`,
  );
  const zip = style.name.includes('Zip')
    ? `<rect x="${middle - 5}" y="272" width="10" height="${cut.hem - 268}" fill="${darken(fabric, 0.4)}"/><path d="M${middle} 272 V${cut.hem + 8}" stroke="#c9c5bd" stroke-width="4" stroke-dasharray="2.5 2"/>`
    : '';
  const picture = /Graphic|Logo/.test(style.name)
    ? `<g transform="translate(0 26)">${drawPrint(fabric, Number(style.code))}</g>`
    : '';
  return `<path d="M${x(64, -1)} 170 Q${x(62, -1)} 80 ${middle} 80 Q${x(62, 1)} 80 ${x(64, 1)} 170 Q${middle} 330 ${x(64, -1)} 170" fill="${darken(fabric, 0.42)}"/>${band}${drawSewnPiece(kangaroo, fabric, thread)}${picture}${zip}${hood}${cords}`;
}

const cutsByGarment: Record<string, Omit<Cut, 'width'>> = {
  tee: { sleeve: 'short', hem: 706, neck: 'crew' },
  shirt: { sleeve: 'long', hem: 736, neck: 'collar', tails: true },
  jacket: { sleeve: 'long', hem: 622, neck: 'collar' },
  hoodie: { sleeve: 'long', hem: 676, neck: 'collar' },
};

/** Draws T-shirts, shirts, hoodies and jackets: a body, two sleeves, and the details of each kind. */
export function drawTop(item: Item, behind: boolean, fill: string): string {
  const { line, name, width } = item.style;
  const { fabric } = item.colour;
  const shape = cutsByGarment[line.garment] ?? (cutsByGarment.tee as Omit<Cut, 'width'>);
  const cropped = name.includes('Cropped') ? 70 : name.includes('Long Line') ? -40 : 0;
  const cut: Cut = { ...shape, width, hem: shape.hem - cropped, neck: name.includes('V-Neck') ? 'vee' : shape.neck };
  const piece = (path: string) => `<path d="${path}" fill="${fill}" filter="url(#cloth)"/>`;
  const details = {
    shirt: () => drawShirtDetails(item, cut, behind, fill),
    jacket: () => drawJacketDetails(item, cut, behind),
    hoodie: () => drawHoodieDetails(item, cut, behind),
  };
  const sewn = details[line.garment as keyof typeof details] ?? (() => drawTeeDetails(item, cut, behind));
  const thread = line.garment === 'jacket' ? threadColour(fabric) : darken(fabric, 0.25);
  const cuffFill = line.garment === 'hoodie' ? 'url(#ribs)' : fill;
  const bodyPath = torsoPath(cut, behind);
  const worn = item.colour.faded
    ? `<clipPath id="shape"><path d="${bodyPath}"/></clipPath><g clip-path="url(#shape)">${drawBothSides((side) => `<ellipse cx="${x(74, side)}" cy="470" rx="46" ry="150" fill="#fff" opacity="0.2" filter="url(#soft)"/>`)}</g>`
    : '';
  return `<defs>${ribPattern(fabric)}</defs>
    ${drawBothSides((side) => piece(sleevePath(cut, side)) + (cut.sleeve === 'long' ? drawCuff(cut, side, cuffFill, thread) : ''))}
    ${behind ? '' : drawInsideOfCollar(fabric)}
    <path d="${bodyPath}" fill="#000" opacity="0.35" filter="url(#crease)"/>
    ${piece(bodyPath)}${worn}${sewn()}`;
}
