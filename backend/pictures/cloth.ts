import type { Colour } from '../catalogue/colours.ts';

/** Mixes two "#rrggbb" colours. `part` is the share of the second one. */
export function blend(from: string, to: string, part = 0.5): string {
  const channel = (colour: string, i: number) => Number.parseInt(colour.slice(1 + i * 2, 3 + i * 2), 16);
  const mixed = [0, 1, 2].map((i) => Math.round(channel(from, i) + (channel(to, i) - channel(from, i)) * part));
  return `#${mixed.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

export const lighten = (colour: string, part: number): string => blend(colour, '#ffffff', part);
export const darken = (colour: string, part: number): string => blend(colour, '#0b0d14', part);

const brightness = (colour: string): number =>
  [1, 3, 5].reduce((sum, i) => sum + Number.parseInt(colour.slice(i, i + 2), 16), 0) / 765;

export const isDark = (colour: string): boolean => brightness(colour) < 0.5;

/** A colour for thread that is visible on the fabric. */
export const threadColour = (fabric: string): string =>
  brightness(fabric) > 0.75 ? darken(fabric, 0.28) : brightness(fabric) < 0.2 ? lighten(fabric, 0.28) : '#c99a5b';

export type Weave = 'denim' | 'knit' | 'smooth';

const blurFilter = (name: string, deviation: number): string =>
  `<filter id="${name}" x="-50%" y="-50%" width="200%" height="200%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="${deviation}"/></filter>`;

/**
 * SVG filters for the light on fabric. "cloth" is for large pieces: they have round edges, a weave, and folds that
 * depend on the seed. "flat" is for pieces that are sewn on, and is fast because it has no noise. `scale` is the number
 * of pixels for each unit of the drawing, because the light is calculated from one pixel to the next.
 */
export function clothFilters(seed: number, weave: Weave, fabric: string, scale: number): string {
  // Shadows on white fabric are pale.
  const shade = 0.76 - brightness(fabric) * 0.3;
  const [across, down, strength] = { denim: [0.9, 0.25, 0.34], knit: [0.7, 0.7, 0.16], smooth: [0.5, 0.5, 0.08] }[
    weave
  ];
  const light = (depth: number, blur: number) => `
    <feDiffuseLighting surfaceScale="${depth * scale}" diffuseConstant="1.16" lighting-color="#ffffff">
      <feDistantLight azimuth="236" elevation="60"/>
    </feDiffuseLighting>
    <feGaussianBlur stdDeviation="${blur}" result="light"/>
    <feComposite in="SourceGraphic" in2="light" operator="arithmetic" k1="${shade}" k2="${1 - shade}" result="lit"/>`;
  const grain = `${strength} 0 0 0 ${1 - (strength as number) / 2}  `.repeat(3);
  return `
  <filter id="cloth" x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB">
    <feGaussianBlur in="SourceAlpha" stdDeviation="16" result="round"/>
    <feTurbulence type="fractalNoise" baseFrequency="0.011 0.0045" numOctaves="3" seed="${seed}"/>
    <feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  1 0 0 0 0" result="folds"/>
    <feComposite in="round" in2="folds" operator="arithmetic" k2="0.5" k3="0.5"/>${light(20, 1.8)}
    <feTurbulence type="fractalNoise" baseFrequency="${across} ${down}" numOctaves="2" seed="${seed + 7}"/>
    <feColorMatrix values="${grain}0 0 0 0 1" result="weave"/>
    <feComposite in="lit" in2="weave" operator="arithmetic" k1="1"/>
    <feComposite in2="SourceAlpha" operator="in"/>
  </filter>
  <filter id="flat" x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB">
    <feGaussianBlur in="SourceAlpha" stdDeviation="4"/>${light(4, 0.5)}
    <feComposite in="lit" in2="SourceAlpha" operator="in"/>
  </filter>
  ${blurFilter('soft', 14)}${blurFilter('softer', 30)}${blurFilter('fold', 8)}${blurFilter('crease', 3.2)}`;
}

/**
 * Returns an SVG fill for the fabric. The fill contains the fabric's pattern, so light and shadow also fall on the
 * pattern.
 */
export function fabricOf({ fabric, pattern }: Colour): { fill: string; defs: string } {
  const dark = darken(fabric, 0.55);
  const light = lighten(fabric, 0.5);
  const bands = (opacity: number, size: number, colour: string, place: number) =>
    `<rect x="${place}" width="${size}" height="72" fill="${colour}" opacity="${opacity}"/>` +
    `<rect y="${place}" width="72" height="${size}" fill="${colour}" opacity="${opacity}"/>`;
  const drawings = {
    plaid: `<pattern id="weft" width="72" height="72" patternUnits="userSpaceOnUse"><rect width="72" height="72" fill="${fabric}"/>${bands(0.45, 26, dark, 4)}${bands(0.55, 4, light, 46)}${bands(0.5, 3, '#e6c06a', 60)}</pattern>`,
    stripe: `<pattern id="weft" width="40" height="30" patternUnits="userSpaceOnUse"><rect width="40" height="30" fill="${fabric}"/><rect width="40" height="9" fill="#2f4468"/><rect y="15" width="40" height="3" fill="#b3543f"/></pattern>`,
    print: `<pattern id="weft" width="64" height="64" patternUnits="userSpaceOnUse"><rect width="64" height="64" fill="${fabric}"/>${[
      [14, 16, '#a4474b'],
      [46, 46, '#4f6b8f'],
      [48, 12, '#6f7f57'],
      [12, 50, '#cf9546'],
    ]
      .map(([x, y, colour]) =>
        [0, 72, 144, 216, 288]
          .map(
            (turn) =>
              `<ellipse cx="${x}" cy="${Number(y) - 5}" rx="3" ry="5" fill="${colour}" transform="rotate(${turn} ${x} ${y})"/>`,
          )
          .join(''),
      )
      .join('')}</pattern>`,
  };
  return pattern ? { fill: 'url(#weft)', defs: drawings[pattern] } : { fill: fabric, defs: '' };
}

export const drawStitching = (path: string, thread: string, width = 1.5): string =>
  `<path d="${path}" fill="none" stroke="${thread}" stroke-width="${width}" stroke-dasharray="5 2.6" opacity="0.85"/>`;

/** A separate piece of fabric, with stitches along its edge. */
export const drawSewnPiece = (path: string, fill: string, thread: string): string =>
  `<path d="${path}" fill="${fill}" filter="url(#flat)"/>${drawStitching(path, thread)}`;

/** The line where two pieces meet: dark, with light beside it. */
export const drawSeam = (path: string, fabric: string): string =>
  `<path d="${path}" fill="none" stroke="${darken(fabric, 0.6)}" stroke-width="1.9" opacity="0.75"/>` +
  `<path d="${path}" fill="none" stroke="${lighten(fabric, 0.4)}" stroke-width="1.2" opacity="0.35" transform="translate(1.8 1.6)"/>`;

export const drawMetalButton = (x: number, y: number, size = 6.5): string =>
  `<circle cx="${x + 1}" cy="${y + 1.8}" r="${size}" fill="#000" opacity="0.35"/>` +
  `<circle cx="${x}" cy="${y}" r="${size}" fill="#a8784a"/>` +
  `<circle cx="${x - size * 0.15}" cy="${y - size * 0.2}" r="${size * 0.68}" fill="#dcb27c"/>` +
  `<circle cx="${x}" cy="${y}" r="${size * 0.34}" fill="#8d6238"/>`;

export const drawShirtButton = (x: number, y: number, colour = '#f3ede0'): string =>
  `<circle cx="${x + 0.8}" cy="${y + 1.4}" r="5" fill="#000" opacity="0.3"/><circle cx="${x}" cy="${y}" r="5" fill="${colour}"/>` +
  `<circle cx="${x}" cy="${y}" r="3.2" fill="none" stroke="#00000040"/><circle cx="${x - 1.2}" cy="${y}" r="0.7" fill="#555"/><circle cx="${x + 1.2}" cy="${y}" r="0.7" fill="#555"/>`;
