export const day = 24 * 3_600_000;

export class Clock {
  readonly opened = Date.now();
  #ahead = 0;

  now(): number {
    return Date.now() + this.#ahead;
  }

  advance(milliseconds: number) {
    this.#ahead += milliseconds;
  }
}
