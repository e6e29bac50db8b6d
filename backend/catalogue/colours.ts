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

const createColour = (name: string, group: string, fabric: string, more: Partial<Colour> = {}): Colour => ({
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
    createColour('Medium Indigo Worn In', 'Blue', '#4d6c93', { faded: true }),
    createColour('Dark Indigo Rinse', 'Dark Wash', '#27344f'),
    createColour('Light Stonewash', 'Light Wash', '#8fa9c6', { faded: true }),
    createColour('Black Overdye', 'Black', '#23242a'),
    createColour('Clean Grey', 'Grey', '#777c84', { faded: true }),
    createColour('Ecru', 'White', '#e8e0cf'),
    createColour('Midnight Worn In', 'Dark Wash', '#374a6e', { faded: true }),
  ],
  cotton: [
    createColour('White', 'White', '#f3f2ee'),
    createColour('Ink Black', 'Black', '#26262a'),
    createColour('Heather Grey', 'Grey', '#b3b5b8'),
    createColour('Deep Navy', 'Blue', '#2b3854'),
    createColour('Barn Red', 'Red', '#a92b31'),
    createColour('Fern', 'Green', '#51684f'),
    createColour('Sunset Stripe', 'Multi-Color', '#ece3d4', { pattern: 'stripe' }),
    createColour('Marigold', 'Yellow', '#d9a04e'),
  ],
  shirting: [
    createColour('Bright White', 'White', '#f1f0ec'),
    createColour('Light Chambray', 'Blue', '#93aecb'),
    createColour('Red Forest Plaid', 'Red', '#9c3230', { pattern: 'plaid' }),
    createColour('Lake Plaid', 'Blue', '#4a6385', { pattern: 'plaid' }),
    createColour('Soft Black', 'Black', '#2c2c30'),
    createColour('Moss Plaid', 'Green', '#5e6e50', { pattern: 'plaid' }),
    createColour('Ivory Stripe', 'White', '#ebe6da', { pattern: 'stripe' }),
  ],
  twill: [
    createColour('Wheat', 'Tan', '#b9976a'),
    createColour('Field Olive', 'Green', '#62674d'),
    createColour('Slate Black', 'Black', '#2b2c2e'),
    createColour('Sandstone', 'Tan', '#cdbfa6'),
    createColour('Harbour Blue', 'Blue', '#303c53'),
  ],
  dress: [
    createColour('Rosewood', 'Red', '#8f3c43'),
    createColour('Patchwork Indigo', 'Blue', '#5a7599', { faded: true }),
    createColour('Meadow Floral', 'Multi-Color', '#dfd5c1', { pattern: 'print' }),
    createColour('Jet Black', 'Black', '#232327'),
    createColour('Sage', 'Green', '#96a58c'),
  ],
  leather: [
    createColour('Saddle Brown', 'Brown', '#80502e'),
    createColour('Black', 'Black', '#26241f'),
    createColour('Natural Tan', 'Tan', '#b98a59'),
    createColour('Off White', 'White', '#ebe7dd'),
  ],
  card: [createColour('Classic', 'Red', '#b3232b'), createColour('Indigo', 'Blue', '#2d3f66')],
} satisfies Record<string, Colour[]>;
