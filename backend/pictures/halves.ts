// Clothes are measured from the middle of the picture: side 1 is on the right, -1 on the left.

export const middle = 360;

export const x = (offset: number, side: number): number => middle + side * offset;

export const mirrored = (draw: (side: number) => string): string => draw(1) + draw(-1);
