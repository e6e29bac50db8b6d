import pick from 'lodash/pick';
import { createAdyenError, handleAdyenAction, hasTurnedBack } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { onlyOnce } from '@/core/waiting';
import { vkeDataSource } from '@/data';
import {
  type Attempt,
  atWork,
  type BankAnswer,
  endOfPage,
  type LedgerPage,
  mayStillPay,
  openLedger,
  orderIsMade,
  whilePaying,
  withoutAnswer,
} from '@/data/ledger';
import { isUnheard, readPlacedOrder } from '@/data/placement';
import type { AdyenCardInfo, AvailablePayments } from '@/data/vke/adyen';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { type CardState, cards, type PaymentAction } from '@/platform/payments';
import type { CardPaymentReply } from '@/records/europe';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { requestResult } from '../selectors';
import { cartActionCreators } from '../slices/cart';
import { paymentInfosActionCreators } from '../slices/member';
import { getState } from '../state';
import {
  askForOrder,
  type End,
  isUnpaid,
  orderAfter,
  returnsBy,
  settlesBy,
  stillOpen,
  visitBank,
  wordsOf,
} from './lastOrder';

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

/** The order exists and is paid: whatever keeps it from being read, it is not paid again. */
const readOrder = (code: string, allocatedOrderNumber?: string): Promise<PlacedOrder> =>
  readPlacedOrder(VellsClient.getInstance(), code).catch(() => ({ code, allocatedOrderNumber }));

export async function finishOrder(dispatch: Dispatch, code: string): Promise<PlacedOrder> {
  const order = await readOrder(code, getState().cart.data.allocatedOrderNumber);
  if (order.allocatedOrderNumber) cartActionCreators.init(dispatch);
  return order;
}

type Purchase = { page: LedgerPage; guid: string };
type Reply = Partial<CardPaymentReply>;

/** The shop takes each answer of a bank once, however often it is told. */
const hearers = {
  page: ({ paymentMethod = '', redirectResult, paymentData, payload = '' }: BankAnswer): Promise<Reply> =>
    vkeDataSource.adyen.adyenHostedPaymentPagePaymentDetails({ paymentMethod, redirectResult, paymentData, payload }),
  card: ({ MD = '', PaRes = '', paymentData = '' }: BankAnswer): Promise<Reply> =>
    vkeDataSource.adyen.fetchAdyenPaymentDetails3DS({ MD, PaRes, paymentData }),
  question: ({ paymentData, ...answer }: BankAnswer): Promise<Reply> =>
    vkeDataSource.adyen.fetchAdyenPaymentDetails3DS2({
      fingerPrintResult: answer['threeds2.fingerprint'],
      challengeResult: answer['threeds2.challengeResult'],
      paymentData,
    }),
};
type Hearer = keyof typeof hearers;
const isHearer = (name = ''): name is Hearer => Object.hasOwn(hearers, name);

async function hearBank(action: PaymentAction): Promise<BankAnswer> {
  const result = await handleAdyenAction(action);
  if (!result) throw new Error('The bank has not answered');
  return wordsOf(result);
}

/** Takes the shopper to his bank, and tells the shop what comes of it. */
async function askBank(
  { page, guid }: Purchase,
  hearer: Hearer,
  known: BankAnswer,
  action: PaymentAction,
): Promise<Reply> {
  // A question ends when it is closed, a page doesn't.
  const open = hearer === 'question' ? {} : { openUntil: endOfPage(), bankPage: action };
  return hearers[hearer](await visitBank(page, { guid, hearer, answer: known, ...open }, () => hearBank(action)));
}

/** What the shopper's bank wants to know before it pays, until it wants to know nothing more. */
async function answerBank(purchase: Purchase, reply: Reply): Promise<Reply> {
  const { status, issueUrl: url, paymentData, fingerPrintToken, challengeToken } = reply;
  const ask = async (hearer: Hearer, action: PaymentAction) =>
    answerBank(purchase, await askBank(purchase, hearer, { paymentData }, { paymentData, ...action }));
  const question = { paymentMethodType: 'scheme' };
  if (status === 'REDIRECTSHOPPER') return ask('card', { url, type: 'redirect' });
  if (status === 'IDENTIFYSHOPPER')
    return ask('question', { ...question, token: fingerPrintToken, type: 'threeDS2Fingerprint' });
  if (status === 'CHALLENGESHOPPER')
    return ask('question', { ...question, token: challengeToken, type: 'threeDS2Challenge' });
  return reply;
}

