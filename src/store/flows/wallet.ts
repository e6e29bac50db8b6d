import { type Availability, includesInStoreItem } from '@/commerce/availability';
import { isBopisOnlyCart } from '@/commerce/entries';
import { getPreferredPickupAddress } from '@/commerce/pickup';
import { stateArray } from '@/commerce/regions';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { createAndLogVellsError } from '@/core/errors';
import type { NewAddress } from '@/data/savedAddresses';
import type { CartEntry } from '@/records/cart';
import type { PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import type { ReservationDetails } from '../slices/cart';
import { getState } from '../state';
import { verifyAddressChainActionCreator } from './addresses';

export type WalletOrder = {
  allocatedOrderNumber?: string;
  cartEntries: CartEntry[];
  countryCode: string;
  currencyCode: string;
  prevReservationDetails?: Partial<ReservationDetails>;
  availabilities?: Availability[];
  pickupOnly?: boolean;
  pickupAddress?: ReturnType<typeof getPreferredPickupAddress>;
};

/**
 * Returns a snapshot of the bag. Call this when the shopper presses the wallet's button, because later changes of the
 * bag do not belong to this order.
 */
export function readWalletOrder(): WalletOrder {
  const { baseStore, cart } = getState();
  const { allocatedOrderNumber, entries = [], guid, pickupInfo, totalPriceWithTax } = cart.data;
  if (!guid) throw createAndLogVellsError({ devNote: 'Missing: guid' });
  const { country, defaultCurrency } = baseStore.data;
  return {
    allocatedOrderNumber,
    cartEntries: entries,
    countryCode: country?.isocode ?? '',
    currencyCode: totalPriceWithTax?.currencyIso ?? defaultCurrency?.isocode ?? '',
    prevReservationDetails: cart.reservationDetails,
    availabilities: cart.availabilities ?? cart.multiAvailability,
    pickupOnly: isBopisOnlyCart(entries),
    pickupAddress: getPreferredPickupAddress(convertCartObjectToStoreDetails(entries), pickupInfo),
  };
}

export type WalletPurchase = PlacedOrder & { reservationDetails: ReservationDetails };

/** Returns true if addresses in the order's country have a state, on which the tax depends. */
export const isCountryWithStates = ({ countryCode }: WalletOrder) =>
  stateArray.some(({ country }) => country === countryCode);

export const isSfsEligible = () => getState().baseStore.data.isSfsEligible ?? false;

/**
 * Returns true if a store may ship the order. The address must then be verified, because stores ship only to verified
 * addresses.
 */
export const needsVerifiedAddress = ({ availabilities, pickupOnly }: WalletOrder) =>
  !pickupOnly && isSfsEligible() && includesInStoreItem(availabilities);

export const isAddressVerified = async (dispatch: Dispatch, address: NewAddress) =>
  (await verifyAddressChainActionCreator(dispatch, address)).avsVerified;
