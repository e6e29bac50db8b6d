import sharp from 'sharp';
import type { Garment } from '../catalogue/lines.ts';
import { type Item, items } from '../catalogue/range.ts';
import { between, pick } from '../random.ts';
import { blend, darker, lighter } from './cloth.ts';
import { drawAlone } from './products.ts';

/** Something of the shop in a scene: sizes and places are parts of the picture's width and height. */
type Prop = {
  garment: Garment;
  department?: string;
  x: number;
  y: number;
  size: number;
  turn?: number;
  colour?: string;
};

type Scene = { wide?: boolean; wall: string; floor: string; light: 'window' | 'sun' | 'beams'; props: Prop[] };

// biome-ignore format: a table
const scenes = {
  'denim-days': { wall: '#c7a988', floor: '#a98462', light: 'window', props: [{ garment: 'trousers', colour: 'Light Wash', x: 0.1, y: 0.24, size: 0.56, turn: -7 }, { garment: 'jacket', colour: 'Blue', x: 0.4, y: 0.12, size: 0.62, turn: 6 }] },
  'trucker-story': { wall: '#5d7490', floor: '#43566f', light: 'beams', props: [{ garment: 'jacket', colour: 'Blue', x: 0.08, y: 0.14, size: 0.86, turn: -4 }] },
  'wide-open': { wall: '#d8b08c', floor: '#bb8a63', light: 'sun', props: [{ garment: 'trousers', department: 'Women', colour: 'Blue', x: 0.17, y: 0.11, size: 0.7, turn: 3 }] },
  'little-ones': { wall: '#e3bf62', floor: '#c99f3f', light: 'sun', props: [{ garment: 'tee', department: 'Kids', x: 0.04, y: 0.08, size: 0.6, turn: -8 }, { garment: 'trousers', department: 'Kids', x: 0.42, y: 0.28, size: 0.5, turn: 7 }] },
  'flannel-season': { wall: '#6c5345', floor: '#513c31', light: 'beams', props: [{ garment: 'shirt', colour: 'Red', x: 0.02, y: 0.08, size: 0.7, turn: -9 }, { garment: 'shirt', colour: 'Green', x: 0.32, y: 0.3, size: 0.66, turn: 8 }] },
  'made-to-mend': { wall: '#8f9a84', floor: '#707b66', light: 'window', props: [{ garment: 'tote', x: 0.04, y: 0.3, size: 0.56 }, { garment: 'trousers', colour: 'Dark Wash', x: 0.42, y: 0.16, size: 0.54, turn: 5 }] },
  'gold-loop': { wall: '#3c3a3f', floor: '#29272b', light: 'beams', props: [{ garment: 'jacket', colour: 'Black', x: 0.12, y: 0.16, size: 0.78, turn: 4 }] },
  'men-header': { wide: true, wall: '#708199', floor: '#56667c', light: 'window', props: [{ garment: 'jacket', department: 'Men', colour: 'Dark Wash', x: 0.04, y: 0, size: 0.4, turn: -5 }, { garment: 'trousers', department: 'Men', colour: 'Blue', x: 0.38, y: 0.02, size: 0.36, turn: 3 }, { garment: 'shirt', department: 'Men', colour: 'Red', x: 0.64, y: 0, size: 0.38, turn: 6 }] },
  'women-header': { wide: true, wall: '#cf9f86', floor: '#b17f66', light: 'sun', props: [{ garment: 'dress', department: 'Women', colour: 'Multi-Color', x: 0.04, y: 0, size: 0.38, turn: -4 }, { garment: 'trousers', department: 'Women', colour: 'Light Wash', x: 0.36, y: 0.02, size: 0.36, turn: 4 }, { garment: 'jacket', department: 'Women', x: 0.62, y: 0, size: 0.4, turn: 7 }] },
  'kids-header': { wide: true, wall: '#8fb0a5', floor: '#6e9387', light: 'sun', props: [{ garment: 'hoodie', department: 'Kids', x: 0.05, y: 0, size: 0.38, turn: -6 }, { garment: 'dress', department: 'Kids', x: 0.36, y: 0.02, size: 0.36 }, { garment: 'tee', department: 'Kids', x: 0.62, y: 0, size: 0.38, turn: 7 }] },
  'measuring': { wide: true, wall: '#efece6', floor: '#e2ddd4', light: 'window', props: [{ garment: 'trousers', colour: 'Blue', x: 0.14, y: 0, size: 0.36 }, { garment: 'tee', colour: 'White', x: 0.5, y: 0, size: 0.38 }] },
} satisfies Record<string, Scene>;