function requireOrder({ orderCode }: Reply): string {
  if (!orderCode) throw new Error('The shop names no order');
  return orderCode;
}

function report(dispatch: Dispatch, failure: unknown) {
  if (hasTurnedBack(failure)) request.done(dispatch);
  else request.fail(dispatch, createAdyenError(failure));
}

/** Without a bank's answer only the shop knows: the shopper may have closed a page on which he had paid already. */
async function askShop(attempt: Attempt, page: LedgerPage): Promise<End> {
  const { step, hearer, answer = {}, bankPage } = attempt;
  let failure: VellsException | undefined;
  if (isHearer(hearer) && Object.keys(wordsOf(answer)).length) {
    const { orderCode } = await hearers[hearer](answer).catch((error): Reply => {
      failure = error;
      return {};
    });
    if (orderCode) return { order: await readOrder(orderCode) };
    if (failure && isUnpaid(failure)) await page.write(withoutAnswer(attempt));
  }
  const end = await askForOrder(attempt);
  if (end) return end;
  if (isUnheard(failure, attempt)) throw failure;
  const isOpen = (bankPage || step === 'begun') && mayStillPay(attempt);
  if (isOpen && !(failure && isUnpaid(failure))) throw stillOpen(attempt);
  // Only at his bank could anybody refuse him.
  const isRefused = (step === 'atTheBank' || step === 'answered') && !hasTurnedBack(failure);
  return isRefused ? { refusal: tr.string(trKeys.Checkout.PAYMENT_ERROR) } : undefined;
}

/** Pays, and finds out what became of it where that is in doubt. False when nothing was paid. */
const place = (dispatch: Dispatch, pay: (purchase: Purchase) => Promise<Reply>) =>
  whilePaying(async (): Promise<PlacedOrder | false> => {
    const page = await openLedger(VellsClient.getInstance());
    const { guid = '' } = getState().cart.data;
    request.start(dispatch);
    try {
      await page.write(atWork({ guid }));
      const code = requireOrder(await pay({ page, guid }));
      await orderIsMade(page, { guid });
      const order = await finishOrder(dispatch, code);
      request.done(dispatch);
      return order;
    } catch (failure) {
      const after = await orderAfter(failure, dispatch, page, askShop).catch((unsettled) => ({ unsettled }));
      if (after && 'code' in after) {
        request.done(dispatch);
        return after;
      }
      report(dispatch, after?.unsettled ?? failure);
      return false;
    }
  });

/** With a new card, or with a saved one and its enciphered security code. False when nothing was paid. */
export const placeAdyenOrderChainActionCreator = onlyOnce(
  async (dispatch: Dispatch, card: AdyenCardInfo, saved?: PaymentInfo): Promise<PlacedOrder | false> => {
    const order = await place(dispatch, async (purchase) =>
      answerBank(purchase, await vkeDataSource.adyen.adyenPlaceOrder(card, saved)),
    );
    if (order) return order;
    // Only a refused card makes room for another one. Who has turned back at his bank, or found the shop down, may press
    // again, and as long as the payment has no end, the next press only looks for it.
    const page = await openLedger(VellsClient.getInstance());
    const error = requestResult(getState(), 'cart', 'placeAdyenOrder')?.error;
    if (error && !isAnswerLost(error) && !(await page.read())) {
      cartActionCreators.setAdyenCardInfo(dispatch, undefined);
      cartActionCreators.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    }
    return false;
  },
);

/** The shopper pays on the page of a bank or of another company. False when nothing was paid. */
export const placeAdyenHostedPaymentPageOrderChainActionCreator = onlyOnce(
  (dispatch: Dispatch, billing: AdyenCardInfo, paymentMethod: string): Promise<PlacedOrder | false> =>
    place(dispatch, async (purchase) => {
      const page = await vkeDataSource.adyen.adyenHostedPaymentPagePlaceOrder({ ...billing, paymentMethod });
      const { location: url, paymentData, paymentMethod: paymentMethodType } = page;
      const known = { paymentMethod, paymentData };
      return askBank(purchase, 'page', known, { paymentMethodType, url, method: 'GET', type: 'redirect' });
    }),
);

export const settlePaymentVKEChainActionCreator = settlesBy(askShop);
export const returnToBankVKEChainActionCreator = returnsBy(hearBank, askShop);
