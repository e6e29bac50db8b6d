import sharp from 'sharp';
import { closeUps, drawCloseUp } from './closeUps.ts';
import { drawInterior, interiors } from './interiors.ts';
import { drawOutdoors, type outdoors } from './outdoors.ts';
import { addProducts, drawBackdrop, type PlacedProduct, stillLifes } from './stillLifes.ts';

type Scene = {
  of: keyof typeof closeUps | keyof typeof interiors | keyof typeof outdoors | keyof typeof stillLifes;
  props?: PlacedProduct[];
};

/** Clothes that dry on a washing line. */
const laundryProducts: PlacedProduct[] = [
  { garment: 'trousers', colour: 'Light Wash', x: 0.09, y: 0.325, size: 0.31, turn: 3, hangs: true },
  { garment: 'jacket', colour: 'Blue', x: 0.335, y: 0.314, size: 0.34, turn: -2, hangs: true },
  { garment: 'trousers', colour: 'Dark Wash', x: 0.62, y: 0.325, size: 0.31, turn: -3, hangs: true },
];

/** The pictures of the content service, except those of categories. */
const scenes = {
  'denim-days': { of: 'desert', props: laundryProducts },
  'long-road': { of: 'road' },
  'wide-open': { of: 'meadow' },
  'north-coast': { of: 'coast' },
  'little-ones': { of: 'hill' },
  'indigo-days': { of: 'dyeworks' },
  'tailor-shop': { of: 'workshop' },
  'gold-loop': { of: 'night' },
  'trucker-story': { of: 'pocket' },
  'made-to-mend': { of: 'mended' },
  'turned-up': { of: 'cuff' },
  'flannel-season': { of: 'flannel' },
  'second-life': { of: 'patchwork' },
  'high-rise': { of: 'waistband' },
  'straight-seam': { of: 'sideSeam' },
  'back-pocket': { of: 'backPocket' },
  'men-header': { of: 'men' },
  'women-header': { of: 'women' },
  'kids-header': { of: 'kids' },
  measuring: { of: 'measuring' },
} satisfies Record<string, Scene>;

export type SceneName = keyof typeof scenes;

export const isScene = (name: string): name is SceneName => Object.hasOwn(scenes, name);

/** The width of all scenes, in the units of their drawings. The picture itself can have any size. */
const sceneWidth = 1080;

const isKeyOf = <Names extends object>(name: PropertyKey, table: Names): name is keyof Names =>
  Object.hasOwn(table, name);

/** Still lifes are wide, because they stand above a list. All other scenes are as tall as a phone. */
export const editorialSize = (name: SceneName): { pxWidth: number; pxLength: number } => ({
  pxWidth: sceneWidth,
  pxLength: Math.round(sceneWidth * (isKeyOf(scenes[name].of, stillLifes) ? 0.62 : 1.6)),
});

export async function drawEditorial(name: SceneName, width: number): Promise<Buffer> {
  const { of, props = [] }: Scene = scenes[name];
  const { pxLength } = editorialSize(name);
  const height = Math.round((pxLength * width) / sceneWidth);
  if (isKeyOf(of, closeUps)) return drawCloseUp(of, width, pxLength, sceneWidth);
  if (isKeyOf(of, stillLifes))
    return addProducts(
      drawBackdrop(stillLifes[of], width, pxLength, sceneWidth),
      stillLifes[of].props,
      name,
      width,
      height,
    );
  const scene = isKeyOf(of, interiors)
    ? drawInterior(of, width, pxLength, sceneWidth)
    : drawOutdoors(of, width, pxLength, sceneWidth);
  return sharp(await addProducts(scene, props, name, width, height))
    .composite([{ input: await createGrain(width, height), blend: 'soft-light' }])
    .png()
    .toBuffer();
}

/** Noise that hides the visible steps between the colours of a large sky. */
const createGrain = (width: number, height: number): Promise<Buffer> =>
  sharp({
    create: { width, height, channels: 3, background: '#808080', noise: { type: 'gaussian', mean: 128, sigma: 9 } },
  })
    .png()
    .toBuffer();
