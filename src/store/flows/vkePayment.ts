import pick from 'lodash/pick';
import { createAdyenError, handleAdyenAction, isPaymentCancelled } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { singleFlight } from '@/core/waiting';
import { vkeDataSource } from '@/data';
import {
  type FindPaidOrder,
  payOnce,
  rethrowAsUnpaid,
  rethrowIfUnpaid,
  visitBank,
  waitForBank,
  waitUpToTenSeconds,
} from '@/data/openPayment';
import type { BankAnswer, BankPage, PaymentRecord } from '@/data/paymentRecord';
import { findPaidOrder, readPlacedOrder } from '@/data/placedOrders';
import type { AdyenCardInfo, AvailablePayments } from '@/data/vke/adyen';
import { env } from '@/env';
import { cards, type PaymentFormResult } from '@/platform/payments';
import type { CardPaymentReply } from '@/records/europe';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { requestResult } from '../selectors';
import { cartActionCreators } from '../slices/cart';
import { paymentInfosActionCreators } from '../slices/member';
import { getState } from '../state';
import { getBagFingerprint } from './bagComparison';
import { clearOrderedBag, createReturnToBankFlow, createSettlePaymentFlow, pickBankAnswer } from './lastOrder';

export const fetchPaymentInfosVKEAction = flow({
  request: paymentInfosActionCreators.fetchPaymentInfos,
  call: () => vkeDataSource.user.fetchPaymentInfos(),
  data: (cards) => cards,
});

const request = cartActionCreators.placeAdyenOrder;

/** The form fields that the shop accepts. The form also returns others, such as the amount, in its own format. */
const cardFields = [
  ...(['type', 'encryptedCardNumber', 'encryptedExpiryYear', 'encryptedExpiryMonth'] as const),
  ...(['encryptedSecurityCode', 'threeDS2SdkVersion', 'storePaymentMethod', 'issuer'] as const),
];

/** On Android the values of the form are nested one or two levels deeper. */
const readCardForm = ({ mPaymentComponentData: data, ...otherFields }: PaymentFormResult): AdyenCardInfo =>
  pick({ ...data?.paymentMethod, ...data, ...otherFields }, cardFields);

/**
 * The payment methods for which the provider has a form. Bancontact's form always needs the same data, so the app does
 * not look for it in the available payment methods.
 */
type FormType = 'scheme' | 'bcmc' | 'ideal' | 'eps';
const bancontactMethod = { type: 'bcmc', name: 'Bancontact', details: [] };
const findMethod = (form: FormType, { paymentMethods }: Partial<AvailablePayments>) =>
  form === 'bcmc' ? bancontactMethod : paymentMethods?.find(({ type }) => type === form);

/**
 * Opens the payment provider's form. Resolves to false if the form returns nothing to pay with, and rejects if the
 * shopper closes it.
 */
export async function setAdyenCardInfoChainActionCreator(
  dispatch: Dispatch,
  form: FormType,
  available: Partial<AvailablePayments> = {},
) {
  request.init(dispatch);
  const { clientKey, environment } = env.app.adyen;
  const { value = 0, currencyIso: currencyCode = 'EUR' } = getState().cart.data.totalPriceWithTax ?? {};
  const countryCode = VellsClient.getInstance().getAppCountry();
  const amount = { currencyCode, value: Math.round(value * 100), countryCode };
  const method = findMethod(form, available) ?? { type: form };
  const card = readCardForm(await cards.handleComponent(clientKey, environment, method, amount));
  if (card.storePaymentMethod === undefined) return false;
  cartActionCreators.setAdyenCardInfo(dispatch, card);
  return card;
}

type Reply = Partial<CardPaymentReply>;

/** Sends the bank's answer to the shop. Only payments without a card have a `paymentMethod`. */
function sendBankAnswer({ paymentMethod, paymentData = '', ...answer }: BankAnswer): Promise<Reply> {
  const { MD = '', PaRes = '', redirectResult, payload = '' } = answer;
  const { adyenHostedPaymentPagePaymentDetails, fetchAdyenPaymentDetails3DS } = vkeDataSource.adyen;
  return paymentMethod
    ? adyenHostedPaymentPagePaymentDetails({ paymentMethod, redirectResult, paymentData, payload })
    : fetchAdyenPaymentDetails3DS({ MD, PaRes, paymentData });
}

async function requestBankAnswer({ known: _known, ...action }: BankPage): Promise<BankAnswer> {
  const result = await handleAdyenAction(action);
  if (!result) throw new Error('The bank has not answered');
  return pickBankAnswer(result);
}

const payOnBankPage = async (record: PaymentRecord, bankPage: BankPage): Promise<Reply> =>
  sendBankAnswer(await visitBank(record, bankPage, requestBankAnswer, findPaidOrder));

