import { appRegion, type EditionCode, getRegionData } from '@/env';
import type { Stock, VariantOption } from '@/records/product';
import type { Inventory } from './inventory';
import { extractSizeFromPC13 } from './sizes';

/** "bopis" means "buy online, pick up in store". */
export const RADIO_KEY = { SHIP: 'ship', BOPIS: 'bopis' } as const;
export type Fulfilment = (typeof RADIO_KEY)[keyof typeof RADIO_KEY];

type StockRules = {
  /** True if shoppers can order units that are still on their way to the warehouse. */
  sellsIncoming: boolean;
  /**
   * Which sizes must be sold out before the whole product counts as sold out. With "first", units on their way to the
   * warehouse count as stock.
   */
  decisiveSizes: 'first' | 'all';
};

const stockRules: Readonly<Record<EditionCode, StockRules>> = {
  vka: { sellsIncoming: true, decisiveSizes: 'first' },
  vke: { sellsIncoming: false, decisiveSizes: 'all' },
  merak: { sellsIncoming: false, decisiveSizes: 'first' },
};
const getStockRules = () => getRegionData(stockRules, appRegion);

type Variant = Pick<VariantOption, 'code'> & { stock?: Partial<Stock> };

/**
 * Returns the number of units of a size that can be shipped. `inventory` is more accurate than the stock in the product
 * record. Gift cards are made when they are ordered, so they never sell out unless the back end counts them.
 */
export function getShippableUnits(
  { code, stock, giftCardType }: Variant & { giftCardType?: string },
  inventory?: Inventory,
): number {
  if (giftCardType && !stock) return Number.POSITIVE_INFINITY;
  if (inventory) return inventory.size[extractSizeFromPC13(code)] ?? 0;
  if (stock?.stockLevelStatus !== 'inStock' && stock?.stockLevelStatus !== 'lowStock') return 0;
  return stock.stockLevel || (getStockRules().sellsIncoming && stock.asnQty) || 0;
}

export function isStockOver(variants: Variant[] = []): boolean {
  const isLeft = (units = 0) => units > 0;
  if (getStockRules().decisiveSizes === 'all') return !variants.some(({ stock }) => isLeft(stock?.stockLevel));
  const stock = variants[0]?.stock;
  return !isLeft(stock?.stockLevel) && !isLeft(stock?.asnQty);
}

/** The stock that decides whether a size is available, and the chosen way of delivery. */
export type SizeStock = {
  inventory?: Inventory;
  fulfilmentType?: Fulfilment;
  /** The codes of the sizes that the chosen store has in stock; absent until they are known. */
  storeStockOptions?: readonly string[];
};

/** True for gift cards, whose "sizes" are amounts of money, and for a size without any stock data. */
const hasNoStockData = ({ stock }: Variant, inventory?: Inventory) => !stock && !inventory;

export const isSizeAvailable = (variant: Variant, { inventory, fulfilmentType, storeStockOptions }: SizeStock) =>
  fulfilmentType === RADIO_KEY.BOPIS
    ? !storeStockOptions || storeStockOptions.includes(extractSizeFromPC13(variant.code))
    : hasNoStockData(variant, inventory) || getShippableUnits(variant, inventory) > 0;
