import { createAdyenError } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { removeMultiSpaces } from '@/commerce/text';
import { VellDTO } from '@/commerce/vellDto';
import { VellsClient } from '@/core/client';
import { onlyOnce } from '@/core/waiting';
import { merakDataSource } from '@/data';
import { type Bill, whilePaying } from '@/data/ledger';
import type { ReservedEntry } from '@/data/merak/checkout';
import type { MerakCard } from '@/data/merak/payments';
import { type Ask, payOnce, unlessUnpaid } from '@/data/openPayment';
import { askForOrder, findRecord } from '@/data/placement';
import type { Address } from '@/records/address';
import type { Order, PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { getState } from '../state';
import { forgetsBy, leaveBag, returnsBy, settlesBy } from './lastOrder';
import {
  agreeOnCash,
  askBank,
  giveUp,
  isAccepted,
  type PaymentRequest,
  payWithProvider,
  readReply,
  report,
} from './merakPayment';
import { reservationSettings } from './merakReservation';
import { totalOf } from './merakShopping';
import { printOf } from './shownBag';

/** The bag as it is when the order is placed. Nothing of it is read again: an order empties the store's. */
function readBag() {
  const { cart, paymentInfos, user } = getState();
  const { entries = [], guid = '', deliveryAddress = {} } = cart.data;
  const { paymentMode = '' } = cart;
  const way = paymentInfos.data.applicable_payment_methods?.find(({ id }) => id === paymentMode);
  return {
    entries,
    guid,
    print: printOf(cart.data),
    deliveryAddress,
    paymentMode,
    paymentType: way?.c_paymentType ?? '',
    total: totalOf(cart.data),
    shopper: user.data,
    reserved: (cart.reservationDetails?.reservationItems ?? []).map(
      ({ id, allocationDetails: [first] }): ReservedEntry => {
        const number = String(entries.find(({ product }) => product.code === id)?.entryNumber ?? '');
        return {
          item_id: number,
          c_lineItemId: number,
          product_id: id,
          c_reservationId: first?.reservationID ?? '',
          c_shipDate: first?.committedShipDate,
          c_shipNode: first?.shipNode,
        };
      },
    ),
  };
}
type Bag = ReturnType<typeof readBag>;

const billingAddress = ({ line1 = '', line2, town = '', country, postalCode = '' }: Partial<Address>) => ({
  houseNumberOrName: [line1, removeMultiSpaces(line2)].filter(Boolean).join(', '),
  city: town,
  country: country?.isocode ?? VellsClient.getInstance().getAppCountry(),
  postalCode,
  // The shop has always sent the town here.
  street: town,
});

/** The bank takes what was shown, and a courier what the shop tells him. */
const billOf = (order: Order, { paymentMode, total }: Bag): Bill => ({
  amount: (paymentMode === PaymentMode.cod && order.totalPriceWithTax?.value) || total,
  orderId: order.allocatedOrderNumber,
  paymentMethod: paymentMode,
  payment_instrument_id: order.amaPaymentInfo?.payment_instrument_id,
});

function paymentFor(bill: Bill, bag: Bag, card?: MerakCard): PaymentRequest {
  const { paymentType, shopper } = bag;
  return {
    ...bill,
    paymentType,
    card,
    orderAmount: bill.amount,
    orderNumber: bill.orderId,
    shopperEmail: shopper.uid,
    shopperPhone: shopper.phone,
    shopperName: { firstName: shopper.firstName, lastName: shopper.lastName },
    billingAddress: billingAddress(bag.deliveryAddress),
  };
}

async function createOrder({ guid, reserved }: Bag): Promise<Order> {
  const { createOrder, updateReservationInfo } = merakDataSource.cart;
  await updateReservationInfo(guid, reserved);
  const isEpoch = reservationSettings().c_reservationType === VellDTO.ReservationType.EPOCH_RESERVATION;
  return createOrder({ basket_id: guid, omniOrderType: isEpoch ? undefined : 'OT_ECOM' });
}

/** An order exists before it is paid, so that only the provider's word makes it one. */
const askShop: Ask<PlacedOrder> = async (attempt, page) => {
  const { answer, bill, code, guid, isOrdered } = attempt;
  if (isOrdered || !bill || bill.paymentMethod === PaymentMode.cod) return askForOrder(attempt);
  const reply = answer && (await readReply(answer, bill).catch(unlessUnpaid));
  if (!reply) return undefined;
  // The bag of a guest who signs in is gone, too, though nobody has paid for it.
  const ordered = isAccepted(reply) ? await askForOrder(attempt) : undefined;
  if (ordered) return ordered;
  const record = await findRecord(VellsClient.getInstance(), code);
  return report({ bill, guid }, reply, { code, ...record }, page);
};

type End = { order: PlacedOrder } | { refusal: string } | undefined;

/**
 * Makes an order of the bag and pays for it in the way that was chosen; a card comes from its form. Gives the order, why
 * it was not paid, or nothing when the shopper has turned back. The next attempt makes a new order.
 */
export const placeOrderMerakChainActionCreator = onlyOnce((dispatch: Dispatch, { card }: { card?: MerakCard } = {}) =>
  whilePaying(async (): Promise<End> => {
    const bag = readBag();
    // Its answer doesn't name what was ordered.
    const order = { ...(await createOrder(bag)), entries: bag.entries };
    const bill = billOf(order, bag);
    const attempt = { guid: bag.guid, bag: bag.print, code: bill.orderId, bill };
    const isCash = bill.paymentMethod === PaymentMode.cod;
    try {
      const placed = await payOnce(
        attempt,
        async (page) =>
          isCash
            ? agreeOnCash(attempt, order)
            : report(attempt, await payWithProvider(paymentFor(bill, bag, card), bag.guid, page), order, page),
        askShop,
      );
      await leaveBag(dispatch, attempt, placed);
      return { order: placed };
    } catch (failure) {
      const error = createAdyenError(failure);
      if (error.errorType === 'TransactionCancelled') return undefined;
      if (isCash) throw error;
      return { refusal: error.uiMessage };
    }
  }),
);

export const settlePaymentMerakChainActionCreator = settlesBy(askShop);
export const returnToBankMerakChainActionCreator = returnsBy(askBank, askShop);
export const forgetPaymentMerakChainActionCreator = forgetsBy(({ answer, bill, guid }) => {
  // What the provider has accepted has not failed.
  if (bill && !answer?.resultCode) giveUp({ bill, guid });
});
