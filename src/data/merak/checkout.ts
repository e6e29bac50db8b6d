import { formatCartTotal } from '@/commerce/totals';
import type { VellsClient } from '@/core/client';
import { isAnswerLost } from '@/core/errors';
import type { ReservationReply } from '@/records/cart';
import type { Order } from '@/records/order';
import { getCartGuid } from '../cart';
import { operation, orderTimeout, path } from '../operation';
import type { Bill } from '../paymentRecord';
import { amaHeaders, getShopperId } from './customer';

const userUrl = async (client: VellsClient) => client.getVellCartUrl() + path`/users/${await getShopperId(client)}`;

export type StockReservationRequest = {
  ModifyReservations: {
    c_reservationType: number;
    /** The reservations of an earlier attempt, which the back end must release. */
    CancelReservations: { CancelReservation: object[] };
    Promise: {
      PromiseLines: { CartId: string; PromiseLine: object[] };
      ReservationDuration?: string;
      OrganizationCode?: string;
    };
  };
};

export const reserveItemsMerakApiFactory = operation<[request: StockReservationRequest], ReservationReply>({
  method: 'post',
  url: (client) => `${client.getVellCartUrl()}/epoch/cancelReserve`,
  headers: amaHeaders,
  body: (_client, request) => request,
  allowedStatuses: [200],
});

export const setSavedPaymentInfoMerakApiFactory = operation<
  [payment: { paymentInfoId: string; amount: number }],
  unknown
>({
  method: 'post',
  expects: 'anything',
  url: async (client) =>
    client.apiConfig.amaApiPaymentBaseUrl +
    path`/${client.getBaseSiteID()}/users/${await getShopperId(client)}/carts/${await getCartGuid(client)}` +
    '/payment_instruments',
  headers: amaHeaders,
  body: (_client, { paymentInfoId, amount }) => ({ payment_method_id: paymentInfoId, amount }),
  allowedStatuses: [200],
});

/** Links a cart entry to its stock reservation. */
export type ReservedEntry = {
  item_id: string;
  c_lineItemId: string;
  product_id: string;
  c_reservationId: string;
  c_shipDate?: string;
  c_shipNode?: string;
};

/** The reservation service expects the token in `Authorization`, without "Bearer". */
async function reservationHeaders(client: VellsClient) {
  const { user_token = '', ...headers } = await amaHeaders(client);
  return { ...headers, Authorization: user_token, user_token: '' };
}

export const updateReservationInfoApiFactory = operation<[guid: string, entries: ReservedEntry[]], unknown>({
  method: 'patch',
  expects: 'anything',
  url: async (client, guid) => `${await userUrl(client)}${path`/carts/${guid}`}/update_reservation`,
  headers: reservationHeaders,
  body: (_client, _guid, product_items) => ({ product_items }),
  allowedStatuses: [200],
});

type CartToOrder = { basket_id: string; omniOrderType?: 'OT_ECOM' };

const sendOrder = operation<[cart: CartToOrder], Order>({
  method: 'post',
  timeout: orderTimeout,
  url: async (client) => `${await userUrl(client)}/orders`,
  headers: amaHeaders,
  body: (_client, cart) => ({ ...cart, orderChannelType: 'VMA', cartId: cart.basket_id }),
  hasKeys: ['allocatedOrderNumber'],
});

/** Creates an unpaid order. After a lost answer it is therefore safe to create another one. */
export const createOrderApiFactory = (client: VellsClient) => (cart: CartToOrder) =>
  sendOrder(client)(cart).catch((error) => (isAnswerLost(error) ? sendOrder(client)(cart) : Promise.reject(error)));

type PaymentOutcome = Bill & {
  /** The id of the order's cart. */
  guid: string;
  pspReference?: string;
  paymentStatus?: 'Success' | 'Pending' | 'Failed' | '';
};

/**
 * Reports to the shop whether an order was paid. Some values in the body are misspelt, because the back end expects
 * them like this.
 */
export const setPaymentStatusApiFactory = operation<[outcome: PaymentOutcome], unknown>({
  method: 'post',
  expects: 'anything',
  timeout: orderTimeout,
  url: async (client, { guid }) => `${await userUrl(client)}${path`/carts/${guid}`}/placeOrder`,
  headers: amaHeaders,
  body: (_client, { paymentMethod, pspReference = '', amount, paymentStatus, orderId, payment_instrument_id }) => {
    const isCash = paymentMethod === 'COD';
    return {
      paymentInstrument: { amount, payment_method_id: paymentMethod },
      paymentsCustomAttributes: {
        c_PaymentMode: paymentMethod,
        c_Processed: false,
        c_Adyen_eventCode: isCash ? '' : 'SUCESS ON HPP',
        c_Adyen_paymentMethod: isCash ? 'COD' : 'PAYU_IN',
        c_Adyen_pspReference: pspReference,
        c_Adyen_value: Number(formatCartTotal(amount)),
        c_orderChannelType: 'VMA',
        c_PayMethodCOD_CPP: isCash || undefined,
      },
      paymentStatus,
      paymentGateway: isCash ? 'COD' : 'Adyen',
      orderId,
      payment_instrument_id,
    };
  },
  allowedStatuses: [200],
});
