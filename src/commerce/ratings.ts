/** Returns how much of a star is filled, from 0 to 1. `place` is 1 for the first star. */
export const getStarFillRatio = (rating = 0, place: number) => Math.min(1, Math.max(0, (rating || 0) - place + 1));
