import { shippedFromStore, skippedAvailabilityCheck, skippedReservationCheck } from '@/commerce/availability';
import {
  isDeliveryModeValidVKE,
  isValidDelieveryModeForShipping,
  isValidPreOrderBackOrderDelivery,
} from '@/commerce/deliveryModes';
import { isPreOrderBackOrderCart } from '@/commerce/entries';
import type { GooglePayPaymentAddress } from '@/commerce/walletAddresses';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { vkaDataSource, vkeDataSource } from '@/data';
import { readPlacedOrder } from '@/data/placedOrders';
import type { NewAddress } from '@/data/savedAddresses';
import type { ApplePayment, GooglePayment } from '@/data/wallets';
import { appRegion, getRegionData } from '@/env';
import type { PaymentAddress } from '@/platform/payments';
import type { PlacedOrder } from '@/records/order';
import { getState } from '../state';
import { reserveItemsChainActionCreator } from './reservation';
import { reserveItemsVKEChainActionCreator } from './vkeAvailability';
import { isSfsEligible, needsVerifiedAddress, type WalletOrder } from './wallet';

/** How wallet payments differ between editions. */
type WalletEdition = {
  /** Returns true if the address service must check the address before the payment. */
  needsAddressCheck: (order: WalletOrder) => boolean;
  /** Set if stores do not ship to every postal code. */
  rejectsPostalCodes?: boolean;
  reserve: typeof reserveItemsChainActionCreator;
  /** Returns a function that tells whether a delivery mode is possible for the order. */
  createDeliveryModeCheck: (order: WalletOrder) => (method: string) => boolean;
  /**
   * Set if the shop answers a payment only with the order's number. The order is read after the sheet has shown the
   * success, because a slow answer must not look like a failed payment there.
   */
  readOrder?: (code: string) => Promise<PlacedOrder>;
  google: {
    countries?: string[];
    getCardNetwork: (description: string) => string;
    /** Converts the address to the format of the payment data. */
    toPaymentAddress: (address: GooglePayPaymentAddress) => GooglePayPaymentAddress;
    /** Converts the address from the sheet to the format that the shop expects. */
    toShopAddress: (address: Partial<PaymentAddress>) => object;
    pay: (payment: GooglePayment) => Promise<PlacedOrder>;
  };
  apple: {
    /** Set if prices exclude tax: the tax then depends on the address. */
    taxFollowsAddress?: boolean;
    formatPhone: (phone?: string) => string | undefined;
    /** Called after the wallet's address was set in the bag. */
    updateTax?: (address: NewAddress) => Promise<unknown>;
    pay: (payment: ApplePayment) => Promise<PlacedOrder>;
  };
};

/**
 * Returns a function that tells whether a delivery mode is possible. Stores cannot ship with every fast delivery mode.
 */
export function createAmericanDeliveryModeCheck({
  availabilities,
  cartEntries,
  prevReservationDetails,
}: Partial<Pick<WalletOrder, 'availabilities' | 'cartEntries' | 'prevReservationDetails'>>) {
  const isSkipped = skippedAvailabilityCheck(availabilities) || skippedReservationCheck(prevReservationDetails);
  if (isPreOrderBackOrderCart(cartEntries)) return isValidPreOrderBackOrderDelivery;
  if (isSkipped || !shippedFromStore(availabilities, prevReservationDetails))
    return (method: string) => method !== 'same-day-delivery';
  return (method: string) => isValidDelieveryModeForShipping(method, prevReservationDetails?.show2Day);
}

const americanWallets: WalletEdition = {
  needsAddressCheck: needsVerifiedAddress,
  reserve: reserveItemsChainActionCreator,
  createDeliveryModeCheck: createAmericanDeliveryModeCheck,
  google: {
    countries: ['US', 'GB'],
    getCardNetwork: (description) => (description.split(' ')[0] ?? '').toUpperCase(),
    toPaymentAddress: (address) => ({ ...address, phoneNumber: address.phoneNumber.replaceAll('-', '') }),
    toShopAddress: (address) => ({
      ...address,
      locality: address.city,
      countryCode: address.country,
      administrativeArea: address.region,
      visibleInAddressBook: false,
    }),
    async pay(payment) {
      const { orderCode, orderData } = await vkaDataSource.cart.googlePayAuthorizePayment(payment);
      return { code: orderCode, ...orderData };
    },
  },
  apple: {
    taxFollowsAddress: true,
    formatPhone: (phone) => phone,
    async pay({ paymentObject, avsVerified }) {
      const { cart } = vkaDataSource;
      const { orderCode } = await cart.applePayAuthorizePayment({ paymentObject, avsVerified });
      return cart.applePayPlaceOrder({ orderCode, avsVerified });
    },
  },
};

const europeanWallets: WalletEdition = {
  needsAddressCheck: () => getState().baseStore.data.avsFlag === true,
  rejectsPostalCodes: true,
  reserve: reserveItemsVKEChainActionCreator,
  createDeliveryModeCheck({ availabilities }) {
    const { baseStore, cart } = getState();
    // A bag without an address has no delivery mode yet.
    const standard = cart.data.deliveryMode?.code ?? baseStore.data.defaultDeliveryMode?.code;
    return (code) => isDeliveryModeValidVKE({ code }, availabilities, isSfsEligible(), standard);
  },
  readOrder: (code) => readPlacedOrder(VellsClient.getInstance(), code),
  google: {
    // The shop expects the first four letters: "Visa" or "Mast".
    getCardNetwork: (description) => description.slice(0, 4),
    toPaymentAddress: (address) => ({ ...address, administrativeArea: '' }),
    toShopAddress: (address) => ({ ...address, phone: address.phone?.replaceAll(' ', ''), visibleInAddressBook: true }),
    async pay(payment) {
      const { orderCode } = await vkeDataSource.cart.googlePayAuthorizePayment(payment);
      return { code: orderCode };
    },
  },
  apple: {
    formatPhone: (phone) => phone?.replace(/[^\d+]/g, ''),
    updateTax({ country, town: locality, postalCode }) {
      const place = { administrativeArea: country?.isocode, countryCode: country?.isocode, locality, postalCode };
      return vkeDataSource.cart.applePayCalculateTax({ address: JSON.stringify(place) }).catch(ignore);
    },
    async pay(payment) {
      const { orderCode } = await vkeDataSource.cart.applePayAuthorizePayment(payment);
      return { code: orderCode };
    },
  },
};

/** India's shop accepts neither Apple Pay nor Google Pay, so its entry is never used. */
export const walletEdition = () =>
  getRegionData({ vka: americanWallets, vke: europeanWallets, merak: americanWallets }, appRegion);
