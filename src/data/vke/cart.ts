import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import type { AvailabilityReply } from '@/records/cart';
import type { WalletAuthorisation } from '@/records/payment';
import { setNewPaymentInfoFactory, setSavedPaymentInfoFactory } from '../cardPayment';
import { cartUrl, fetchCartApiFactory, mergeCartApiFactory, skipCartRefresh } from '../cart';
import { addCartItemApiFactory, changeCartItemQtyApiFactory, removeCartItemApiFactory } from '../cartEntries';
import {
  createReservationOperation,
  fetchDeliveryModesApiFactory,
  newDeliveryAddressRequest,
  removeDeliveryAddressApiFactory,
  setDeliveryModeApiFactory,
  setShippingAddressApiFactory,
} from '../delivery';
import { combineFactories, operation, userHeaders } from '../operation';
import { withOrderLookup } from '../placedOrders';
import type { NewAddress } from '../savedAddresses';
import { AddVoucherApiFactory, GetVouchersApiFactory, RemoveVoucherApiFactory } from '../vouchers';
import { type ApplePayment, applePayAuthorisation, walletOperations } from '../wallets';

type StockRequest = { skus: string[]; baseStore: Partial<BaseStore> };

/** Fetches the stock that the shop's warehouses can still sell. */
const availabilityCheckFactory = operation<
  [wanted: StockRequest],
  AvailabilityReply,
  AvailabilityReply['availability']
>({
  method: 'post',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/services/atc/availability/getAvailabilityList`,
  headers: userHeaders,
  body: (_client, { skus, baseStore: { warehouses = [] } }) => ({
    availabilityRequest: {
      viewName: warehouses.map(({ code }) => code),
      availabilityCriteria: { itemNames: { itemName: skus } },
    },
  }),
  hasKeys: ['availability'],
  read: ({ availability }) => availability,
});

/** Pays and places the order in one request. */
const applePayAuthorizePaymentFactory = withOrderLookup(
  operation<[payment: ApplePayment], WalletAuthorisation>({
    ...applePayAuthorisation,
    url: (client) => cartUrl(client, '/checkout/payment/applepay/authorize-payment'),
    query: (_client, { avsVerified }) => ({
      refreshCart: false,
      makeReservation: false,
      shippingAddressAvsVerified: Boolean(avsVerified),
      isAppOrder: true,
    }),
  }),
  ({ code }) => ({ orderCode: code }),
);

export const cartDataSourceFactory = combineFactories({
  fetchCart: fetchCartApiFactory,
  mergeCart: mergeCartApiFactory,
  addCartItem: addCartItemApiFactory,
  changeCartItemQty: changeCartItemQtyApiFactory,
  removeCartItem: removeCartItemApiFactory,
  getVouchers: GetVouchersApiFactory,
  addVoucher: AddVoucherApiFactory,
  removeVoucher: RemoveVoucherApiFactory,

  fetchDeliveryModes: fetchDeliveryModesApiFactory,
  setDeliveryMode: setDeliveryModeApiFactory,
  setShippingAddress: setShippingAddressApiFactory,
  addAndSetShippingAddress: operation<[address: NewAddress], Address>({
    ...newDeliveryAddressRequest,
    query: skipCartRefresh,
  }),
  removeDeliveryAddress: removeDeliveryAddressApiFactory,
  availabilityCheck: availabilityCheckFactory,
  reserveItems: createReservationOperation(false),

  setNewPaymentInfo: setNewPaymentInfoFactory,
  setSavedPaymentInfo: setSavedPaymentInfoFactory,
  ...walletOperations,
  applePayAuthorizePayment: applePayAuthorizePaymentFactory,
});
