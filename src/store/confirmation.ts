import { getEstimatedDeliveryDate } from '@/commerce/deliveryDates';
import { getCartType } from '@/commerce/entries';
import { pickUpSubscribedToSMS } from '@/commerce/pickup';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { edition } from '@/env';
import { tr } from '@/i18n';
import type { DeliveryMode, Purchase } from '@/records/cart';
import type { PlacedOrder } from '@/records/order';
import type { ReservationDetails } from './slices/cart';
import { getState } from './state';

/**
 * Returns the data that the order confirmation shows besides the order. Call this before placing the order, because the
 * order empties the bag.
 */
export function readConfirmationData({ entries, pickupInfo }: Partial<Purchase> = getState().cart.data) {
  const { baseStore, cart, loyalty, user } = getState();
  return {
    entries,
    cartType: getCartType(entries),
    /** The pickup store. */
    preferredStoreData: convertCartObjectToStoreDetails(entries),
    pickupSubscribedToSMS: pickUpSubscribedToSMS(pickupInfo),
    deliveryModes: cart.deliveryModes ?? [],
    emailID: user.data.uid ?? '',
    availableCoupons: loyalty?.data.availableCoupons,
    country: baseStore.data.country,
  };
}

/**
 * The props of "OrderConfirmationDetailsScreen", for every payment method. The checkout popup returns them to the bag,
 * which opens the screen.
 */
export type Confirmation = ReturnType<typeof readConfirmationData> & {
  order: PlacedOrder;
  reservationDetails?: ReservationDetails;
};

/**
 * Returns the delivery mode of an order. `deliveryModes` is empty if the bag had no address before a payment with a
 * wallet. Only the order's entries then have the delivery date.
 */
export function findDeliveryMode(
  { deliveryModes }: Pick<Confirmation, 'deliveryModes'>,
  { deliveryMode, entries = [] }: PlacedOrder,
): Partial<DeliveryMode> | undefined {
  const modes: Partial<DeliveryMode>[] = [...deliveryModes, ...entries.flatMap((entry) => entry.deliveryMode ?? [])];
  return modes.find(({ code }) => code === deliveryMode?.code);
}

const dropEntriesWithoutProduct = (entries?: Purchase['entries']) => entries?.filter(({ product }) => product);

export function createConfirmation(
  purchase: ReturnType<typeof readConfirmationData>,
  order: PlacedOrder,
  reservationDetails?: ReservationDetails,
): Confirmation {
  const mode = findDeliveryMode(purchase, order);
  const isPickupPoint = order.deliveryAddress?.cnC ?? false;
  const dateInWords = getEstimatedDeliveryDate(tr, 'dddd, MMMM Do', mode, reservationDetails, isPickupPoint);
  // If `showGeneralOrderConfirmation` is set, the confirmation shows the date in words. The order's own date has
  // digits, so it is not used then.
  const dateInDigits = edition().showGeneralOrderConfirmation ? undefined : order.estimatedDeliveryDate;
  const estimatedDeliveryDate = dateInDigits || dateInWords;
  // If the order cannot be read yet, the entries of the bag are used.
  const orderEntries = dropEntriesWithoutProduct(order.entries);
  const entries = orderEntries?.length ? orderEntries : dropEntriesWithoutProduct(purchase.entries);
  // A guest's e-mail address comes from the delivery address. It is not added to `purchase`, because analytics use
  // `purchase` and must not identify guests.
  const emailID = purchase.emailID || order.deliveryAddress?.email || '';
  return { ...purchase, emailID, order: { ...order, entries, estimatedDeliveryDate }, reservationDetails };
}
