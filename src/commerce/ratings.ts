/** How much of the star at `place` is filled, from 0 to 1. The first star has the place 1. */
export const getStarFillRatio = (rating = 0, place: number) => Math.min(1, Math.max(0, (rating || 0) - place + 1));
