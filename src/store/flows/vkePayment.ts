import pick from 'lodash/pick';
import { createAdyenError, handleAdyenAction, hasTurnedBack } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { onlyOnce } from '@/core/waiting';
import { vkeDataSource } from '@/data';
import type { BankAnswer, BankPage, LedgerPage } from '@/data/ledger';
import { type Ask, atBank, noPage, payOnce, unlessUnpaid, visitBank } from '@/data/openPayment';
import { askForOrder, readPlacedOrder } from '@/data/placement';
import type { AdyenCardInfo, AvailablePayments } from '@/data/vke/adyen';
import { env } from '@/env';
import { type CardState, cards } from '@/platform/payments';
import type { CardPaymentReply } from '@/records/europe';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { requestResult } from '../selectors';
import { cartActionCreators } from '../slices/cart';
import { paymentInfosActionCreators } from '../slices/member';
import { getState } from '../state';
import { leaveBag, returnsBy, settlesBy, wordsOf } from './lastOrder';
import { printOf } from './shownBag';

export const fetchPaymentInfosVKEAction = flow({
  request: paymentInfosActionCreators.fetchPaymentInfos,
  call: () => vkeDataSource.user.fetchPaymentInfos(),
  data: (cards) => cards,
});

const request = cartActionCreators.placeAdyenOrder;

/** What the shop wants of the form. It tells more, such as the amount, in a shape of its own. */
const cardFields = [
  ...(['type', 'encryptedCardNumber', 'encryptedExpiryYear', 'encryptedExpiryMonth'] as const),
  ...(['encryptedSecurityCode', 'threeDS2SdkVersion', 'storePaymentMethod', 'issuer'] as const),
];

/** On Android the form's answer lies one or two levels deeper. */
const answerOf = ({ mPaymentComponentData: data, ...answer }: CardState): AdyenCardInfo =>
  pick({ ...data?.paymentMethod, ...data, ...answer }, cardFields);

/** What the payment provider has a form for. Bancontact's is always the same, so that no method of the bag is needed. */
type Form = 'scheme' | 'bcmc' | 'ideal' | 'eps';
const bancontact = { type: 'bcmc', name: 'Bancontact', details: [] };
const methodFor = (form: Form, { paymentMethods }: Partial<AvailablePayments>) =>
  form === 'bcmc' ? bancontact : paymentMethods?.find(({ type }) => type === form);

/**
 * Has the shopper fill in the payment provider's form. False when the form gives nothing to pay with; it fails when the
 * shopper closes it.
 */
export async function setAdyenCardInfoChainActionCreator(
  dispatch: Dispatch,
  form: Form,
  available: Partial<AvailablePayments> = {},
) {
  request.init(dispatch);
  const { clientKey, environment } = env.app.adyen;
  const { value = 0, currencyIso: currencyCode = 'EUR' } = getState().cart.data.totalPriceWithTax ?? {};
  const countryCode = VellsClient.getInstance().getAppCountry();
  const amount = { currencyCode, value: Math.round(value * 100), countryCode };
  const method = methodFor(form, available) ?? { type: form };
  const card = answerOf(await cards.handleComponent(clientKey, environment, method, amount));
  if (card.storePaymentMethod === undefined) return false;
  cartActionCreators.setAdyenCardInfo(dispatch, card);
  return card;
}

type Reply = Partial<CardPaymentReply>;

/** Pages on which he pays without a card have a payment method. */
function tellShop({ paymentMethod, paymentData = '', ...said }: BankAnswer): Promise<Reply> {
  const { MD = '', PaRes = '', redirectResult, payload = '' } = said;
  const { adyenHostedPaymentPagePaymentDetails, fetchAdyenPaymentDetails3DS } = vkeDataSource.adyen;
  return paymentMethod
    ? adyenHostedPaymentPagePaymentDetails({ paymentMethod, redirectResult, paymentData, payload })
    : fetchAdyenPaymentDetails3DS({ MD, PaRes, paymentData });
}

async function hearBank({ known: _known, ...action }: BankPage): Promise<BankAnswer> {
  const result = await handleAdyenAction(action);
  if (!result) throw new Error('The bank has not answered');
  return wordsOf(result);
}

const askBank = async (page: LedgerPage, bankPage: BankPage): Promise<Reply> =>
  tellShop(await visitBank(page, bankPage, hearBank));

