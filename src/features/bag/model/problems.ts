import { type Availability, skippedAvailabilityCheck, skippedReservationCheck } from '@/commerce/availability';
import { isBackOrderItem, isBopisCartItem, isEGiftCardItem, isGiftCardItem, isPreOrderItem } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { findOrderFromReservation } from '@/commerce/reservations';
import { backOrderEnabled, isPromoV2Enabled, preOrderEnabled } from '@/core/featureFlags';
import { trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { EntryProblem } from '../editions/types';
import type { Bag } from './bag';

const texts = trKeys.Bag;

/** Only stores have the product, so one of them must ship it. */
const isOnlyInStores = ({ dcGroupQuantity, atcQuantity = 0 }: Availability = {}) =>
  dcGroupQuantity !== undefined && dcGroupQuantity <= 0 && atcQuantity > 0;

/**
 * True if a store would have to ship the product, but the address is not verified. Stores only ship to verified
 * addresses.
 */
const isUnshippable = ({ cart }: Bag, record?: Availability) =>
  isOnlyInStores(record) && !cart.deliveryAddress?.avsVerified;

/**
 * True if the address service has rejected the delivery address. An address that was never checked is no problem here,
 * because the checkout checks it. With Apple Pay, the delivery address does not matter, because the shopper chooses one
 * in the wallet.
 */
const hasRejectedAddress = ({ cart, paymentMode, applePayScreen }: Bag) =>
  cart.deliveryAddress?.avsVerified === false && paymentMode !== PaymentMode.apple && !applePayScreen;

/**
 * True if the shop has product promotions in this bag, but none for this entry. Always false in shops with promotion
 * cards, because they show the saving of each entry instead.
 */
function hasNoPromotion({ entryNumber }: CartEntry, { cart: { appliedProductPromotions = [] }, shop }: Bag) {
  const isUsed = appliedProductPromotions
    .flatMap(({ consumedEntries }) => consumedEntries ?? [])
    .some(({ orderEntryNumber }) => orderEntryNumber === entryNumber);
  return appliedProductPromotions.length > 0 && !isUsed && !isPromoV2Enabled(shop.features);
}

const findPromotionProblem = (entry: CartEntry, bag: Bag): EntryProblem | undefined =>
  hasNoPromotion(entry, bag) ? { text: texts.PROMOTION_DOES_NOT } : undefined;

/** For pre-orders and back orders, the stock on its way to the warehouse counts. */
function getStock(entry: CartEntry, { atcQuantity, futureInventory }: Availability) {
  if (!isPreOrderItem(entry) && !isBackOrderItem(entry)) return atcQuantity;
  const isOffered = isPreOrderItem(entry) ? preOrderEnabled() : backOrderEnabled();
  return isOffered ? (futureInventory?.totalInTransitQuantity ?? 0) : 0;
}

/**
 * True if the entry could not be reserved, because other shoppers were faster. False if the reservation was skipped or
 * released, because it then says nothing about the stock.
 */
function isReservationMissing(entry: CartEntry, { reservationDetails }: Bag) {
  const reserved = findOrderFromReservation(entry, reservationDetails?.reservationItems);
  return reserved?.isAllocated === false && !skippedReservationCheck(reservationDetails);
}

export function findAmericanProblem(entry: CartEntry, bag: Bag): EntryProblem | undefined {
  const { availabilities } = bag;
  const { product, quantity } = entry;
  const isPickup = isBopisCartItem(entry);
  const soldOut = { text: isPickup ? texts.ITEM_OUT_OF_STOCK_STORE : texts.ITEM_OUT_OF_STOCK, blocks: true };
  const record = availabilities.find(
    ({ itemName, viewConfiguration }) =>
      itemName === product.code && (!isPickup || viewConfiguration === 'Vells-BOPIS'),
  );
  const isSkipped = skippedAvailabilityCheck(availabilities);
  if (!record || isSkipped) {
    const isUnknown = isSkipped || !availabilities.length || isGiftCardItem(product) || isEGiftCardItem(product);
    return findPromotionProblem(entry, bag) ?? (isUnknown ? undefined : soldOut);
  }

  const cannotBeSent = isUnshippable(bag, record);
  if (!cannotBeSent && isReservationMissing(entry, bag)) return soldOut;
  const stock = getStock(entry, record);
  if (stock === 0) return soldOut;
  if (stock !== undefined && stock > 0 && quantity > stock)
    return { text: isPickup ? texts.QUANTITY_NOT_AVAILABLE_STORE : texts.QUANTITY_NOT_AVAILABLE_SHIP, blocks: true };
  return cannotBeSent && !isPickup && hasRejectedAddress(bag) ? { text: texts.UNVERIFIED_ADDRESS_ITEM } : undefined;
}

/** In Europe, units that are reserved for this bag also count, because nobody else can buy them. */
const getAvailableUnits = ({ inStockPlusAllocatedQuantity, atcQuantity }: Availability) =>
  inStockPlusAllocatedQuantity ?? atcQuantity ?? Number.NaN;

/** Some units are in stock, but fewer than requested. */
export const hasFewerUnitsThanRequested = (record: Availability) =>
  getAvailableUnits(record) > 0 && (record.requestedQuantity ?? 0) > getAvailableUnits(record);

export function findEuropeanProblem(entry: CartEntry, bag: Bag): EntryProblem | undefined {
  const { availabilities, shop } = bag;
  const record = availabilities.find(({ sku }) => sku === entry.product.code);
  if (!record) return findPromotionProblem(entry, bag);
  const cannotBeSent = isUnshippable(bag, record);
  if (getAvailableUnits(record) === 0 || (!cannotBeSent && isReservationMissing(entry, bag)))
    return { text: texts.OUT_OF_STOCK_MESSAGE, blocks: true };
  if (hasFewerUnitsThanRequested(record)) return { text: texts.LOW_QUANTITY };
  const checksAddresses = shop.isSfsEligible && shop.avsFlag;
  return checksAddresses && cannotBeSent && hasRejectedAddress(bag)
    ? { text: texts.UNVERIFIED_ADDRESS_ITEM }
    : undefined;
}

/** In India, the stock is only known after the bag has been reserved for an order. */
export function findIndianProblem(entry: CartEntry, bag: Bag): EntryProblem | undefined {
  const { availabilities, cart, reservationDetails } = bag;
  const code = entry.product.swatchAvailabilities?.[0]?.code ?? '';
  const cannotBeSent = isUnshippable(
    bag,
    availabilities.find(({ itemName }) => itemName === code),
  );
  const reserved = findOrderFromReservation(entry, reservationDetails?.reservationItems);
  if (reserved && !reserved.isAllocated) {
    // The shopper may have lowered the quantity since the reservation, so the smaller quantity counts.
    const requestedQuantity = Math.min(Number(reserved.orderedQuantity ?? 0), entry.quantity);
    const isSkipped = skippedReservationCheck(reservationDetails);
    if (!isSkipped && !cannotBeSent && requestedQuantity > 0 && reserved.availableQty === '0')
      return { text: texts.ITEM_OUT_OF_STOCK };
    if (requestedQuantity > Number(reserved.availableQty ?? 0)) return { text: texts.QUANTITY_NOT_AVAILABLE_SHIP };
  }
  return cannotBeSent && cart.deliveryAddress && !entry.deliveryMode
    ? { text: texts.UNVERIFIED_ADDRESS_ITEM }
    : undefined;
}
