import type { Item } from '../catalogue/styles.ts';
import { darken, drawMetalButton, drawSeam, drawStitching, isDark, lighten } from './cloth.ts';

const drawShoe = (fill: string, fabric: string, canvas: boolean): string => {
  const thread = darken(fabric, 0.3);
  const upper =
    'M128 622 C116 560 124 500 138 452 Q150 436 176 444 Q214 476 262 462 L304 410 Q326 404 342 424 C392 482 454 514 526 524 C592 534 624 574 620 628 Z';
  const toe = 'M486 516 C474 556 474 596 482 626';
  const laces = [0, 1, 2, 3, 4]
    .map((i) => {
      const [x, y] = [318 + i * 27, 446 + i * 22];
      return `<path d="M${x - 22} ${y + 20} Q${x} ${y - 4} ${x + 16} ${y}" stroke="#0004" stroke-width="9" fill="none" transform="translate(1 3)"/><path d="M${x - 22} ${y + 20} Q${x} ${y - 4} ${x + 16} ${y}" stroke="#f8f6f0" stroke-width="7" fill="none" stroke-linecap="round"/>`;
    })
    .join('');
  return `
    <path d="M262 462 L304 410 Q326 404 342 424 L356 442 L300 486 Z" fill="${lighten(fabric, 0.12)}" filter="url(#flat)"/>
    <path d="${upper}" fill="${fill}" filter="url(#cloth)"/>
    <path d="M140 452 Q176 486 262 464" fill="none" stroke="${darken(fabric, 0.35)}" stroke-width="9" opacity="0.6"/>
    ${drawSeam(toe, fabric)}${drawStitching(toe, thread).replace('<path', '<path transform="translate(-7 0)"')}
    ${drawSeam('M290 474 C300 540 330 590 372 626', fabric)}${drawStitching('M284 476 C294 542 324 592 364 626', thread)}
    <path d="M126 520 Q160 512 196 526 L200 624 L128 624 Z" fill="${canvas ? lighten(fabric, 0.12) : '#a8343a'}" opacity="0.92" filter="url(#flat)"/>
    ${laces}
    <path d="M118 614 Q360 632 620 612 Q634 640 616 664 Q360 682 126 666 Q110 644 118 614 Z" fill="#f2eee4" filter="url(#flat)"/>
    <path d="M122 646 Q360 664 622 642" stroke="#bdb6a6" stroke-width="2.5" fill="none"/>`;
};

/** A pair seen from the side, one shoe behind the other. */
export function drawSneakers({ style, colour }: Item, behind: boolean, fill: string): string {
  const shoe = drawShoe(fill, colour.fabric, style.name.includes('Canvas'));
  const pair = `<g transform="translate(34 -150) scale(0.94)" filter="url(#lying)">${shoe}</g><g transform="translate(-14 70)" filter="url(#lying)">${shoe}</g>`;
  return behind ? `<g transform="translate(720 0) scale(-1 1)">${pair}</g>` : pair;
}

/** A closed belt that stands on its edge. */
export function drawBelt({ colour }: Item, behind: boolean): string {
  const { fabric } = colour;
  const thread = lighten(fabric, 0.3);
  const far = 'M140 480 A220 84 0 0 1 580 480 L580 548 A220 84 0 0 0 140 548 Z';
  const near = 'M140 480 A220 84 0 0 0 580 480 L580 548 A220 84 0 0 1 140 548 Z';
  const holes = [470, 496, 522]
    .map((x, i) => `<ellipse cx="${x}" cy="${582 - i * 9}" rx="4" ry="5" fill="#1a120b"/>`)
    .join('');
  const buckle = `
    <rect x="300" y="546" width="92" height="92" rx="14" fill="none" stroke="#6f5836" stroke-width="15" transform="translate(2 4)" opacity="0.6"/>
    <rect x="300" y="546" width="92" height="92" rx="14" fill="none" stroke="#c9a468" stroke-width="13"/>
    <rect x="302" y="548" width="88" height="88" rx="12" fill="none" stroke="#f1dcae" stroke-width="3" opacity="0.8"/>
    <path d="M304 593 H398" stroke="#a78349" stroke-width="9" stroke-linecap="round"/><path d="M304 591 H396" stroke="#ecd3a0" stroke-width="3"/>
    <rect x="418" y="540" width="22" height="88" rx="4" fill="${darken(fabric, 0.2)}" filter="url(#flat)"/>`;
  return `<ellipse cx="360" cy="590" rx="236" ry="70" fill="#3a352e" opacity="0.28" filter="url(#soft)"/>
    <path d="${far}" fill="${darken(fabric, 0.45)}" filter="url(#flat)"/>
    <path d="${near}" fill="${fabric}" filter="url(#cloth)"/>
    ${drawStitching('M142 490 A218 84 0 0 0 578 490', thread, 2)}${drawStitching('M142 540 A218 84 0 0 0 578 540', thread, 2)}${behind ? '' : holes + buckle}`;
}