/** What the shopper's bank wants to know before it pays, until it wants to know nothing more. */
async function answerBank(page: LedgerPage, reply: Reply): Promise<Reply> {
  const { status, issueUrl: url, paymentData, fingerPrintToken, challengeToken } = reply;
  const ask = async (type: string, token?: string) => {
    const said = await atBank(hearBank({ type, token, paymentData, paymentMethodType: 'scheme' }));
    const fingerPrintResult = said['threeds2.fingerprint'];
    const challengeResult = said['threeds2.challengeResult'];
    const answer = { fingerPrintResult, challengeResult, paymentData };
    return answerBank(page, await vkeDataSource.adyen.fetchAdyenPaymentDetails3DS2(answer));
  };
  if (status === 'REDIRECTSHOPPER')
    return answerBank(page, await askBank(page, { url, paymentData, type: 'redirect', known: { paymentData } }));
  if (status === 'IDENTIFYSHOPPER') return ask('threeDS2Fingerprint', fingerPrintToken);
  if (status === 'CHALLENGESHOPPER') return ask('threeDS2Challenge', challengeToken);
  return reply;
}

/** An answer without an order says that nothing was paid. */
async function readOrder({ orderCode }: Reply): Promise<PlacedOrder> {
  if (!orderCode) throw createAndLogVellsError({ devNote: 'The shop names no order', errorType: 'PaymentFailed' });
  return readPlacedOrder(VellsClient.getInstance(), orderCode);
}

/** The shop may have listened to the bank's answer before, and knows nothing of it any more. */
const askShop: Ask<PlacedOrder> = async (attempt) => {
  const order = await askForOrder(attempt);
  if (order || !attempt.answer) return order;
  const reply = await tellShop(attempt.answer).catch(unlessUnpaid);
  return reply && readOrder(reply);
};

/** False when nothing was paid. */
async function place(dispatch: Dispatch, pay: (page: LedgerPage) => Promise<Reply>): Promise<PlacedOrder | false> {
  const { data } = getState().cart;
  const { allocatedOrderNumber: code = '', guid = '' } = data;
  const attempt = { guid, code, bag: printOf(data) };
  request.start(dispatch);
  try {
    const order = await payOnce(attempt, async (page) => readOrder(await pay(page)), askShop);
    if (order.allocatedOrderNumber) await leaveBag(dispatch, attempt, order);
    request.done(dispatch);
    return order;
  } catch (failure) {
    if (hasTurnedBack(failure)) request.done(dispatch);
    else request.fail(dispatch, createAdyenError(failure));
    return false;
  }
}

/** With a new card, or with a saved one and its enciphered security code. False when nothing was paid. */
export const placeAdyenOrderChainActionCreator = onlyOnce(
  async (dispatch: Dispatch, card: AdyenCardInfo, saved?: PaymentInfo): Promise<PlacedOrder | false> => {
    const order = await place(dispatch, async (page) =>
      answerBank(page, await vkeDataSource.adyen.adyenPlaceOrder(card, saved)),
    );
    if (order) return order;
    // Only a refused card makes room for another one. Who has turned back at his bank, or found the shop down, may press
    // again.
    const error = requestResult(getState(), 'cart', 'placeAdyenOrder')?.error as VellsException | undefined;
    if (error && error.errorType !== 'PaymentUnsettled') {
      cartActionCreators.setAdyenCardInfo(dispatch, undefined);
      cartActionCreators.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    }
    return false;
  },
);

/** The shopper pays on the page of a bank or of another company. False when nothing was paid. */
export const placeAdyenHostedPaymentPageOrderChainActionCreator = onlyOnce(
  (dispatch: Dispatch, billing: AdyenCardInfo, paymentMethod: string): Promise<PlacedOrder | false> =>
    place(dispatch, async (page) => {
      const { adyenHostedPaymentPagePlaceOrder } = vkeDataSource.adyen;
      const reply = await adyenHostedPaymentPagePlaceOrder({ ...billing, paymentMethod }).catch(noPage);
      const { location: url, paymentData, paymentMethod: paymentMethodType } = reply;
      const known = { paymentMethod, paymentData };
      return askBank(page, { paymentMethodType, url, method: 'GET', type: 'redirect', known });
    }),
);

export const settlePaymentVKEChainActionCreator = settlesBy(askShop);
export const returnToBankVKEChainActionCreator = returnsBy(hearBank, askShop);
