import sharp from 'sharp';
import type { Garment } from '../catalogue/productLines.ts';
import { type Item, items } from '../catalogue/styles.ts';
import { seededInteger, seededPick } from '../random.ts';
import { blend, darken, lighten } from './cloth.ts';
import { drawWithoutBackground } from './products.ts';

/** A product in a scene. Sizes and positions are fractions of the picture's width and height. */
export type PlacedProduct = {
  garment: Garment;
  department?: string;
  x: number;
  y: number;
  size: number;
  turn?: number;
  colour?: string;
  /** True for clothes on a washing line in the evening. They are drawn darker. */
  hangs?: boolean;
};

type StillLife = { wall: string; floor: string; light: 'window' | 'sun'; props: PlacedProduct[] };

// biome-ignore format: a table
export const stillLifes = {
  men: { wall: '#708199', floor: '#56667c', light: 'window', props: [{ garment: 'jacket', department: 'Men', colour: 'Dark Wash', x: 0.04, y: 0, size: 0.4, turn: -5 }, { garment: 'trousers', department: 'Men', colour: 'Blue', x: 0.38, y: 0.02, size: 0.36, turn: 3 }, { garment: 'shirt', department: 'Men', colour: 'Red', x: 0.64, y: 0, size: 0.38, turn: 6 }] },
  women: { wall: '#cf9f86', floor: '#b17f66', light: 'sun', props: [{ garment: 'dress', department: 'Women', colour: 'Multi-Color', x: 0.04, y: 0, size: 0.38, turn: -4 }, { garment: 'trousers', department: 'Women', colour: 'Light Wash', x: 0.36, y: 0.02, size: 0.36, turn: 4 }, { garment: 'jacket', department: 'Women', x: 0.62, y: 0, size: 0.4, turn: 7 }] },
  kids: { wall: '#8fb0a5', floor: '#6e9387', light: 'sun', props: [{ garment: 'hoodie', department: 'Kids', x: 0.05, y: 0, size: 0.38, turn: -6 }, { garment: 'dress', department: 'Kids', x: 0.36, y: 0.02, size: 0.36 }, { garment: 'tee', department: 'Kids', x: 0.62, y: 0, size: 0.38, turn: 7 }] },
  measuring: { wall: '#efece6', floor: '#e2ddd4', light: 'window', props: [{ garment: 'trousers', colour: 'Blue', x: 0.14, y: 0, size: 0.36 }, { garment: 'tee', colour: 'White', x: 0.5, y: 0, size: 0.38 }] },
} satisfies Record<string, StillLife>;

const lightDrawings = {
  window: (colour: string) =>
    `<g transform="skewX(-18)" fill="${colour}" opacity="0.42" filter="url(#haze)">${[0, 1, 2].flatMap((column) => [0, 1].map((row) => `<rect x="${430 + column * 190}" y="${120 + row * 330}" width="160" height="296"/>`)).join('')}</g>`,
  sun: (colour: string) => `<circle cx="690" cy="420" r="340" fill="${colour}" opacity="0.55" filter="url(#edge)"/>`,
};

export function drawBackdrop(
  { wall, floor, light }: StillLife,
  width: number,
  length: number,
  sceneWidth: number,
): string {
  const horizon = length * 0.78;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${sceneWidth} ${length}" width="${width}">
  <defs>
    <linearGradient id="wall" x2="1" y2="1"><stop stop-color="${lighten(wall, 0.16)}"/><stop offset="1" stop-color="${darken(wall, 0.16)}"/></linearGradient>
    <linearGradient id="floor" x2="0" y2="1"><stop stop-color="${blend(wall, floor, 0.4)}"/><stop offset="1" stop-color="${darken(floor, 0.2)}"/></linearGradient>
    <filter id="haze" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="9"/></filter>
    <filter id="edge"><feGaussianBlur stdDeviation="2"/></filter>
  </defs>
  <rect width="${sceneWidth}" height="${length}" fill="url(#wall)"/>
  ${lightDrawings[light](lighten(wall, 0.55))}
  <rect y="${horizon}" width="${sceneWidth}" height="${length - horizon}" fill="url(#floor)"/>
  <rect y="${horizon - 8}" width="${sceneWidth}" height="22" fill="${darken(floor, 0.3)}" opacity="0.3" filter="url(#haze)"/>
</svg>`;
}

function chooseItem({ garment, department, colour }: PlacedProduct, seed: string): Item {
  const fitting = items.filter(
    ({ style }) => style.line.garment === garment && (!department || style.line.department === department),
  );
  const coloured = fitting.filter((item) => item.colour.group === colour);
  return seededPick(coloured.length ? coloured : fitting, seed);
}

export async function addProducts(
  background: string | Buffer,
  props: PlacedProduct[],
  name: string,
  width: number,
  height: number,
) {
  const layers = await Promise.all(
    props.map(async (prop, i) => {
      const svg = drawWithoutBackground(chooseItem(prop, `${name} ${i}`), Math.round(width * prop.size), prop.hangs);
      const turned = sharp(Buffer.from(svg)).rotate(prop.turn ?? seededInteger(-4, 4, `${name} ${i} turn`), {
        background: '#0000',
      });
      const lit = prop.hangs ? turned.modulate({ brightness: 0.82, saturation: 0.85 }) : turned;
      const { data, info } = await lit.png().toBuffer({ resolveWithObject: true });
      const left = Math.min(Math.round(width * prop.x), width - info.width);
      const top = Math.min(Math.round(height * prop.y), height - info.height);
      return { input: data, left, top };
    }),
  );
  return sharp(Buffer.from(background)).composite(layers).png().toBuffer();
}
