import { imgRes } from '@/design/resources';

const { navFallback1, navFallback2, navFallback3, navFallback4, navFallback5 } = imgRes;

/** Neighbouring rows have different pictures, and neighbouring tabs have them in a different sequence. */
const fallbackImages = [
  [navFallback1, navFallback2, navFallback3, navFallback4, navFallback5],
  [navFallback4, navFallback3, navFallback1, navFallback5, navFallback2],
  [navFallback3, navFallback4, navFallback5, navFallback2, navFallback1],
  [navFallback5, navFallback3, navFallback1, navFallback2, navFallback4],
];

/** The picture for a row that has none of its own. */
export const getScrambledImage = (row: number, tab: number) => fallbackImages[tab % 4]?.[row % 5] ?? navFallback1;