export function drawCap({ style, colour }: Item, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const thread = darken(fabric, 0.3);
  const dome = 'M184 566 C176 392 252 296 360 296 C468 296 544 392 536 566 Q360 508 184 566 Z';
  const brim = 'M190 558 Q360 500 530 558 C588 602 592 656 520 668 Q360 628 200 668 C128 656 132 602 190 558 Z';
  const eyelets = [268, 452]
    .map(
      (x) =>
        `<circle cx="${x}" cy="392" r="6" fill="${darken(fabric, 0.5)}" stroke="${lighten(fabric, 0.2)}" stroke-width="2.5"/>`,
    )
    .join('');
  const badge = `<rect x="302" y="420" width="116" height="62" rx="5" fill="#f1ece0" filter="url(#flat)"/><text x="360" y="461" font-family="serif" font-weight="bold" font-size="27" text-anchor="middle" fill="#a12f33">VELL’S</text>`;
  const opening = `<path d="M282 560 Q282 470 360 470 Q438 470 438 560 Q360 530 282 560" fill="#e9e7e3"/><path d="M270 548 Q360 512 450 548" stroke="${fabric}" stroke-width="24" fill="none"/>${drawMetalButton(360, 530, 7)}`;
  const rows = [14, 28, 42, 56]
    .map((inset) =>
      drawStitching(`M${186 + inset} ${572 + inset} Q360 ${512 + inset * 1.45} ${534 - inset} ${572 + inset}`, thread),
    )
    .join('');
  return `
    <path d="${dome}" fill="${fill}" filter="url(#cloth)"/>
    ${drawSeam('M360 298 V520', fabric)}${drawSeam('M330 300 C250 350 226 450 232 548', fabric)}${drawSeam('M390 300 C470 350 494 450 488 548', fabric)}
    ${eyelets}<ellipse cx="360" cy="298" rx="14" ry="8" fill="${lighten(fabric, 0.08)}" filter="url(#flat)"/>
    ${behind ? opening : `${style.name.includes('Denim') ? '' : badge}<path d="${brim}" fill="#000" opacity="0.3" filter="url(#crease)"/><path d="${brim}" fill="${fill}" filter="url(#flat)"/>${rows}`}`;
}

export function drawTote({ style, colour }: Item, behind: boolean, fill: string): string {
  const { fabric } = colour;
  const thread = darken(fabric, 0.3);
  const ink = isDark(fabric) ? lighten(fabric, 0.75) : darken(fabric, 0.62);
  const half = 150 + style.width * 40;
  const bag = `M${360 - half} 400 Q360 410 ${360 + half} 400 L${360 + half + 14} 806 Q360 826 ${360 - half - 14} 806 Z`;
  const handle = (lift: number) =>
    `M272 420 C262 ${250 - lift} 300 ${196 - lift} 360 ${196 - lift} C420 ${196 - lift} 458 ${250 - lift} 448 420`;
  const strap = (path: string, colour: string) =>
    `<path d="${path}" fill="none" stroke="${darken(colour, 0.5)}" stroke-width="25"/><path d="${path}" fill="none" stroke="${colour}" stroke-width="21"/>${drawStitching(path, thread)}`;
  const label = `<text x="360" y="640" font-family="serif" font-weight="bold" font-size="66" letter-spacing="3" text-anchor="middle" fill="${ink}" opacity="0.85">VELL’S</text><rect x="262" y="662" width="196" height="4" fill="${ink}" opacity="0.8"/>`;
  return `${strap(handle(22), darken(fabric, 0.2))}
    <path d="${bag}" fill="${fill}" filter="url(#cloth)"/>${drawStitching(`M${360 - half} 428 Q360 438 ${360 + half} 428`, thread)}
    ${strap(handle(0), fabric)}${behind ? '' : label}`;
}

export function drawGiftCard({ style, colour }: Item): string {
  const { fabric } = colour;
  const digital = style.line.giftCard === 'ELECTRONIC_GIFTCARD';
  return `<g transform="rotate(-7 360 500)">
    <linearGradient id="sheen" x2="1" y2="1"><stop stop-color="${lighten(fabric, 0.22)}"/><stop offset="0.5" stop-color="${fabric}"/><stop offset="1" stop-color="${darken(fabric, 0.35)}"/></linearGradient>
    <rect x="96" y="334" width="528" height="332" rx="24" fill="url(#sheen)"/>
    <path d="M96 560 Q300 470 624 590 V642 A24 24 0 0 1 600 666 H120 A24 24 0 0 1 96 642 Z" fill="#fff" opacity="0.1"/>
    <text x="360" y="512" font-family="serif" font-weight="bold" font-size="92" letter-spacing="5" text-anchor="middle" fill="#fbf6ea">VELL’S</text>
    <text x="360" y="560" font-family="sans-serif" font-size="24" letter-spacing="9" text-anchor="middle" fill="#fbf6ea" opacity="0.85">${digital ? 'E-GIFT CARD' : 'GIFT CARD'}</text>
    <rect x="97.500" y="335.500" width="525" height="329" rx="23" fill="none" stroke="#fff" stroke-width="3" opacity="0.25"/>
  </g>`;
}
