import memoize from 'lodash/memoize.js';
import { type CountryCode, countries } from '../countries.ts';
import { seededInteger, seededRandom } from '../random.ts';
import { stores } from '../stores/stores.ts';
import { type Item, items, type Style, styles, type Variant } from './styles.ts';

export type { Item, Style, Variant } from './styles.ts';

/**
 * Prices in the currency's smallest unit. `soft` is the reduced price, `hard` the price after a second reduction, and
 * `now` is what shoppers pay.
 */
export type Price = { regular: number; soft?: number; hard?: number; now: number };

const stylesByCode = new Map(styles.map((style) => [style.code, style]));
const itemsByCode = new Map(items.map((item) => [item.code, item]));
const variantsByCode = new Map(items.flatMap(({ variants }) => variants.map((variant) => [variant.code, variant])));
const variantsByBarcode = new Map([...variantsByCode.values()].map((variant) => [variant.upc, variant]));

/** Converts US cents to the country's currency. The result is rounded to a usual price, such as 3,499. */
function convertPrice(cents: number, country: CountryCode): number {
  const { rate } = countries[country];
  if (rate === 1) return cents;
  const amount = (cents * rate) / 100;
  return Math.round(amount >= 1000 ? Math.round(amount / 100) * 100 - 1 : Math.round(amount)) * 100;
}

export function priceOf(product: Item | Variant, country: CountryCode): Price {
  const { regular, soft, hard }: Item['price'] =
    'item' in product ? (product.size.price ? { regular: product.size.price } : product.item.price) : product.price;
  // India's shop has only one reduced price: the lowest one.
  const [first, final] = country === 'IN' ? [hard ?? soft] : [soft, hard];
  const price = {
    regular: convertPrice(regular, country),
    ...(first && { soft: convertPrice(first, country) }),
    ...(final && { hard: convertPrice(final, country) }),
  };
  return { ...price, now: price.hard ?? price.soft ?? price.regular };
}

function initialStock(variant: Variant): number {
  const { saleState, line } = variant.item.style;
  if (line.giftCard) return 999;
  if (saleState !== 'normal' && (saleState !== 'backOrder' || seededRandom(`${variant.code} gone`) < 0.5)) return 0;
  const luck = seededRandom(`${variant.code} online`);
  if (luck < 0.12) return 0;
  return luck < 0.25 ? seededInteger(1, 4, variant.code) : seededInteger(8, 90, variant.code);
}

/**
 * The products of the shop and their stock. The products are always the same, but each running back end has its own
 * stock.
 */
export class Catalogue {
  #taken = new Map<string, number>();
  #lists = new Map<string, unknown>();

  findStyle(code: string): Style | undefined {
    return stylesByCode.get(code);
  }

  /** `code` is the code of the item or of one of its sizes. */
  findItem(code: string): Item | undefined {
    return itemsByCode.get(code.slice(0, 9));
  }

  findVariant(code: string): Variant | undefined {
    return variantsByCode.get(code);
  }

  findByBarcode(barcode: string): Variant | undefined {
    return variantsByBarcode.get(barcode);
  }

  #left(variant: Variant, place: string, atFirst: number): number {
    return Math.max(0, atFirst - (this.#taken.get(`${variant.code} ${place}`) ?? 0));
  }

  stockOnline(variant: Variant): number {
    return this.#left(variant, 'online', initialStock(variant));
  }

  /** Stock that is on its way to the warehouse. It can already be ordered. */
  expectedStock(variant: Variant): number {
    const { saleState } = variant.item.style;
    if (saleState !== 'preOrder' && saleState !== 'backOrder') return 0;
    return initialStock(variant) ? 0 : this.#left(variant, 'coming', 60);
  }

  stockInStore(variant: Variant, storeId: string): number {
    const { saleState, line } = variant.item.style;
    if (saleState !== 'normal' || line.giftCard === 'ELECTRONIC_GIFTCARD') return 0;
    // Each store lacks about a third of the styles.
    if (seededRandom(`${variant.item.style.code} ${storeId}`) < 0.35) return 0;
    const seed = `${variant.code} ${storeId}`;
    const luck = seededRandom(seed);
    return this.#left(
      variant,
      storeId,
      luck < 0.45 ? 0 : luck < 0.6 ? seededInteger(1, 4, `${seed} few`) : seededInteger(5, 20, `${seed} many`),
    );
  }

  // Each product list calls the next two functions for every item. Their results only change with the stock, so they
  // are memoized.

  /** The sizes that can be ordered: in the warehouse now, or on their way to it. */
  availableVariants = memoize(({ variants }: Item) =>
    variants.filter((variant) => this.stockOnline(variant) || this.expectedStock(variant)),
  );

  /** The stores that have at least one size of the item. */
  storesWith = memoize(({ variants }: Item) =>
    stores.filter(({ storeId }) => variants.some((variant) => this.stockInStore(variant, storeId) > 0)),
  );

  /**
   * Returns the list with this name from the cache, or creates it with `find`. Any change of the stock empties the
   * cache.
   */
  cacheList<List>(name: string, find: () => List): List {
    if (!this.#lists.has(name)) {
      if (this.#lists.size > 500) this.#lists.clear();
      this.#lists.set(name, find());
    }
    return this.#lists.get(name) as List;
  }

  /**
   * Removes ordered stock from the warehouse or from a store. After a cancellation, a negative quantity puts it back.
   */
  takeStock(variant: Variant, quantity: number, storeId?: string) {
    const place = storeId ?? (initialStock(variant) ? 'online' : 'coming');
    const key = `${variant.code} ${place}`;
    this.availableVariants.cache.delete(variant.item);
    this.storesWith.cache.delete(variant.item);
    this.#lists.clear();
    this.#taken.set(key, (this.#taken.get(key) ?? 0) + quantity);
  }
}
