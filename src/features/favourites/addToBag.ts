import { ELECTRONIC_GIFTCARD_TYPE } from '@/commerce/entries';
import { hasOnlyEGiftCard } from '@/commerce/giftCards';
import type { VellsException } from '@/core/errors';
import { pc9Limit } from '@/core/featureFlags';
import { tr, trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { BagLimitError, chainActionCreators, type Dispatch, getState } from '@/store';

/** Why a product was not added, as a text for the shopper. */
abstract class FailureImpl {
  constructor(private readonly message: string) {}
  getMessage = () => this.message;
}
/** The quantity would exceed the limit per order. */
export class AddToBagOverMaxQuantityFailure extends FailureImpl {}
/** E-gift cards must be ordered alone, and the number of gift cards per order is limited. */
export class GiftCardFailure extends FailureImpl {}

/**
 * Thrown if the request to add a product fails. The app shows the error in `cause` to the shopper, unless the shopper
 * has cancelled.
 */
export class AddToBagError extends Error {}

type Entry = Pick<CartEntry, 'quantity'> & {
  product: Partial<Pick<CartEntry['product'], 'code' | 'maxOrderQuantity'>>;
};
type Product = { code?: string; giftCardType?: string };

export function getProductQuantitiesInCart(entries: Entry[] = [], code = '') {
  const entry = entries.find(({ product }) => product.code === code);
  return {
    quantity: entry?.quantity ?? 0,
    maxQuantity: Math.min(entry?.product.maxOrderQuantity || pc9Limit, pc9Limit),
  };
}

function findLimitFailure(
  entries: Entry[],
  { code, giftCardType }: Product,
  quantityToAdd: number,
  holdsEGiftCard: boolean,
) {
  const { Error: errors, ProductDisplay } = trKeys;
  const quantities = getProductQuantitiesInCart(entries, code);
  if (quantityToAdd && quantities.quantity + quantityToAdd > quantities.maxQuantity)
    return new AddToBagOverMaxQuantityFailure(tr.string(ProductDisplay.MAX_AVAILABLE_QUANTITY_ERROR, quantities));
  const isEGiftCard = giftCardType === ELECTRONIC_GIFTCARD_TYPE;
  if (holdsEGiftCard)
    return new GiftCardFailure(tr.string(isEGiftCard ? errors.E_GIFT_MAX_QTY_ERROR : errors.E_GIFT_CARD_IN_BAG));
  return isEGiftCard && entries.length ? new GiftCardFailure(tr.string(errors.E_GIFT_NOT_ADDED)) : undefined;
}

/** Adds a favourite to the bag. The product page has its own rules. */
export const AddToBagUseCase = {
  /**
   * Resolves to true, or to the failure if a limit prevents the addition. Rejects with an `AddToBagError` if the
   * request fails for another reason.
   */
  async execute(
    entries: Entry[] | undefined,
    product: Product,
    quantityToAdd: number,
    dispatch: Dispatch,
    hasGiftCardEntries?: string,
  ): Promise<true | AddToBagOverMaxQuantityFailure | GiftCardFailure> {
    const holdsEGiftCard = hasOnlyEGiftCard({ hasGiftCardEntries });
    const failure = findLimitFailure(entries ?? [], product, quantityToAdd, holdsEGiftCard);
    if (failure) return failure;
    try {
      await chainActionCreators().cart.addCartItem(dispatch, {
        variantCode: product.code ?? '',
        quantity: quantityToAdd || 1,
      });
      return true;
    } catch (error) {
      if ((error as VellsException).errorType === 'GiftCardMaximumQuantityReached')
        return new GiftCardFailure(tr.string(trKeys.Error.GIFT_CARD_MAX_QUANTITY_ERROR_FAV));
      if (error instanceof BagLimitError)
        // The flow has read the bag again, so the stored bag usually shows which limit was reached.
        return (
          findLimitFailure(getState().cart.data.entries ?? [], product, quantityToAdd, holdsEGiftCard) ??
          new AddToBagOverMaxQuantityFailure(error.uiMessage)
        );
      throw new AddToBagError('', { cause: error });
    }
  },
};
