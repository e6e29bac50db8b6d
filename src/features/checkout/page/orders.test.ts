import { vellsDataSource } from '@/data';
import { home, member, shortenPauses } from '@/data/testing';
import { stage } from '@/platform/stage';
import { actionCreators, chainActionCreators } from '@/store';
import { withStore } from '@/store/testing';
import type { CheckoutTools } from '../editions/types';
import { readCheckout } from '../model/checkout';
import { exchangeCardForToken } from '../payments/vka/cards';
import { openTestCheckout } from './testing';

// After a payment with unknown outcome, the next press on the order button asks whether to go back to that payment or
// to pay again. `false` means: pay again.
jest.mock('@/ui/popups', () => ({ ...jest.requireActual('@/ui/popups'), showChoicePopup: async () => false }));

const { dispatch, getState, next, reset } = withStore();
const { cart, giftCard, orderHistory } = chainActionCreators();
const shirtCode = '10037000602830';
const roundCount = 200;

/** A fixed seed creates the same orders in every run, so that a fault can be reproduced. */
let seed = 1;
function pickRandomItem<Item>(items: readonly Item[]): Item {
  seed = (seed * 48271) % 2147483647;
  return items[seed % items.length] as Item;
}

const readCurrentCheckout = () => readCheckout(getState());
const tools: CheckoutTools = { dispatch, getCheckout: readCurrentCheckout, reserve: async () => {} };
const card = { number: '4111111111111111', month: '09', year: '2099', cvNumber: '123', holder: 'Sam Rivera' };

/** The payment methods, each with the request that charges the shopper. */
const testPayments = {
  express: { call: 'token/authorization', choose: async () => {} },
  newCC: {
    call: 'flex/place-order',
    choose: () => exchangeCardForToken(tools, { ...card, isSaved: false, isDefault: false, billingAddress: home }),
  },
  giftcard: {
    call: 'giftcard/place-order',
    async choose() {
      await giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000500', pin: '1234' });
      await cart.fetchCart(dispatch);
    },
  },
  apple: {
    call: 'applepay/authorize-payment',
    async choose() {
      stage.emit('device', 'change', { os: 'ios' });
      stage.scriptNextAnswer('payments', 'show', 'authorise');
    },
  },
  googlePay: {
    call: 'googlepay/authorizepayment',
    async choose() {
      stage.emit('device', 'change', { os: 'android' });
      stage.scriptNextAnswer('payments', 'show', 'authorise');
    },
  },
};
type TestPayment = keyof typeof testPayments;

/** What can go wrong with the request that charges the shopper. */
const requestFaults = {
  nothing: {},
  refused: { status: 400, body: { errors: [{ type: 'PaymentAuthorizationError' }] } },
  'out of order': { status: 500, body: {} },
  'never arrived': { drop: true },
  'answer lost': { loseAnswer: true },
  'token expired': { expiredToken: true },
  slow: { delay: 30 },
};

const countOrders = async () =>
  (await orderHistory.fetchOrderHistory(dispatch, member.username)).pagination.totalResults;

test(`${roundCount} orders with all kinds of faults: each one is placed once and confirmed, or the bag is unchanged`, async () => {
  shortenPauses();
  const { now } = Date;
  let orderCount = 0;
  let failures = 0;
  for (let round = 0; round < roundCount; round++) {
    // A shopper who reads that the outcome is still unknown tries again later, so each round begins 10 seconds after
    // the last one.
    jest.spyOn(Date, 'now').mockImplementation(() => now() + round * 10_000);
    // Resets the shop every 10 rounds, because stock and gift cards run out.
    if (round % 10 === 0) {
      await reset();
      await vellsDataSource.auth.login(member);
      orderCount = await countOrders();
    }
    stage.reset();
    actionCreators.cart.init(dispatch);
    const { entries = [] } = await cart.fetchCart(dispatch);
    if (entries.length === 0) await cart.addCartItem(dispatch, { variantCode: shirtCode, quantity: 1 });
    const payment = pickRandomItem(Object.keys(testPayments) as TestPayment[]);
    const fault = pickRandomItem(Object.keys(requestFaults) as (keyof typeof requestFaults)[]);
    const story = `round ${round}: ${payment}, ${fault}`;

    const testCheckout = await openTestCheckout(dispatch);
    await testPayments[payment].choose();
    if (payment !== 'newCC') actionCreators.cart.selectPaymentMode(dispatch, payment);
    const { allocatedOrderNumber: code = '', guid, entries: entriesBefore } = getState().cart.data;
    await next({ route: `* *${testPayments[payment].call}`, ...requestFaults[fault] });
    const secret = payment === 'express' ? { cvNumber: '123' } : undefined;
    await Promise.all(Array.from({ length: pickRandomItem([1, 2, 3]) }, () => testCheckout.order(secret)));

    const placed = await vellsDataSource.order.fetchOrder({ code }).catch(() => undefined);
    const confirmed = testCheckout.dismiss.mock.calls.map(([{ completed, value }]) => completed && value.order.code);
    if (placed) {
      orderCount += 1;
      expect([story, confirmed]).toEqual([story, [placed.code]]);
      expect(getState().cart.data).toEqual({});
    } else {
      failures += 1;
      expect([story, confirmed, Boolean(testCheckout.view().refusal)]).toEqual([story, [], true]);
      const bag = await cart.fetchCart(dispatch);
      expect([story, bag.guid, bag.entries?.length]).toEqual([story, guid, entriesBefore?.length]);
    }
    testCheckout.close();
    expect([story, await countOrders()]).toEqual([story, orderCount]);
  }
  expect(failures).toBeGreaterThan(roundCount / 5);
}, 300_000);
