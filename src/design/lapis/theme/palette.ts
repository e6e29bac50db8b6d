import type { ColorVariant } from './lists';

const tints = [50, 100, 200, 300, 400, 500, 600, 700, 800, 900, 950] as const;

export type Tint = (typeof tints)[number];
export type ColorEntry = { title: string; hex: string };
export type ColorScale = Record<Tint, ColorEntry>;

const createColorScale = (name: string, colors: string) => {
  const hexes = colors.split(' ');
  return Object.fromEntries(
    tints.map((tint, at) => [tint, { title: `${name} ${tint}`, hex: hexes[at] }]),
  ) as ColorScale;
};

/** Each scale goes from the lightest to the darkest tint. */
export const palette = {
  blue: createColorScale(
    'Blue',
    '#E6F2FF #CCE5FF #99CAFF #66B0FF #3395FF #007bff #0366D0 #0651A0 #0A3B71 #0D2641 #0E1C2A',
  ),
  cyan: createColorScale(
    'Cyan',
    '#E9FBFE #D3F8FD #A7F0FB #7AE9F8 #4EE1F6 #22daf4 #1EB2C7 #1B8A9A #17616C #14393F #122529',
  ),
  gray: createColorScale(
    'Gray',
    '#F4F4F4 #E8E8E8 #D1D1D1 #BBBBBB #A4A4A4 #8d8d8d #747474 #5B5B5C #424343 #292A2B #1C1D1E',
  ),
  green: createColorScale(
    'Green',
    '#EDFAED #DAF6DA #B5EDB5 #91E391 #6CDA6C #47d147 #3CAB3C #318432 #265E27 #1B371D #162417',
  ),
  indigo: createColorScale(
    'Indigo',
    '#F0E7FE #E0CFFC #C29FFA #A370F7 #8540F5 #6610f2 #5510C5 #441098 #32116C #21113F #191128',
  ),
  magenta: createColorScale(
    'Magenta',
    '#FCEBF5 #FAD7EC #F5AFD8 #EF88C5 #EA60B1 #e5389e #BA3082 #902866 #65214A #3B192E #251520',
  ),
  orange: createColorScale(
    'Orange',
    '#FFF1E5 #FFE2CB #FEC697 #FEA962 #FD8C2E #E77414 #BC6013 #914C13 #663913 #3B2512 #261B12',
  ),
  purple: createColorScale(
    'Purple',
    '#F9E9FF #F3D3FE #E6A7FE #DA7BFD #CD4FFD #c123fc #9E1FCD #7A1C9E #571870 #331541 #221329',
  ),
  red: createColorScale(
    'Red',
    '#FCEBEC #F8D7DA #F1AEB5 #EA868F #E35D6A #dc3545 #B32E3B #8A2731 #621F26 #39181C #241517',
  ),
  teal: createColorScale(
    'Teal',
    '#EAF1F5 #D6E3EA #ADC7D5 #83ABC0 #5A8FAB #317396 #2A5F7C #244C61 #1D3847 #17252C #131B1F',
  ),
  yellow: createColorScale(
    'Yellow',
    '#FFF9E6 #FFF3CD #FFE69C #FFDA6A #FFCD39 #ffc107 #CF9E09 #9F7B0B #70570E #403410 #282311',
  ),
};

export const brand = {
  denim: createColorScale(
    'Denim',
    '#E8EAEE #D0D5DD #A1ABBC #72809A #435679 #142c57 #132749 #12213B #121C2E #111620 #101419',
  ),
  vellsRed: createColorScale(
    'VellsRed',
    '#F9E8EB #F3D1D6 #E7A2AE #DA7485 #CE455D #c21734 #9E162D #7B1526 #571320 #341219 #221215',
  ),
};

export const black = { title: 'Black', hex: '#101112' };
export const white = { title: 'White', hex: '#fff' };
export const BLACK = black.hex;
export const WHITE = white.hex;

export const variants: Record<ColorVariant, ColorScale> = {
  default: palette.gray,
  inverted: palette.gray,
  brand: brand.vellsRed,
  primary: brand.denim,
  success: palette.green,
  warning: palette.yellow,
  danger: palette.red,
};

export const themeColorSpots = Object.keys(palette) as (keyof typeof palette)[];
export const themeColorSpotTints = tints.map(String);
