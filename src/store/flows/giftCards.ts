import { singleFlight } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { GiftCardCredentials, GiftOptions, GreetingChange } from '@/data/giftCards';
import type { GiftCardType } from '@/records/product';
import { flow } from '../flow';
import { cartActionCreators } from '../slices/cart';
import { refreshCart } from './cart';

export const applyGiftCardChainActionCreator = flow({
  request: cartActionCreators.applyGiftCard,
  call: (card: GiftCardCredentials) => vellsDataSource.cart.applyGiftCard(card),
  // Only the bag shows how much the gift card pays, so the bag is read again.
  result: refreshCart,
});

// The flows below do not fetch the cart again, because the screens do that if necessary.

export const removeGiftCardChainActionCreator = flow({
  request: cartActionCreators.removeGiftCard,
  call: () => vellsDataSource.cart.removeGiftCard(),
  // The amount left to pay must be right even if the cart cannot be fetched afterwards.
  data: () => ({ additionalPaymentInfos: undefined, totalPriceWithTaxMinusGiftCard: undefined }),
});

export const checkGiftCardBalanceChainActionCreator = flow({
  request: cartActionCreators.checkGiftCardBalance,
  call: (card: GiftCardCredentials) => vellsDataSource.cart.checkGiftCardBalance(card),
});

export const placeGiftCardOrderChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.placeGiftCardOrder,
    call: () => vellsDataSource.cart.placeGiftCardOrder(),
  }),
);

export const GiftCardDetailsChainActionCreator = flow({
  request: cartActionCreators.giftCardDetails,
  call: (card: { giftCardType: GiftCardType }) => vellsDataSource.cart.giftCardDetails(card),
  data: (physicalGCDetails) => ({ physicalGCDetails }),
});

type Design = { pc_9: string };

export const PhysicalGiftCardSwatchesChainActionCreator = flow({
  request: cartActionCreators.physicalGiftCardSwatches,
  call: (design: Design) => vellsDataSource.cart.physicalGiftCardSwatches(design),
  data: (physicalGCSwatches) => ({ physicalGCSwatches }),
});

/**
 * Only returns the designs. They cannot be stored as `eGiftCardSwatches`, because the slice ignores data that has the
 * name of one of its requests.
 */
export const EGiftCardSwatchesChainActionCreator = flow({
  request: cartActionCreators.eGiftCardSwatches,
  call: (design: Design) => vellsDataSource.cart.eGiftCardSwatches(design),
});

export const EGiftCardDetailPc9ChainActionCreator = flow({
  request: cartActionCreators.eGiftCardDetailPc9,
  call: (design: Design) => vellsDataSource.cart.eGiftCardDetailPc9(design),
  data: (eGiftCardDetailsPc9) => ({ eGiftCardDetailsPc9 }),
});

export const addGiftWrapAndMessageChainActionCreator = flow({
  request: cartActionCreators.addGiftWrapAndMessage,
  call: (options: GiftOptions) => vellsDataSource.cart.addGiftWrapAndMessage(options),
  result: () => {},
});

export const updateRemoveGiftWrapAndMessageChainActionCreator = flow({
  request: cartActionCreators.updateRemoveGiftWrapAndMessage,
  call: (options: { hasGiftWrap: boolean }) => vellsDataSource.cart.updateRemoveGiftWrapAndMessage(options),
  result: () => {},
});

export const updateGCDetailsInCartChainActionCreator = flow({
  request: cartActionCreators.updateGCDetailsInCart,
  call: (greetings: { entries: GreetingChange[] }) => vellsDataSource.cart.updateGCDetailsInCart(greetings),
});
