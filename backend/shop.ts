import { Catalogue } from './catalogue/catalogue.ts';
import { openShoppers, type Shoppers, seedHistory } from './shoppers.ts';

/** All that a running back end remembers. Another one, or the same one after a reset, begins anew. */
export type Shop = Shoppers & {
  /** Where it is reached, for addresses inside of answers: "http://localhost:4010". */
  origin: string;
  clock: Clock;
  catalogue: Catalogue;
  /** Who wants to hear when something is back: e-mail address and product code. */
  notices: Set<string>;
};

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

export function openShop(origin: string): Shop {
  const clock = new Clock();
  const shop = {
    origin,
    clock,
    catalogue: new Catalogue(),
    ...openShoppers(clock),
    notices: new Set<string>(),
  };
  seedHistory(shop);
  return shop;
}
