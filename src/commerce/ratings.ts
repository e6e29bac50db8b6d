/** How much of the star at this place, the first of which is 1, is filled: from 0 to 1. */
export const filledPart = (rating = 0, place: number) => Math.min(1, Math.max(0, (rating || 0) - place + 1));
