// Clothes are drawn from the middle of the picture to both sides: side 1 is right, side -1 is left.

export const middle = 360;

export const x = (offset: number, side: number): number => middle + side * offset;

export const drawBothSides = (draw: (side: number) => string): string => draw(1) + draw(-1);