export type SceneName = keyof typeof scenes;

const lights = {
  window: (colour: string) =>
    `<g transform="skewX(-18)" fill="${colour}" opacity="0.42" filter="url(#haze)">${[0, 1, 2].flatMap((column) => [0, 1].map((row) => `<rect x="${430 + column * 190}" y="${120 + row * 330}" width="160" height="296"/>`)).join('')}</g>`,
  sun: (colour: string) => `<circle cx="690" cy="420" r="340" fill="${colour}" opacity="0.55" filter="url(#edge)"/>`,
  beams: (colour: string) =>
    [0, 1, 2, 3]
      .map(
        (i) =>
          `<path d="M${980 + i * 150} -60 L${1070 + i * 150} -60 L${260 + i * 210} 1700 L${60 + i * 190} 1700 Z" fill="${colour}" opacity="0.17" filter="url(#haze)"/>`,
      )
      .join(''),
};

/** What a scene is measured in. It is drawn in the size that is asked for. */
const full = 1080;

export const isScene = (name: string): name is SceneName => Object.hasOwn(scenes, name);

export const editorialSize = (name: SceneName): { pxWidth: number; pxLength: number } => ({
  pxWidth: full,
  pxLength: Math.round(full * ((scenes[name] as Scene).wide ? 0.62 : 1.4)),
});

function backdrop({ wall, floor, light }: Scene, length: number, width: number): string {
  const horizon = length * 0.78;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${full} ${length}" width="${width}">
  <defs>
    <linearGradient id="wall" x2="1" y2="1"><stop stop-color="${lighter(wall, 0.16)}"/><stop offset="1" stop-color="${darker(wall, 0.16)}"/></linearGradient>
    <linearGradient id="floor" x2="0" y2="1"><stop stop-color="${blend(wall, floor, 0.4)}"/><stop offset="1" stop-color="${darker(floor, 0.2)}"/></linearGradient>
    <filter id="haze" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="9"/></filter>
    <filter id="edge"><feGaussianBlur stdDeviation="2"/></filter>
  </defs>
  <rect width="${full}" height="${length}" fill="url(#wall)"/>
  ${lights[light](lighter(wall, 0.55))}
  <rect y="${horizon}" width="${full}" height="${length - horizon}" fill="url(#floor)"/>
  <rect y="${horizon - 8}" width="${full}" height="22" fill="${darker(floor, 0.3)}" opacity="0.3" filter="url(#haze)"/>
</svg>`;
}

function choose({ garment, department, colour }: Prop, seed: string): Item {
  const fitting = items.filter(
    ({ style }) => style.line.garment === garment && (!department || style.line.department === department),
  );
  const coloured = fitting.filter((item) => item.colour.group === colour);
  return pick(coloured.length ? coloured : fitting, seed);
}

/** A still life with things of the shop. */
export async function drawEditorial(name: SceneName, width: number): Promise<Buffer> {
  const scene: Scene = scenes[name];
  const { pxLength } = editorialSize(name);
  const height = Math.round((pxLength * width) / full);
  const layers = await Promise.all(
    scene.props.map(async (prop, i) => {
      const svg = drawAlone(choose(prop, `${name} ${i}`), Math.round(width * prop.size));
      const turned = sharp(Buffer.from(svg)).rotate(prop.turn ?? between(-4, 4, `${name} ${i} turn`), {
        background: '#0000',
      });
      const { data, info } = await turned.png().toBuffer({ resolveWithObject: true });
      const left = Math.min(Math.round(width * prop.x), width - info.width);
      const top = Math.min(Math.round(height * prop.y), height - info.height);
      return { input: data, left, top };
    }),
  );
  return sharp(Buffer.from(backdrop(scene, pxLength, width)))
    .composite(layers)
    .png()
    .toBuffer();
}
