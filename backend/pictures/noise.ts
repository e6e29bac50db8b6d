import { seededRandom } from '../random.ts';

const period = 64;

/**
 * Returns a function with smooth random values between 0 and 1, like hills that are 1 unit wide. The values repeat
 * after 64 units.
 */
export function createNoise(seed: string): (x: number, y: number) => number {
  const values = Float32Array.from({ length: period * period }, (_, i) => seededRandom(`${seed} ${i}`));
  const at = (i: number, j: number) => values[(j & (period - 1)) * period + (i & (period - 1))] as number;
  const smooth = (part: number) => part * part * (3 - 2 * part);
  return (x, y) => {
    const [left, top] = [Math.floor(x), Math.floor(y)];
    const [across, down] = [smooth(x - left), smooth(y - top)];
    const upper = at(left, top) + (at(left + 1, top) - at(left, top)) * across;
    const lower = at(left, top + 1) + (at(left + 1, top + 1) - at(left, top + 1)) * across;
    return upper + (lower - upper) * down;
  };
}