/** Answers the security checks of the shopper's bank (3D Secure) until none is left. */
async function passSecurityChecks(record: PaymentRecord, reply: Reply): Promise<Reply> {
  const { status, issueUrl: url, paymentData, fingerPrintToken, challengeToken } = reply;
  const ask = async (type: string, token?: string) => {
    const visit = requestBankAnswer({ type, token, paymentData, paymentMethodType: 'scheme' });
    // The fingerprint check opens no page that the shopper could leave, so a press on the payment button during this
    // check is a double press. If the check hangs, the shopper can pay again after ten seconds.
    if (type === 'threeDS2Fingerprint') await waitUpToTenSeconds(visit);
    const bankAnswer = await waitForBank(visit);
    const fingerPrintResult = bankAnswer['threeds2.fingerprint'];
    const challengeResult = bankAnswer['threeds2.challengeResult'];
    const answer = { fingerPrintResult, challengeResult, paymentData };
    return passSecurityChecks(record, await vkeDataSource.adyen.fetchAdyenPaymentDetails3DS2(answer));
  };
  if (status === 'REDIRECTSHOPPER')
    return passSecurityChecks(
      record,
      await payOnBankPage(record, { url, paymentData, type: 'redirect', known: { paymentData } }),
    );
  if (status === 'IDENTIFYSHOPPER') return ask('threeDS2Fingerprint', fingerPrintToken);
  if (status === 'CHALLENGESHOPPER') return ask('threeDS2Challenge', challengeToken);
  return reply;
}

/** A reply without an order code means that nothing was paid. */
async function readOrder({ orderCode }: Reply): Promise<PlacedOrder> {
  if (!orderCode) throw createAndLogVellsError({ devNote: 'The shop names no order', errorType: 'PaymentFailed' });
  return readPlacedOrder(VellsClient.getInstance(), orderCode);
}

/**
 * Looks for the order first: the shop may have processed the bank's answer before, and does not accept it a second
 * time.
 */
const findOrCompleteOrder: FindPaidOrder<PlacedOrder> = async (attempt) => {
  const order = await findPaidOrder(attempt);
  if (order || !attempt.answer) return order;
  const reply = await sendBankAnswer(attempt.answer).catch(rethrowIfUnpaid);
  return reply && readOrder(reply);
};

/**
 * Pays, and resolves to the order. Resolves to false if the payment was cancelled or refused, or if its outcome is
 * unknown.
 */
async function payAndReadOrder(
  dispatch: Dispatch,
  pay: (record: PaymentRecord) => Promise<Reply>,
): Promise<PlacedOrder | false> {
  const { data } = getState().cart;
  const { allocatedOrderNumber: code = '', guid = '' } = data;
  const attempt = { guid, code, bag: getBagFingerprint(data) };
  request.start(dispatch);
  try {
    const order = await payOnce(attempt, async (record) => readOrder(await pay(record)), findOrCompleteOrder);
    if (order.allocatedOrderNumber) await clearOrderedBag(dispatch, attempt, order);
    request.done(dispatch);
    return order;
  } catch (failure) {
    if (isPaymentCancelled(failure)) request.done(dispatch);
    else request.fail(dispatch, createAdyenError(failure));
    return false;
  }
}

/**
 * Pays with a new card, or with a saved one and its encrypted security code. Resolves to false if there is no order.
 */
export const placeAdyenOrderChainActionCreator = singleFlight(
  async (dispatch: Dispatch, card: AdyenCardInfo, saved?: PaymentInfo): Promise<PlacedOrder | false> => {
    const order = await payAndReadOrder(dispatch, async (record) =>
      passSecurityChecks(record, await vkeDataSource.adyen.adyenPlaceOrder(card, saved)),
    );
    if (order) return order;
    // Only a refused card is cleared. After cancelling at the bank, or if the shop was down or had too little stock, the
    // shopper can try again with the same card.
    const error = requestResult(getState(), 'cart', 'placeAdyenOrder')?.error as VellsException | undefined;
    if (error && error.errorType !== 'PaymentUnsettled' && error.errorType !== 'OutOfStock') {
      cartActionCreators.setAdyenCardInfo(dispatch, undefined);
      cartActionCreators.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    }
    return false;
  },
);

/** Pays on the page of a bank or another company. Resolves to false if there is no order. */
export const placeAdyenHostedPaymentPageOrderChainActionCreator = singleFlight(
  (dispatch: Dispatch, billing: AdyenCardInfo, paymentMethod: string): Promise<PlacedOrder | false> =>
    payAndReadOrder(dispatch, async (record) => {
      const { adyenHostedPaymentPagePlaceOrder } = vkeDataSource.adyen;
      const reply = await adyenHostedPaymentPagePlaceOrder({ ...billing, paymentMethod }).catch(rethrowAsUnpaid);
      const { location: url, paymentData, paymentMethod: paymentMethodType } = reply;
      const payment = { paymentMethod, paymentData };
      return payOnBankPage(record, { paymentMethodType, url, method: 'GET', type: 'redirect', known: payment });
    }),
);

export const settlePaymentVKEChainActionCreator = createSettlePaymentFlow(findOrCompleteOrder);
export const returnToBankVKEChainActionCreator = createReturnToBankFlow(requestBankAnswer, findOrCompleteOrder);
