import { shippedFromStore, skippedAvailabilityCheck, skippedReservationCheck } from '@/commerce/availability';
import {
  isDeliveryModeValidVKE,
  isValidDelieveryModeForShipping,
  isValidPreOrderBackOrderDelivery,
} from '@/commerce/deliveryModes';
import { isPreOrderBackOrderCart } from '@/commerce/entries';
import type { GooglePayPaymentAddress } from '@/commerce/walletAddresses';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { vkaDataSource, vkeDataSource } from '@/data';
import { atWork, openLedger } from '@/data/ledger';
import type { NewAddress } from '@/data/user';
import type { ApplePayment, GooglePayment } from '@/data/wallets';
import { appRegion, getRegionData } from '@/env';
import type { PaymentAddress } from '@/platform/payments';
import type { PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { getState } from '../state';
import { reserveItemsChainActionCreator } from './reservation';
import { printOf } from './shownBag';
import { reserveItemsVKEChainActionCreator } from './vkeAvailability';
import { finishOrder } from './vkePayment';
import { isSfsEligible, needsVerification, type WalletOrder } from './wallet';

/** In what the editions differ when a wallet pays. */
type Trade = {
  /** The address is looked up before anything is sent there. */
  looksUp: (order: WalletOrder) => boolean;
  /** Stores do not send everywhere. */
  refusesPostalCodes?: boolean;
  reserve: typeof reserveItemsChainActionCreator;
  /** How the bag can be sent. */
  offers: (order: WalletOrder) => (method: string) => boolean;
  google: {
    countries?: string[];
    networkOf: (description: string) => string;
    /** The address, as the payment carries it. */
    carried: (address: GooglePayPaymentAddress) => GooglePayPaymentAddress;
    /** The sheet's address, as the shop wants to hear it. */
    told: (address: Partial<PaymentAddress>) => object;
    pay: (dispatch: Dispatch, payment: GooglePayment) => Promise<PlacedOrder>;
  };
  apple: {
    /** Prices without tax depend on the address. */
    taxFollowsAddress?: boolean;
    phoneOf: (phone?: string) => string | undefined;
    /** Once the bag has its address. */
    settle?: (address: NewAddress) => Promise<unknown>;
    pay: (dispatch: Dispatch, payment: ApplePayment) => Promise<PlacedOrder>;
  };
};

function requireCode(orderCode?: string): string {
  if (!orderCode) throw createAndLogVellsError({ devNote: 'Missing orderCode' });
  return orderCode;
}

/** Not everything that a store sends arrives the same day, or the next. */
export function americanOffers({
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

const vka: Trade = {
  looksUp: needsVerification,
  reserve: reserveItemsChainActionCreator,
  offers: americanOffers,
  google: {
    countries: ['US', 'GB'],
    networkOf: (description) => (description.split(' ')[0] ?? '').toUpperCase(),
    carried: (address) => ({ ...address, phoneNumber: address.phoneNumber.replaceAll('-', '') }),
    told: (address) => ({
      ...address,
      locality: address.city,
      countryCode: address.country,
      administrativeArea: address.region,
      visibleInAddressBook: false,
    }),
    async pay(_dispatch, payment) {
      const { orderCode, orderData } = await vkaDataSource.cart.googlePayAuthorizePayment(payment);
      return { code: requireCode(orderCode), ...orderData };
    },
  },
  apple: {
    taxFollowsAddress: true,
    phoneOf: (phone) => phone,
    async pay(_dispatch, { paymentObject, avsVerified }) {
      const { cart } = vkaDataSource;
      const { data } = getState().cart;
      const { allocatedOrderNumber = '', guid = '' } = data;
      const bag = printOf(data);
      const page = await openLedger(VellsClient.getInstance());
      await page.write(atWork({ guid, bag, held: { orderCode: allocatedOrderNumber, avsVerified } }));
      // The money may be held though the answer is lost. The order goes by the bag's number, and the shop refuses to
      // place it where nothing is held, so no second sheet has to ask for the same money.
      const { orderCode } = await cart.applePayAuthorizePayment({ paymentObject, avsVerified }).catch(async (error) => {
        if (isAnswerLost(error)) return { orderCode: allocatedOrderNumber };
        await page.clear();
        throw error;
      });
      return cart.applePayPlaceOrder({ orderCode: requireCode(orderCode), avsVerified, bag });
    },
  },
};

const vke: Trade = {
  looksUp: () => getState().baseStore.data.avsFlag === true,
  refusesPostalCodes: true,
  reserve: reserveItemsVKEChainActionCreator,
  offers({ availabilities }) {
    const standard = getState().cart.data.deliveryMode?.code;
    return (code) => isDeliveryModeValidVKE({ code }, availabilities, isSfsEligible(), standard);
  },
  google: {
    // "Visa", "Mast"
    networkOf: (description) => description.slice(0, 4),
    carried: (address) => ({ ...address, administrativeArea: '' }),
    told: (address) => ({ ...address, phone: address.phone?.replaceAll(' ', ''), visibleInAddressBook: true }),
    async pay(dispatch, payment) {
      const { orderCode } = await vkeDataSource.cart.googlePayAuthorizePayment(payment);
      return finishOrder(dispatch, requireCode(orderCode));
    },
  },
  apple: {
    phoneOf: (phone) => phone?.replace(/[^\d+]/g, ''),
    settle({ country, town: locality, postalCode }) {
      const place = { administrativeArea: country?.isocode, countryCode: country?.isocode, locality, postalCode };
      return vkeDataSource.cart.applePayCalculateTax({ address: JSON.stringify(place) }).catch(ignore);
    },
    async pay(dispatch, payment) {
      const { orderCode } = await vkeDataSource.cart.applePayAuthorizePayment(payment);
      return finishOrder(dispatch, requireCode(orderCode));
    },
  },
};

/** India's shop takes no wallets. */
export const walletTrade = () => getRegionData({ vka, vke, merak: vka }, appRegion);
