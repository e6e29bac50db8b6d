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
