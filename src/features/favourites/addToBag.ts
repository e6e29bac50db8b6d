import { ELECTRONIC_GIFTCARD_TYPE } from '@/commerce/entries';
import { hasOnlyEGiftCard } from '@/commerce/giftCards';
import type { VellsException } from '@/core/errors';
import { pc9Limit } from '@/core/featureFlags';
import { type TextKey, tr, trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { BagLimitError, chainActionCreators, type Dispatch, getState } from '@/store';

/** `message` explains to the shopper why nothing was added. */
type Refusal =
  /** The quantity would exceed the limit per order. */
  | { outcome: 'limit'; message: string }
  /** E-gift cards must be ordered alone, and the number of gift cards per order is limited. */
  | { outcome: 'giftCard'; message: string };

type Entry = Pick<CartEntry, 'quantity'> & {
  product: Partial<Pick<CartEntry['product'], 'code' | 'maxOrderQuantity'>>;
};
type Product = { code?: string; giftCardType?: string };

const { Error: errors, ProductDisplay } = trKeys;

export function getProductQuantitiesInCart(entries: Entry[] = [], code = '') {
  const entry = entries.find(({ product }) => product.code === code);
  return {
    quantity: entry?.quantity ?? 0,
    maxQuantity: Math.min(entry?.product.maxOrderQuantity || pc9Limit, pc9Limit),
  };
}

const refuseGiftCard = (reason: TextKey): Refusal => ({ outcome: 'giftCard', message: tr.string(reason) });

function findRefusal(
  entries: Entry[],
  { code, giftCardType }: Product,
  quantityToAdd: number,
  holdsEGiftCard: boolean,
): Refusal | undefined {
  const quantities = getProductQuantitiesInCart(entries, code);
  if (quantityToAdd && quantities.quantity + quantityToAdd > quantities.maxQuantity)
    return { outcome: 'limit', message: tr.string(ProductDisplay.MAX_AVAILABLE_QUANTITY_ERROR, quantities) };
  const isEGiftCard = giftCardType === ELECTRONIC_GIFTCARD_TYPE;
  if (holdsEGiftCard) return refuseGiftCard(isEGiftCard ? errors.E_GIFT_MAX_QTY_ERROR : errors.E_GIFT_CARD_IN_BAG);
  return isEGiftCard && entries.length ? refuseGiftCard(errors.E_GIFT_NOT_ADDED) : undefined;
}

/** Adds a favourite to the bag. The product page has its own rules. */
export const AddToBagUseCase = {
  /** Rejects with the error of the request if it fails for another reason than a limit. */
  async execute(
    entries: Entry[] | undefined,
    product: Product,
    quantityToAdd: number,
    dispatch: Dispatch,
    hasGiftCardEntries?: string,
  ): Promise<{ outcome: 'added' } | Refusal> {
    const holdsEGiftCard = hasOnlyEGiftCard({ hasGiftCardEntries });
    const refusal = findRefusal(entries ?? [], product, quantityToAdd, holdsEGiftCard);
    if (refusal) return refusal;
    try {
      await chainActionCreators().cart.addCartItem(dispatch, {
        variantCode: product.code ?? '',
        quantity: quantityToAdd || 1,
      });
      return { outcome: 'added' };
    } catch (error) {
      if ((error as VellsException).errorType === 'GiftCardMaximumQuantityReached')
        return refuseGiftCard(errors.GIFT_CARD_MAX_QUANTITY_ERROR_FAV);
      if (!(error instanceof BagLimitError)) throw error;
      // The flow has read the bag again, so the stored bag usually shows which limit was reached.
      const reason = findRefusal(getState().cart.data.entries ?? [], product, quantityToAdd, holdsEGiftCard);
      return reason ?? { outcome: 'limit', message: error.uiMessage };
    }
  },
};
