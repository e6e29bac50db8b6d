import type { Browser } from '@playwright/test';

export type Context = {
  /** The address of the back end, which also serves the built app. */
  origin: string;
  browser: Browser;
};

/** One row of the printed table. Each file in `rows/` exports one row, or several of the same kind. */
export type Row = {
  title: string;
  unit: string;
  measure(context: Context): Promise<Result>;
};

export type Result = {
  ours: number;
  reference: number;
  /** In megabytes. */
  memory?: number;
  /** The length of the longest chain of requests that had to wait for each other. */
  sequentialRequests?: number;
  /** How often the app read the whole bag. */
  bagReads?: number;
};

const median = (values: number[]): number => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/**
 * Calls `ours` and `reference` in turns, so that a busy moment of the machine affects both. Resolves to the medians.
 */
export async function measureInTurns(
  times: number,
  ours: () => Promise<number>,
  reference: () => Promise<number>,
): Promise<Pick<Result, 'ours' | 'reference'>> {
  const values: [number[], number[]] = [[], []];
  for (let run = 0; run < times; run++) {
    values[0].push(await ours());
    values[1].push(await reference());
  }
  return { ours: median(values[0]), reference: median(values[1]) };
}
