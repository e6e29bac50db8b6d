import { appRegion, type EditionCode, getRegionData } from '@/env';
import type { Stock, VariantOption } from '@/records/product';
import type { Inventory } from './inventory';
import { extractSizeFromPC13 } from './sizes';

/** "bopis": the shopper picks it up in a store. */
export const RADIO_KEY = { SHIP: 'ship', BOPIS: 'bopis' } as const;
export type Fulfilment = (typeof RADIO_KEY)[keyof typeof RADIO_KEY];

type Trade = {
  /** What is still on its way to the warehouse can be ordered. */
  sellsIncoming: boolean;
  /** A product has run out when these sizes have. Of the first one, what is on its way counts as well. */
  lastSizes: 'first' | 'all';
};

const trades: Readonly<Record<EditionCode, Trade>> = {
  vka: { sellsIncoming: true, lastSizes: 'first' },
  vke: { sellsIncoming: false, lastSizes: 'all' },
  merak: { sellsIncoming: false, lastSizes: 'first' },
};
const trade = () => getRegionData(trades, appRegion);

type Variant = Pick<VariantOption, 'code'> & { stock?: Partial<Stock> };

/**
 * How many of a size can be sent. The inventory service, where it is asked, knows better than the product itself. Gift
 * cards are made when they are sold: where nobody counts them, they never run out.
 */
export function unitsToShip(
  { code, stock, giftCardType }: Variant & { giftCardType?: string },
  inventory?: Inventory,
): number {
  if (giftCardType && !stock) return Number.POSITIVE_INFINITY;
  if (inventory) return inventory.size[extractSizeFromPC13(code)] ?? 0;
  if (stock?.stockLevelStatus !== 'inStock' && stock?.stockLevelStatus !== 'lowStock') return 0;
  return stock.stockLevel || (trade().sellsIncoming && stock.asnQty) || 0;
}

export function isStockOver(variants: Variant[] = []): boolean {
  const isLeft = (units = 0) => units > 0;
  if (trade().lastSizes === 'all') return !variants.some(({ stock }) => isLeft(stock?.stockLevel));
  const stock = variants[0]?.stock;
  return !isLeft(stock?.stockLevel) && !isLeft(stock?.asnQty);
}

/** What the shopper sees as available, with the way that it is to reach him. */
export type SizeStock = {
  inventory?: Inventory;
  fulfilmentType?: Fulfilment;
  /** The codes of the sizes that the chosen store has; absent while none is chosen. */
  storeStockOptions?: readonly string[];
};

/** The value of a gift card, or a size of which nothing else is known. */
const isUncounted = ({ stock }: Variant, inventory?: Inventory) => !stock && !inventory;

export const isSizeAvailable = (variant: Variant, { inventory, fulfilmentType, storeStockOptions }: SizeStock) =>
  fulfilmentType === RADIO_KEY.BOPIS
    ? !storeStockOptions || storeStockOptions.includes(extractSizeFromPC13(variant.code))
    : isUncounted(variant, inventory) || unitsToShip(variant, inventory) > 0;
