import { createAdyenError } from '@/commerce/adyen';
import { PaymentMode, PaymentStatus } from '@/commerce/payment';
import { removeMultiSpaces } from '@/commerce/text';
import { VellDTO } from '@/commerce/vellDto';
import { VellsClient } from '@/core/client';
import { onlyOnce } from '@/core/waiting';
import { merakDataSource } from '@/data';
import {
  type Attempt,
  atWork,
  type Bill,
  type LedgerPage,
  mayStillPay,
  openLedger,
  whilePaying,
  withAnswer,
  withoutAnswer,
} from '@/data/ledger';
import type { ReservedEntry } from '@/data/merak/checkout';
import type { MerakCard } from '@/data/merak/payments';
import { findOrder, findOrderBeforeRefusal, isUnheard } from '@/data/placement';
import { tr, trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import type { PaymentReply } from '@/records/india';
import type { Order } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { getState } from '../state';
import { type End, returnsBy, settleAfterFailure, settlesBy, stillOpen, writeEnd } from './lastOrder';
import {
  agreeOnCash,
  askBank,
  giveUp,
  isAccepted,
  isAnswerTo,
  isPaid,
  type PaymentRequest,
  type Purchase,
  payWithProvider,
  replyOf,
  reportReply,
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

const billOf = (order: Order, { paymentMode, total }: Bag): Bill => ({
  amount: order.totalPriceWithTax?.value ?? total,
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

const said = (order: Order, { paymentMethod }: Partial<Bill>, { resultCode }: PaymentReply): End =>
  paymentMethod === PaymentMode.cod
    ? { order: { ...order, paymentMethod } }
    : { order: { ...order, paymentResponse: resultCode } };

const refused = () => ({ refusal: tr.string(trKeys.Error.PAYMENTFAILED) });

/** What the provider says of this order. */
async function replyTo(attempt: Attempt): Promise<PaymentReply | undefined> {
  const { answer, bill } = attempt;
  if (answer?.resultCode) return { resultCode: answer.resultCode, pspReference: answer.pspReference };
  if (!answer?.redirectResult) return undefined;
  const reply = await merakDataSource.adyen.adyenOrderStatus(answer.redirectResult).catch((error) => {
    if (isUnheard(error, attempt)) throw error;
    return undefined;
  });
  return reply && isAnswerTo(bill, reply) ? reply : undefined;
}

/** Guests have to know the name of the bag. */
async function findBilled(
  { bill, guid }: Pick<Attempt, 'bill' | 'guid'>,
  find = findOrder,
): Promise<Order | undefined> {
  const client = VellsClient.getInstance();
  return (bill && (await find(client, bill.orderId))) ?? find(client, guid);
}

/** The money has gone: whoever looks next tells the shop, which may have heard of it from nobody else. */
async function tellPaid(
  order: Order,
  { page, ...paid }: Omit<Attempt, 'step'> & Pick<Purchase, 'bill' | 'page'>,
  reply: PaymentReply,
): Promise<End> {
  const { resultCode, pspReference } = reply;
  // The shop gets its time to listen once.
  const answered = paid.answer?.resultCode ? paid : withAnswer(paid, { resultCode, pspReference });
  await page.write({ ...answered, step: 'answered' });
  await reportReply(answered, reply);
  return said(order, paid.bill, reply);
}

/** What the provider says, if the bank has answered; otherwise what the shop has heard from it. */
async function askShop(attempt: Attempt, page: LedgerPage): Promise<End> {
  const { bill, guid, step } = attempt;
  let failure: unknown;
  const reply = await replyTo(attempt).catch((error) => {
    failure = error;
    return undefined;
  });
  if (reply && !isAccepted(reply)) await page.write(withoutAnswer(attempt));
  const outcomeOf = (order: Order) => {
    const known = replyOf(order);
    if (!reply || !isAccepted(reply)) return known;
    // A payment may have moved on since the bank was asked, or the shop hears of that late: it listens to what it knows.
    // One that has gone through after it had failed gets its time to be heard. After that no order comes of it.
    const isAwaited = reply.resultCode === PaymentStatus.authorised && (attempt.unheardUntil ?? 0) > Date.now();
    const isKnown = isPaid(order) || (order.paymentStatus === 'Failed' && !isAwaited);
    return isKnown ? { ...reply, ...known } : reply;
  };
  const isHeard = !bill || step === 'ordered' || bill.paymentMethod === PaymentMode.cod;
  let order = await findBilled(attempt);
  // Where the provider does not answer, the shop may have heard of the payment all the same.
  if (failure && !(order && isPaid(order))) throw failure;
  if (order && !isAccepted(outcomeOf(order))) {
    if (!reply && order.paymentStatus !== 'Failed' && mayStillPay(attempt)) throw stillOpen(attempt);
    if (!isHeard) await giveUp({ guid, bill });
    // He may have paid just before.
    order = await findBilled(attempt);
  }
  if (!order) return undefined;
  const outcome = outcomeOf(order);
  if (!isAccepted(outcome)) return step === 'begun' || reply?.resultCode === 'Cancelled' ? undefined : refused();
  return isHeard ? said(order, bill ?? {}, outcome) : tellPaid(order, { ...attempt, bill, page }, outcome);
}

async function payFor(order: Order, purchase: Purchase, bag: Bag, card?: MerakCard): Promise<End> {
  const { bill } = purchase;
  if (bill.paymentMethod === PaymentMode.cod) {
    await agreeOnCash(purchase);
    return said(order, bill, replyOf(order));
  }
  // An earlier attempt may have been paid without anybody hearing of it.
  const reply = isPaid(order) ? replyOf(order) : await payWithProvider(paymentFor(bill, bag, card), purchase);
  if (isAccepted(reply)) return tellPaid(order, purchase, reply);
  await reportReply(purchase, reply);
  // What was sent twice by the connection itself may have been paid the first time.
  const now = await findBilled(purchase, findOrderBeforeRefusal);
  return now && isPaid(now) ? tellPaid(now, purchase, replyOf(now)) : refused();
}

/**
 * Makes an order of the bag and pays for it in the way that was chosen; a card comes from its form. Gives the order, why
 * it was not paid, or nothing when the shopper has turned back. The next attempt makes a new order.
 */
export const placeOrderMerakChainActionCreator = onlyOnce((dispatch: Dispatch, { card }: { card?: MerakCard } = {}) =>
  whilePaying(async (): Promise<End> => {
    const bag = readBag();
    const order = await createOrder(bag);
    const page = await openLedger(VellsClient.getInstance());
    // One that was paid on another phone is for the bag as it was then: what he has put in since is kept.
    const bought = isPaid(order) ? 'paid before' : bag.print;
    const purchase = { guid: bag.guid, bag: bought, bill: billOf(order, bag), page };
    await page.write(atWork(purchase));
    try {
      return await writeEnd(dispatch, page, purchase, await payFor(order, purchase, bag, card));
    } catch (failure) {
      // A page can be closed with the money already gone.
      const end = await settleAfterFailure(failure, dispatch, page, askShop);
      if (end && 'order' in end) return end;
      const error = createAdyenError(failure);
      if (error.errorType === 'TransactionCancelled') return undefined;
      if (bag.paymentMode === PaymentMode.cod) throw error;
      return end ?? { refusal: error.uiMessage };
    }
  }),
);

export const settlePaymentMerakChainActionCreator = settlesBy(askShop);
export const returnToBankMerakChainActionCreator = returnsBy(askBank, askShop);
