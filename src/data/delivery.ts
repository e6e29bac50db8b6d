import isMatch from 'lodash/isMatch';
import { isSameAddress } from '@/commerce/addressRules';
import type { VellsClient } from '@/core/client';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import type {
  AvailabilityReply,
  Cart,
  DeliveryModeList,
  EntryInventory,
  PickupDetails,
  ReservationReply,
} from '@/records/cart';
import { cartUrl, createBagCheck, fetchCartOrThrow, skipCartRefresh } from './cart';
import { command, operation, userHeaders } from './operation';
import type { NewAddress } from './savedAddresses';

export const fetchDeliveryModesApiFactory = operation<[], DeliveryModeList>({
  method: 'get',
  url: (client) => cartUrl(client, '/deliverymodes'),
  query: (client) => ({ refreshCart: false, lang: client.getLanguageCode() }),
  headers: userHeaders,
  lists: ['deliveryModes'],
});

/**
 * The next three functions find out, after a lost answer, whether the cart has the new delivery mode or address. All
 * editions use them.
 */
export const isDeliveryModeSet = createBagCheck(
  ({ deliveryMode }, { modeId }: { modeId: string }) => deliveryMode?.code === modeId,
);
export const isDeliveryAddressSet = createBagCheck(
  ({ deliveryAddress }, { addressId }: { addressId: string }) => deliveryAddress?.id === addressId,
);
export async function findDeliveryAddress(client: VellsClient, address: NewAddress) {
  const { deliveryAddress } = await fetchCartOrThrow(client);
  return deliveryAddress && isSameAddress(deliveryAddress, address) && deliveryAddress;
}

export const setDeliveryModeApiFactory = command<[mode: { modeId: string }]>({
  method: 'put',
  url: (client) => cartUrl(client, '/deliverymode'),
  query: (_client, { modeId }) => ({ deliveryModeId: modeId, refreshCart: false }),
  headers: userHeaders,
  recoverLostAnswer: isDeliveryModeSet,
});

const deliveryAddressUrl = (client: VellsClient) => cartUrl(client, '/addresses/delivery');

export const setShippingAddressApiFactory = command<[address: { addressId: string }]>({
  method: 'put',
  url: deliveryAddressUrl,
  query: (_client, { addressId }) => ({ refreshCart: false, addressId }),
  headers: userHeaders,
  recoverLostAnswer: isDeliveryAddressSet,
});

export const newDeliveryAddressRequest = {
  method: 'post' as const,
  url: (client: VellsClient) => cartUrl(client, '/addresses/delivery', 'current'),
  headers: userHeaders,
  body: (_client: VellsClient, address: NewAddress) => address,
  recoverLostAnswer: findDeliveryAddress,
  hasKeys: ['id' as const],
};

export const addAndSetShippingAddressApiFactory = operation<[address: NewAddress], Address>(newDeliveryAddressRequest);

export const removeDeliveryAddressApiFactory = command<[]>({
  method: 'delete',
  url: deliveryAddressUrl,
  query: () => ({ refreshCart: true }),
  headers: userHeaders,
  recoverLostAnswer: createBagCheck(({ deliveryAddress }) => !deliveryAddress),
});

export type GiftCardContact = Pick<Address, 'email' | 'phone' | 'country'>;

/** The buyer's contact details for e-gift cards, which need no address. */
export const addPersonalInformationApiFactory = command<[contact: GiftCardContact]>({
  method: 'post',
  url: (client) => cartUrl(client, '/addresses/giftCardDelivery', 'current'),
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, { email, phone, country }) => ({ email, phone, country }),
  recoverLostAnswer: createBagCheck(
    ({ deliveryAddress: address }, { email, phone }) => address?.email === email && address?.phone === phone,
  ),
  allowedStatuses: [200],
});

/** Switches all pickup entries to shipping. */
export const updateToDeliveryApiFactory = operation<[], Cart>({
  method: 'put',
  url: (client) => cartUrl(client, '/entries/update-to-delivery'),
  headers: userHeaders,
  hasKeys: ['guid'],
});

export const markDeliveryBopisOnlyApiFactory = operation<[options: { refreshCart: boolean }], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => cartUrl(client, '/delivery/bopisonly'),
  query: (_client, { refreshCart }) => ({ refreshCart }),
  headers: userHeaders,
  allowedStatuses: [200],
});

export const getCartInventoryApiFactory = operation<[store: { storeId: string }], EntryInventory>({
  method: 'get',
  url: (client) => cartUrl(client, '/entryInventory'),
  query: (_client, { storeId }) => ({ storeId }),
  headers: userHeaders,
  allowedStatuses: [200],
  lists: ['entryInventory'],
});

export const pickupInfoApiFactory = command<[details: PickupDetails]>({
  method: 'post',
  url: (client) => cartUrl(client, '/pickup-info'),
  headers: userHeaders,
  body: (_client, details) => details,
  // Undefined fields are not sent, so the JSON round trip drops them before the comparison.
  recoverLostAnswer: createBagCheck(({ pickupInfo = {} }, details) =>
    isMatch(pickupInfo, JSON.parse(JSON.stringify(details))),
  ),
  allowedStatuses: [200],
});

/** `facility` is a store's id, or "DC" for the warehouse. */
export type AvailabilityItem = { productCode: string; facility: string };

export const multiAvailabilityCheckApiFactory = operation<[check: { items: AvailabilityItem[] }], AvailabilityReply>({
  method: 'post',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/services/atc/availability/getMultiAvailabilityList`,
  headers: userHeaders,
  body: (client, { items }) => ({
    availabilityRequest: { country: client.getAppCountry(), availabilityCriteria: { items } },
  }),
  hasKeys: ['availability'],
});

type StoreSettings = Pick<
  BaseStore,
  'isSfsEligible' | 'reservationDeliveryDaysConfig' | 'omsStoreCode' | 'dcGroupQuantityConfig'
>;

export type ReservationRequest = Partial<StoreSettings> & {
  /** The cart in the format of the order management system. */
  cart: object;
  hfrQuantityLimit?: number;
  omsShipCode?: string;
  responseType?: string;
  isESW?: boolean;
  sfs2DayShipping?: boolean;
};

export const createReservationOperation = (reloginOnUnauthorized = true) =>
  operation<[request: ReservationRequest], ReservationReply>({
    method: 'post',
    url: (client) => `${client.getHybrisUrl()}/oms/reservation`,
    query: (_client, { cart, responseType = 'FullCustomerOrderLine', ...settings }) => ({ ...settings, responseType }),
    headers: userHeaders,
    body: (_client, { cart }) => cart,
    allowedStatuses: [200],
    hasKeys: ['oms_response'],
    reloginOnUnauthorized,
  });

export const reserveItemsApiFactory = createReservationOperation();
