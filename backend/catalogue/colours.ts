export type Pattern = 'plaid' | 'stripe' | 'print';

export type Colour = {
  name: string;
  /** The colour's value in the colour filter, such as "Blue". */
  group: string;
  fabric: string;
  pattern?: Pattern;
  /** True for denim that is lighter in the places where it is worn most. */
  faded?: boolean;
};

const colour = (name: string, group: string, fabric: string, more: Partial<Colour> = {}): Colour => ({
  name,
  group,
  fabric,
  ...more,
});

/**
 * Each style takes its colours from one palette. A colour's position in the palette is part of the product code, so add
 * new colours at the end.
 */
export const palettes = {
  denim: [
    colour('Medium Indigo Worn In', 'Blue', '#4d6c93', { faded: true }),
    colour('Dark Indigo Rinse', 'Dark Wash', '#27344f'),
    colour('Light Stonewash', 'Light Wash', '#8fa9c6', { faded: true }),
    colour('Black Overdye', 'Black', '#23242a'),
    colour('Clean Grey', 'Grey', '#777c84', { faded: true }),
    colour('Ecru', 'White', '#e8e0cf'),
    colour('Midnight Worn In', 'Dark Wash', '#374a6e', { faded: true }),
  ],
  cotton: [
    colour('White', 'White', '#f3f2ee'),
    colour('Ink Black', 'Black', '#26262a'),
    colour('Heather Grey', 'Grey', '#b3b5b8'),
    colour('Deep Navy', 'Blue', '#2b3854'),
    colour('Barn Red', 'Red', '#a92b31'),
    colour('Fern', 'Green', '#51684f'),
    colour('Sunset Stripe', 'Multi-Color', '#ece3d4', { pattern: 'stripe' }),
    colour('Marigold', 'Yellow', '#d9a04e'),
  ],
  shirting: [
    colour('Bright White', 'White', '#f1f0ec'),
    colour('Light Chambray', 'Blue', '#93aecb'),
    colour('Red Forest Plaid', 'Red', '#9c3230', { pattern: 'plaid' }),
    colour('Lake Plaid', 'Blue', '#4a6385', { pattern: 'plaid' }),
    colour('Soft Black', 'Black', '#2c2c30'),
    colour('Moss Plaid', 'Green', '#5e6e50', { pattern: 'plaid' }),
    colour('Ivory Stripe', 'White', '#ebe6da', { pattern: 'stripe' }),
  ],
  twill: [
    colour('Wheat', 'Tan', '#b9976a'),
    colour('Field Olive', 'Green', '#62674d'),
    colour('Slate Black', 'Black', '#2b2c2e'),
    colour('Sandstone', 'Tan', '#cdbfa6'),
    colour('Harbour Blue', 'Blue', '#303c53'),
  ],
  dress: [
    colour('Rosewood', 'Red', '#8f3c43'),
    colour('Patchwork Indigo', 'Blue', '#5a7599', { faded: true }),
    colour('Meadow Floral', 'Multi-Color', '#dfd5c1', { pattern: 'print' }),
    colour('Jet Black', 'Black', '#232327'),
    colour('Sage', 'Green', '#96a58c'),
  ],
  leather: [
    colour('Saddle Brown', 'Brown', '#80502e'),
    colour('Black', 'Black', '#26241f'),
    colour('Natural Tan', 'Tan', '#b98a59'),
    colour('Off White', 'White', '#ebe7dd'),
  ],
  card: [colour('Classic', 'Red', '#b3232b'), colour('Indigo', 'Blue', '#2d3f66')],
} satisfies Record<string, Colour[]>;
