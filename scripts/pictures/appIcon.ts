import { cloth, ink, path, stitches, svg } from './svg.ts';

const size = { width: 1024, height: 1024 };

/** The first letter of the brand, sewn onto denim. It keeps clear of the edge, which phones cut round. */
export const appIcon = svg(
  size,
  cloth(size, ink.denim, 3),
  path('M232 262H392L512 596 632 262H792L592 770H432Z', ink.white),
  stitches('M268 288H374L512 672 650 288H756L574 744H450Z', ink.red, 9),
);
