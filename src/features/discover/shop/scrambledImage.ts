import { imgRes } from '@/design/resources';

const { navFallback1, navFallback2, navFallback3, navFallback4, navFallback5 } = imgRes;

/** Neighbouring rows differ, and so does the same row of neighbouring tabs. */
const order = [
  [navFallback1, navFallback2, navFallback3, navFallback4, navFallback5],
  [navFallback4, navFallback3, navFallback1, navFallback5, navFallback2],
  [navFallback3, navFallback4, navFallback5, navFallback2, navFallback1],
  [navFallback5, navFallback3, navFallback1, navFallback2, navFallback4],
];

/** The picture of a row that has none of its own. */
export const getScrambledImage = (row: number, tab: number) => order[tab % 4]?.[row % 5] ?? navFallback1;
