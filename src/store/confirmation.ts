import { getEstimatedDeliveryDate } from '@/commerce/deliveryDates';
import { getCartType } from '@/commerce/entries';
import { pickUpSubscribedToSMS } from '@/commerce/pickup';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { edition } from '@/env';
import { tr } from '@/i18n';
import type { Purchase } from '@/records/cart';
import type { PlacedOrder } from '@/records/order';
import type { ReservationDetails } from './slices/cart';
import { getState } from './state';

/** What the confirmation shows beside the order. Read it before the order is placed: that empties the bag. */
export function readPurchase({ entries, pickupInfo }: Partial<Purchase> = getState().cart.data) {
  const { baseStore, cart, loyalty, user } = getState();
  return {
    entries,
    cartType: getCartType(entries),
    /** Where it is picked up. */
    preferredStoreData: convertCartObjectToStoreDetails(entries),
    pickupSubscribedToSMS: pickUpSubscribedToSMS(pickupInfo),
    deliveryModes: cart.deliveryModes ?? [],
    emailID: user.data.uid ?? '',
    availableCoupons: loyalty?.data.availableCoupons,
    country: baseStore.data.country,
  };
}

/**
 * What "OrderConfirmationDetailsScreen" is opened with, whichever way led to the order. The checkout popup answers with
 * it, so that the bag only passes it on.
 */
export type Confirmation = ReturnType<typeof readPurchase> & {
  order: PlacedOrder;
  reservationDetails?: ReservationDetails;
};

/** Lines that say what was bought. */
const named = (entries?: Purchase['entries']) => entries?.filter(({ product }) => product);

export function confirmationOf(
  purchase: ReturnType<typeof readPurchase>,
  order: PlacedOrder,
  reservationDetails?: ReservationDetails,
): Confirmation {
  const mode = purchase.deliveryModes.find(({ code }) => code === order.deliveryMode?.code);
  const isPickupPoint = order.deliveryAddress?.cnC ?? false;
  const inWords = getEstimatedDeliveryDate(tr, 'dddd, MMMM Do', mode, reservationDetails, isPickupPoint);
  // The full summary reads the order's own day, which is in figures.
  const ownDay = edition().showGeneralOrderConfirmation ? undefined : order.estimatedDeliveryDate;
  const estimatedDeliveryDate = ownDay || inWords;
  // An order that cannot be read yet has what was in the bag.
  const known = named(order.entries);
  const entries = known?.length ? known : named(purchase.entries);
  // A guest has told it with the address. Reports, which get the purchase, know guests by no name.
  const emailID = purchase.emailID || order.deliveryAddress?.email || '';
  return { ...purchase, emailID, order: { ...order, entries, estimatedDeliveryDate }, reservationDetails };
}
