/**
 * Returns a random number from 0 to 1 that is always the same for the same seed. So test data does not change if other
 * data is created first.
 */
export function seededRandom(seed: string): number {
  let hash = 2166136261;
  for (let i = 0; i < seed.length; i++) hash = Math.imul(hash ^ seed.charCodeAt(i), 16777619);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909);
  return ((hash ^ (hash >>> 16)) >>> 0) / 4294967296;
}

/** Returns a whole number from `least` to `most`, always the same for the same seed. */
export const seededInteger = (least: number, most: number, seed: string): number =>
  least + Math.floor(seededRandom(seed) * (most - least + 1));

export const seededPick = <Item>(items: readonly Item[], seed: string): Item =>
  items[Math.floor(seededRandom(seed) * items.length)] as Item;
