import pick from 'lodash/pick';
import { adyenReturnUrl, createAdyenError, handleAdyenAction } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { isRecord } from '@/core/isRecord';
import { onlyOnce } from '@/core/waiting';
import { vkeDataSource } from '@/data';
import { findOrder, mayHaveOrdered, readPlacedOrder } from '@/data/placement';
import type { AdyenCardInfo, AvailablePayments } from '@/data/vke/adyen';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { links } from '@/platform/links';
import { type CardState, cards } from '@/platform/payments';
import type { CardPaymentReply } from '@/records/europe';
import type { PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { paymentInfosActionCreators } from '../slices/member';
import { getState } from '../state';
import { settleVisit, visitBank } from './atTheBank';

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
export async function finishOrder(dispatch: Dispatch, code: string): Promise<PlacedOrder> {
  const { allocatedOrderNumber } = getState().cart.data;
  const order = await readPlacedOrder(VellsClient.getInstance(), code).catch(() => ({ code, allocatedOrderNumber }));
  if (order.allocatedOrderNumber) cartActionCreators.init(dispatch);
  return order;
}

const noAnswer = () => new Error('The bank has not answered');

/** What the shopper's bank wants to know before it pays, until it wants to know nothing more. */
async function answerBank(reply: CardPaymentReply): Promise<CardPaymentReply> {
  const { status, issueUrl, paymentData, fingerPrintToken, challengeToken } = reply;
  const { fetchAdyenPaymentDetails3DS, fetchAdyenPaymentDetails3DS2 } = vkeDataSource.adyen;
  if (status === 'REDIRECTSHOPPER') {
    const result = await handleAdyenAction({ url: issueUrl, paymentData, type: 'redirect' });
    if (!result) throw noAnswer();
    const { PaRes = '', MD = '' } = result;
    return answerBank(await fetchAdyenPaymentDetails3DS({ PaRes, MD, paymentData: paymentData ?? '' }));
  }
  if (status !== 'IDENTIFYSHOPPER' && status !== 'CHALLENGESHOPPER') return reply;
  const isChallenge = status === 'CHALLENGESHOPPER';
  const result = await handleAdyenAction({
    token: isChallenge ? challengeToken : fingerPrintToken,
    paymentData,
    type: isChallenge ? 'threeDS2Challenge' : 'threeDS2Fingerprint',
    paymentMethodType: 'scheme',
  });
  if (!result || !paymentData) throw noAnswer();
  const answer = isChallenge
    ? { challengeResult: result['threeds2.challengeResult'] }
    : { fingerPrintResult: result['threeds2.fingerprint'] };
  return answerBank(await fetchAdyenPaymentDetails3DS2({ ...answer, paymentData }));
}

const requireOrder = (orderCode?: string) => {
  if (!orderCode) throw new Error('The payment was refused');
  return orderCode;
};

/** Whoever turns back gets no message. */
function report(dispatch: Dispatch, failure: unknown) {
  const error = createAdyenError(failure);
  // Pages of other companies say so by a code, in whatever words.
  const hasTurnedBack = error.errorType === 'TransactionCancelled' || (isRecord(failure) && failure.code === 'cancel');
  if (hasTurnedBack) request.done(dispatch);
  else request.fail(dispatch, error);
}

/** With a new card, or with a saved one and its enciphered security code. False when nothing was paid. */
export const placeAdyenOrderChainActionCreator = onlyOnce(
  async (dispatch: Dispatch, card: AdyenCardInfo, saved?: PaymentInfo): Promise<PlacedOrder | false> => {
    request.start(dispatch);
    try {
      const { orderCode } = await answerBank(await vkeDataSource.adyen.adyenPlaceOrder(card, saved));
      const order = await finishOrder(dispatch, requireOrder(orderCode));
      request.done(dispatch);
      return order;
    } catch (failure) {
      cartActionCreators.setAdyenCardInfo(dispatch, undefined);
      cartActionCreators.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
      report(dispatch, failure);
      return false;
    }
  },
);

/** The shopper pays on the page of a bank or of another company. False when nothing was paid. */
export const placeAdyenHostedPaymentPageOrderChainActionCreator = onlyOnce(
  async (dispatch: Dispatch, billing: AdyenCardInfo, paymentMethod: string): Promise<PlacedOrder | false> => {
    request.start(dispatch);
    try {
      const { adyenHostedPaymentPagePlaceOrder, adyenHostedPaymentPagePaymentDetails } = vkeDataSource.adyen;
      const page = await adyenHostedPaymentPagePlaceOrder({ ...billing, paymentMethod });
      const { paymentData } = page;
      const result = await visitBank({ paymentMethod, paymentData }, () =>
        handleAdyenAction({
          paymentMethodType: page.paymentMethod,
          url: page.location,
          method: 'GET',
          type: 'redirect',
        }),
      );
      if (!result) throw noAnswer();
      const { redirectResult, payload = '' } = result;
      const paid = await adyenHostedPaymentPagePaymentDetails({ paymentMethod, redirectResult, paymentData, payload });
      const order = await finishOrder(dispatch, requireOrder(paid.orderCode));
      request.done(dispatch);
      return order;
    } catch (failure) {
      report(dispatch, failure);
      return false;
    }
  },
);

/**
 * The app was ended while the shopper paid on a page. Either the shop has heard of it from the bank, or the page has led
 * back with its answer and so started the app. Without one the shopper has to know that he has not ordered.
 */
export const settlePaymentVKEChainActionCreator = (dispatch: Dispatch) =>
  settleVisit(async ({ guid, paymentMethod, paymentData }) => {
    const { data } = getState().cart;
    if (guid !== data.guid) {
      const order = await findOrder(VellsClient.getInstance(), guid);
      return order && { order };
    }
    const refused = { refusal: tr.string(trKeys.Checkout.PAYMENT_ERROR) };
    const link = (await links.initial()) ?? '';
    const redirectResult = new URLSearchParams(link.split('?')[1]).get('redirectResult');
    if (!link.startsWith(adyenReturnUrl()) || !redirectResult) return refused;
    const answer = { paymentMethod, redirectResult, paymentData, payload: '' };
    const paid = await vkeDataSource.adyen.adyenHostedPaymentPagePaymentDetails(answer).catch((error) => {
      if (mayHaveOrdered(error)) throw error;
      return undefined;
    });
    return paid?.orderCode ? { order: await finishOrder(dispatch, paid.orderCode) } : refused;
  });
