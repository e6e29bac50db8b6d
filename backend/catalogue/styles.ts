import { appendCheckDigit } from '../barcode.ts';
import { seededInteger, seededRandom } from '../random.ts';
import { type Colour, palettes } from './colours.ts';
import { type Garment, type ProductLine, productLines } from './productLines.ts';
import { type Size, type SizeRun, sizeRuns } from './sizes.ts';

/** How a style is sold. Most styles are "normal": they can be ordered now. */
export type SaleState = 'normal' | 'preOrder' | 'backOrder' | 'comingSoon' | 'soldOut';

export type Style = {
  /** 5 digits. */
  code: string;
  name: string;
  line: ProductLine;
  fit: string;
  /** From 0 (narrowest) to 1 (widest). */
  width: number;
  saleState: SaleState;
  /** From 0 (oldest) to 1 (newest). */
  newness: number;
  rating: number;
  items: Item[];
};

/** A style in one colour: what the shop shows as a product. */
export type Item = {
  /** 9 digits: the style's code, then 4 digits for the colour. */
  code: string;
  style: Style;
  colour: Colour;
  /** In US cents. `soft` is the reduced price, and `hard` the price after a second reduction. */
  price: { regular: number; soft?: number; hard?: number };
  sizeRun: SizeRun;
  variants: Variant[];
};

/** One size of an item. This is what shoppers buy. */
export type Variant = { code: string; upc: string; item: Item; size: Size };

const roundTo98Cents = (cents: number): number => Math.round(cents / 100) * 100 - 2;

function createPrice(regular: number, seed: string): Item['price'] {
  const luck = seededRandom(`${seed} markdown`);
  if (luck > 0.24) return { regular };
  const soft = roundTo98Cents(regular * 0.7);
  return luck > 0.07 ? { regular, soft } : { regular, soft, hard: roundTo98Cents(regular * 0.5) };
}

const saleStates: Record<string, SaleState> = {
  'Foundry Straight Selvedge Jeans': 'preOrder',
  'Sierra Wide Leg Premium Jeans': 'preOrder',
  'Quarry Vintage Trucker Jacket': 'backOrder',
  'Relaxed Workwear Hoodie': 'comingSoon',
  'Depot Loose Heritage Jeans': 'soldOut',
  'Briar Tiered Dress': 'soldOut',
};

let barcodeNumber = 5_000_000_000;
const nextBarcode = () => appendCheckDigit(`0${barcodeNumber++}`);

function createItem(style: Style, colour: Colour, position: number): Item {
  const { line } = style;
  const code = `${style.code}${String(position + 1).padStart(4, '0')}`;
  const makes = Math.max(1, line.versions.length - 1);
  const make = line.versions.findIndex((name) => name && style.name.includes(name));
  const [least, most] = line.price;
  const regular = Math.round((least + ((most - least) * Math.max(0, make)) / makes) / 1000) * 1000 - 50;
  const sizeRun = sizeRuns[line.sizes];
  const item: Item = {
    code,
    style,
    colour,
    price: line.giftCard ? { regular: least } : createPrice(regular, code),
    sizeRun,
    variants: [],
  };
  item.variants = sizeRun.sizes.map((size) => ({ code: `${code}0${size.code}`, upc: nextBarcode(), item, size }));
  return item;
}

function createStyle(line: ProductLine, number: number, cut: string, version: string): Style {
  const name = [cut, version, line.noun].filter(Boolean).join(' ');
  const code = String(10_000 + number);
  const style: Style = {
    code,
    name,
    line,
    fit: cut,
    width: line.cuts[cut] ?? 0.5,
    saleState: saleStates[name] ?? 'normal',
    newness: seededRandom(`${code} launched`),
    rating: seededInteger(34, 49, `${code} rating`) / 10,
    items: [],
  };
  const palette: Colour[] = palettes[line.palette];
  const count = line.giftCard ? palette.length : seededInteger(2, Math.min(6, palette.length), `${code} colours`);
  const first = line.giftCard ? 0 : seededInteger(0, palette.length - 1, `${code} first colour`);
  style.items = Array.from({ length: count }, (_, i) => {
    const position = (first + i) % palette.length;
    return createItem(style, palette[position] as Colour, position);
  });
  return style;
}

/** All styles of the shop. Their random values are seeded, so they are the same after each start. */
export const styles: readonly Style[] = productLines.flatMap((line, position) =>
  Object.keys(line.cuts).flatMap((cut, i) =>
    line.versions.map((make, j) => createStyle(line, position * 50 + i * line.versions.length + j, cut, make)),
  ),
);

/** All items, in a random sequence, so that lists show a mix of styles. The sequence is the same after each start. */
export const items: readonly Item[] = styles
  .toSorted((a, b) => seededRandom(`${a.code} place`) - seededRandom(`${b.code} place`))
  .flatMap((style) => style.items);

/** Returns an item whose sale state is "normal". It may still be out of stock. */
export const findExampleItem = (garment: Garment): Item | undefined =>
  items.find(({ style }) => style.line.garment === garment && style.saleState === 'normal');
