/** @jest-environment <rootDir>/scripts/restartEnvironment.cjs */
import { home } from '@/data/testing';
import type { PaymentAction } from '@/platform/payments';
import {
  type App,
  type BankVisitAction,
  controlShop,
  createBankPageCase,
  expectOneOrder,
  failNextOrder,
  getBagTotal,
  hasOrdered,
  jeansCode,
  memberEmails,
  orderQueryFault,
  type PaymentCase,
  paymentCases,
  payOnBankPage,
  pressUntilOrdered,
  setBankVisits,
  shirtCode,
  startApp,
  startPaymentCase,
  startTestShop,
  unrelatedPage,
  waitForShopRecord,
} from './paymentTesting';

// The shopper closes the app or the bank's page, or loses the connection, before the order is complete. The shopper
// must pay only once, and see the order after returning to the app.

startTestShop();

test.each(Object.keys(paymentCases).filter((name) => !paymentCases[name]?.isReportedOnlyOnce))(
  'payment with %s: if the connection fails before the shop has finished, the shopper sees the order after returning',
  async (name) => {
    const { paymentCase, app, press, total } = await startPaymentCase(name);
    await failNextOrder(name, press, { loseAnswer: true, delay: 800 });
    const hasSeenOrder = hasOrdered(await press().catch(() => undefined));
    await app.returnToApp();
    await waitForShopRecord(paymentCase.isCash ? 'ordered' : 'charged');
    await app.returnToApp();
    expect(app.shownOrders).toHaveLength(hasSeenOrder ? 0 : 1);
    await expectOneOrder(app, total, paymentCase);
  },
);

function expectOrderEvent({ stage }: App, report: object) {
  const trackedEvents = stage.calls('analytics', 'track').map(({ args }) => args);
  expect(trackedEvents).toContainEqual(['Order Completed', expect.objectContaining(report)]);
}

test.each([
  ['a saved card', { bopis_order_type: 'ShipOnly' }],
  ['cash', { payment_method: 'Cash on Delivery', subtotal: expect.any(Number) }],
])(
  'payment with %s: an order that the app finds only after a lost answer is reported to analytics like any other',
  async (name, report) => {
    const { paymentCase, app, press } = await startPaymentCase(name);
    await controlShop({
      next: [
        { route: paymentCase.route, loseAnswer: true },
        { ...orderQueryFault, times: 2 },
      ],
    });
    await press().catch(() => {});
    for (let at = 0; at < 3 && !app.shownOrders.length; at++) await app.returnToApp();
    expectOrderEvent(app, report);
  },
);

test.each([
  ['cash', { payment_method: 'COD' }, ''],
  ['UPI', { payment_method: 'UPI' }, ''],
  ['a saved card', { bopis_order_type: 'Bopis' }, '1103'],
])(
  'payment with %s: an order that the app finds after a restart is reported to analytics with %j',
  async (name, report, storeId) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const first = await startApp(paymentCase);
    setBankVisits(first, []);
    if (storeId) {
      await first.flows.cart.addCartItem(first.dispatch, { variantCode: jeansCode, quantity: 1, storeId });
      const { firstName, lastName } = home;
      await first.data.cart.pickupInfo({ pickupPerson: { firstName, lastName, email: memberEmails.vka_local } });
    }
    const press = await paymentCase.prepare(first);
    void press().catch(() => {});
    await waitForShopRecord('ordered');
    const app = await startApp(paymentCase, await first.end());
    // The app loads the bag while it looks for the order.
    app.actionCreators.cart.init(app.dispatch);
    await Promise.all([app.returnToApp(), app.flows.cart.fetchCart(app.dispatch)]);
    expectOrderEvent(app, report);
  },
);

test('India: an order paid with UPI is reported as such, even if the shopper has selected a card before the app finds it', async () => {
  const { app, press } = await startPaymentCase('UPI');
  const route = 'POST */placeOrder';
  await controlShop({
    next: [
      { route, loseAnswer: true },
      { route, drop: true, times: 3 },
      { ...orderQueryFault, times: 2 },
    ],
  });
  await press().catch(() => {});
  app.actionCreators.cart.selectPaymentMode(app.dispatch, 'CREDIT_DEBIT_CARD');
  for (let at = 0; at < 3 && !app.shownOrders.length; at++) await app.returnToApp();
  expectOrderEvent(app, { payment_method: 'UPI' });
});

test.each([
  ['Google Pay', 'googlepay/updateaddress'],
  ['Google Pay', 'googlepay/authorizepayment'],
  ['Google Pay in Europe', 'googlepay/updateaddress'],
  ['Apple Pay in Europe', 'applepay/authorize-payment'],
  ['Apple Pay in Europe', '/orders/'],
])(
  'while %s waits for the answer to %s, a shopper who has left the bag and returned cannot start a second payment',
  async (name, step) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const app = await startApp(paymentCase);
    const press = await paymentCase.prepare(app);
    // The first press with Google Pay may only show a changed total, without paying.
    if (name === 'Google Pay') await press().catch(() => {});
    await controlShop({ next: { route: `*${step}*`, delay: 1000 } });
    const count = () => app.sent.filter((url) => url.includes(step)).length;
    const before = count();
    const paying = press();
    while (count() === before) await new Promise((resolve) => setTimeout(resolve, 5));
    await expect(app.mayPay()).rejects.toMatchObject({ errorType: 'PaymentUnsettled' });
    expect(hasOrdered(await paying)).toBe(true);
    expect(await app.mayPay()).toBe(true);
    await expectOneOrder(app, 0, paymentCase);
  },
);

test('if the app is closed after Apple Pay has reserved the money but before there is an order, the shopper can pay again', async () => {
  const paymentCase = paymentCases['Apple Pay'] as PaymentCase;
  const app = await startApp(paymentCase);
  const press = await paymentCase.prepare(app);
  await controlShop({ next: { route: paymentCase.route, drop: true } });
  void press().catch(() => {});
  while (!app.sent.some((url) => url.includes('applepay/place-order')))
    await new Promise((resolve) => setTimeout(resolve, 5));
  const next = await startApp(paymentCase, await app.end());
  await next.returnToApp();
  expect(next.shownOrders).toEqual([]);
  expect(await next.mayPay()).toBe(true);
  expect(next.payAgainQuestions).toHaveLength(1);
});

const hasBankPage = ([, { hasPage }]: [string, PaymentCase]) => hasPage;
const bankVisitCases = Object.entries(paymentCases)
  .filter(hasBankPage)
  .flatMap(([method]) =>
    (['pays and closes the page', 'closes the page'] as const).map((visit) => [method, visit] as const),
  );
test.each(bankVisitCases)(
  'payment with %s: the shopper %s of the bank and then tries again, and there is one charge and one order',
  async (name, visit) => {
    const { paymentCase, app, press, total } = await startPaymentCase(name, [visit]);
    // A shopper who has paid does not choose to pay again when the app asks.
    if (visit === 'pays and closes the page') app.setPayAgainChoice('is careful');
    await pressUntilOrdered(app, press);
    await expectOneOrder(app, total, paymentCase);
  },
);

const methodsWithBankPage = Object.entries(paymentCases)
  .filter(hasBankPage)
  .map(([method]) => method);

/**
 * Presses the payment button, and closes the bank's page without paying. `page` is the address of that page, where the
 * shopper can still pay.
 */
async function openAndCloseBankPage(app: App, paymentCase: PaymentCase, ...next: BankVisitAction[]) {
  const [press, pages] = [await paymentCase.prepare(app), setBankVisits(app, ['closes the page', ...next])];
  const total = getBagTotal(app);
  const { requestResult } = require('@/store') as typeof import('@/store');
  // There is no error, because the shopper has closed the page on purpose.
  expect(await press()).toBeFalsy();
  expect(requestResult(app.getState(), 'cart', 'placeAdyenOrder')?.error).toBeUndefined();
  return { page: pages[0] ?? '', press, total };
}

test.each(methodsWithBankPage)(
  'payment with %s in the bank’s app after closing the bank’s page: the next press on the payment button charges nothing',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const app = await startApp(paymentCase);
    app.setPayAgainChoice('is careful');
    const { page, press, total } = await openAndCloseBankPage(app, paymentCase);
    await payOnBankPage(page);
    await pressUntilOrdered(app, press);
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

const otherMethodByEdition = { vka_local: 'a saved card', vke_local: 'a card in Europe', merak_local: 'cash' };
test.each(methodsWithBankPage)(
  'after the shopper has closed the bank’s page of %s, no other payment starts until the shopper has decided about the first one',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const other = paymentCases[otherMethodByEdition[paymentCase.edition]] as PaymentCase;
    const app = await startApp(paymentCase);
    const { page, total } = await openAndCloseBankPage(app, paymentCase, 'cancels');
    const press = await other.prepare(app);
    app.setPayAgainChoice('closes the popup');
    expect(await app.mayPay()).toBe(false);
    app.setPayAgainChoice('is careful');
    expect(await app.mayPay()).toBe(false);
    expect(app.payAgainQuestions).toHaveLength(2);
    expect(await app.mayPay()).toBe(true);
    expect(app.payAgainQuestions).toHaveLength(2);
    await press();
    await payOnBankPage(page).catch(() => {});
    await expectOneOrder(app, total, other);
    expect(app.shownOrders).toEqual([]);
  },
);

/** Makes the shop answer with an unknown error when the app sends the bank's result. */
const unknownShopError = {
  route: 'POST *3d-adyen-response',
  status: 400,
  body: { errors: [{ type: 'StrangeError' }] },
};

test('a shopper who returns while the app is starting sees the order as soon as the app is ready', async () => {
  const { paymentCase, app, press } = await startPaymentCase('Apple Pay');
  await controlShop({ next: { route: paymentCase.route, loseAnswer: true, delay: 500 } });
  void press().catch(() => {});
  await waitForShopRecord('charged');
  const next = await startApp(paymentCase, await app.end());
  const { markAppAsReady } = next.actionCreators.appGlobal;
  for (const isReady of [false, true]) {
    markAppAsReady(next.dispatch, isReady);
    await next.returnToApp();
    expect(next.shownOrders).toHaveLength(isReady ? 1 : 0);
  }
});

test.each([
  ['the shop does not understand the result', { ...unknownShopError, times: 3 }],
  ['the shop fails', { ...unknownShopError, status: 502, times: 2 }],
  ['the connection fails for a while', { route: unknownShopError.route, drop: true, times: 3 }],
])('the shopper pays at the bank, and then %s: there is no second payment', async (_what, trouble) => {
  const { paymentCase, app, press, total } = await startPaymentCase('Bancontact');
  await controlShop({ next: trouble });
  await press();
  app.setPayAgainChoice('closes the popup');
  for (let at = 0; at < 2 && !app.shownOrders.length; at++) expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test('the shopper pays at the bank, the app restarts, and then the shop fails: there is no second payment', async () => {
  const { paymentCase, app: first, press, total } = await startPaymentCase('Bancontact');
  const link = await new Promise<string>((leave) => {
    setBankVisits(first, ['pays'], leave);
    void press();
  });
  const app = await startApp(paymentCase, await first.end(), link);
  app.setPayAgainChoice('closes the popup');
  await controlShop({ next: { ...unknownShopError, status: 502, times: 2 } });
  await app.returnToApp();
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toEqual([]);
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test.each([
  ['the bank’s page was closed', 'closes the page', {}],
  ['the shop fails', 'pays', { ...unknownShopError, status: 502, times: 2 }],
  ['the shopper has cancelled', 'cancels', {}],
] as const)('a card stays selected unless the bank refuses it: %s', async (_what, visit, trouble) => {
  const { app, press } = await startPaymentCase('Bancontact', [visit]);
  const { actionCreators, dispatch, getState } = app;
  actionCreators.cart.setAdyenCardInfo(dispatch, { type: 'bcmc', encryptedCardNumber: 'n' });
  actionCreators.cart.selectPaymentMode(dispatch, 'bcmc');
  if ('route' in trouble) await controlShop({ next: trouble });
  await press();
  expect(getState().cart).toMatchObject({ adyenCardInfo: { type: 'bcmc' }, paymentMode: 'bcmc' });
});

test('a payment with Klarna leads to an order even if several answers of the shop are lost or unreadable', async () => {
  const { paymentCase, press } = await startPaymentCase('Klarna');
  await controlShop({
    next: [
      { route: paymentCase.route, loseAnswer: true },
      { route: paymentCase.route, status: 502, body: unrelatedPage, times: 5 },
    ],
  });
  expect(hasOrdered(await press())).toBe(true);
});

test.each(['Klarna', 'UPI'])(
  'if another member signs in during a payment with %s, only the member who has paid sees the order',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const app = await startApp(paymentCase);
    const press = await paymentCase.prepare(app);
    const total = getBagTotal(app);
    setBankVisits(app, ['pays'], undefined, () => app.signIn('nina@example.com'));
    await press().catch(() => {});
    expect(await app.mayPay()).toBe(true);
    expect(app.shownOrders).toEqual([]);
    await app.signIn(memberEmails[paymentCase.edition]);
    await app.returnToApp();
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

test('if another member signs in while the app looks for a paid order, the member who has paid still sees it later', async () => {
  const { paymentCase, app, press, total } = await startPaymentCase('a card in India');
  await controlShop({ next: [{ route: paymentCase.route, drop: true, times: 2 }, orderQueryFault] });
  expect(await press()).toHaveProperty('refusal');
  await controlShop({ next: { route: paymentCase.route, delay: 300 } });
  const showingOrder = app.returnToApp();
  while (app.sent.filter((url) => url.endsWith('/payments/details')).length < 3)
    await new Promise((resolve) => setTimeout(resolve, 5));
  await app.signIn('nina@example.com');
  await showingOrder;
  expect(app.shownOrders).toEqual([]);
  await app.signIn(memberEmails[paymentCase.edition]);
  await app.returnToApp();
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test('a shopper who leaves Klarna’s page through a link is asked before the next payment, and can go back to that page', async () => {
  const paymentCase = paymentCases.Klarna as PaymentCase;
  const app = await startApp(paymentCase);
  const press = await paymentCase.prepare(app);
  await new Promise((leave) => {
    setBankVisits(app, ['closes the page'], leave);
    void press();
  });
  const total = getBagTotal(app);
  app.setPayAgainChoice('closes the popup');
  expect(await app.mayPay()).toBe(false);
  expect(app.payAgainQuestions).toHaveLength(1);
  setBankVisits(app, ['cancels']);
  app.setPayAgainChoice('is careful');
  expect(await app.mayPay()).toBe(false);
  await pressUntilOrdered(app, press);
  await expectOneOrder(app, total, paymentCase);
});

const klarnaCase = paymentCases.Klarna as PaymentCase;
/**
 * Payment methods that the shop does not offer in Britain, where the test's member lives. So the test only opens their
 * page, and then pays with Klarna.
 */
const methodsOfOtherCountries = { Sofort: 'directEbanking', iDEAL: 'ideal', EPS: 'eps', Dotpay: 'dotpay' };
/** Every payment method that opens a page, an app or a security check of a bank or another company. */
const casesThatLeaveTheApp: { name: string; paymentCase: PaymentCase; next?: PaymentCase }[] = [
  ...[...methodsWithBankPage, 'a card in Europe'].map((name) => ({
    name,
    paymentCase: paymentCases[name] as PaymentCase,
  })),
  { name: 'PayPal in Europe', paymentCase: createBankPageCase('paypal') },
  ...Object.entries(methodsOfOtherCountries).map(([name, mode]) => ({
    name,
    paymentCase: createBankPageCase(mode),
    next: klarnaCase,
  })),
];
test.each(casesThatLeaveTheApp)(
  '$name: a shopper who returns without a result from the bank can press every button, and pay again',
  async ({ paymentCase, next }) => {
    const opened = { status: 200, body: { status: 'REDIRECTSHOPPER', location: 'https://bank', paymentData: 'P' } };
    if (next) await controlShop({ next: { route: 'POST *hpp-place-order', ...opened } });
    const app = await startApp(paymentCase);
    const press = await paymentCase.prepare(app);
    const total = getBagTotal(app);
    const { isAtBank } = require('@/data/openPayment') as typeof import('@/data/openPayment');
    const isOpen = new Promise<void>((resolve) => {
      app.atBank(() => resolve());
      app.stage.scriptAnswer('cards', 'handleAction', (_environment: string, { type }: PaymentAction) => {
        // This security check runs in the background and opens no page.
        if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
        resolve();
        return new Promise(() => {});
      });
    });
    void press();
    await isOpen;
    expect(isAtBank()).toBe(true);
    expect(await app.mayPay()).toBe(true);
    expect(isAtBank()).toBe(false);
    setBankVisits(app, []);
    const pay = next ? await next.prepare(app) : press;
    expect(hasOrdered(await pay())).toBe(true);
    await expectOneOrder(app, total, paymentCase);
  },
);

test.each([
  ['Klarna', 'returns again after paying', klarnaCase],
  ['PayPal in Europe', 'has returned before the shop learns of the payment', createBankPageCase('paypal')],
])(
  'payment with %s: a shopper who returns from the bank by hand, and %s, sees the order without a press, and only once',
  async (_name, moment, paymentCase) => {
    const app = await startApp(paymentCase);
    const press = await paymentCase.prepare(app);
    const total = getBagTotal(app);
    let paying: Promise<unknown> | undefined;
    const page = await new Promise<string>((resolve) => {
      setBankVisits(app, ['closes the page'], (_back, url) => resolve(url));
      paying = press();
    });
    const leaveAndReturn = () => {
      for (const status of ['background', 'active']) app.stage.emit('device', 'appState', status);
    };
    leaveAndReturn();
    while (!app.sent.some((url) => url.includes('/orders/'))) await new Promise((resolve) => setTimeout(resolve, 5));
    const link = await payOnBankPage(page);
    if (moment === 'returns again after paying') leaveAndReturn();
    expect(hasOrdered(await paying)).toBe(true);
    // The answer of the bank arrives late.
    app.openBankLink(link);
    await app.returnToApp();
    expect(app.shownOrders).toEqual([]);
    await expectOneOrder(app, total, paymentCase);
  },
);

test('if the connection breaks when the app has just found the order after the visit to the bank, the shopper is warned not to pay again', async () => {
  const app = await startApp(klarnaCase);
  const press = await klarnaCase.prepare(app);
  const total = getBagTotal(app);
  let paying: Promise<unknown> | undefined;
  const page = await new Promise<string>((resolve) => {
    setBankVisits(app, ['closes the page'], (_back, url) => resolve(url));
    paying = press();
  });
  await payOnBankPage(page);
  // Only the first search gets an answer.
  await controlShop({ next: [{ route: orderQueryFault.route, delay: 1 }, orderQueryFault] });
  app.stage.emit('device', 'appState', 'background');
  app.stage.emit('device', 'appState', 'active');
  expect(hasOrdered(await paying)).toBe(false);
  const { requestResult } = require('@/store') as typeof import('@/store');
  const { error } = requestResult(app.getState(), 'cart', 'placeAdyenOrder') ?? {};
  expect(error).toMatchObject({ errorType: 'PaymentUnsettled' });
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, klarnaCase);
});

test('if the app stops waiting for one bank page, it still waits for the next one', async () => {
  const { isAtBank, stopWaitingForBank, waitForBank } =
    require('@/data/openPayment') as typeof import('@/data/openPayment');
  const first = waitForBank(new Promise(() => {}));
  stopWaitingForBank();
  void waitForBank(new Promise(() => {}));
  await expect(first).rejects.toMatchObject({ code: 'cancel' });
  expect(isAtBank()).toBe(true);
});

test('a press on the payment button after a visit to the bank starts a new payment, even if the previous one has not ended', async () => {
  const { onePaymentAtATime, waitForBank } = require('@/data/openPayment') as typeof import('@/data/openPayment');
  const visit = jest.fn(async () => {}).mockImplementationOnce(() => waitForBank(new Promise(() => {})));
  const press = onePaymentAtATime(visit);
  const first = press();
  const clock = jest.spyOn(performance, 'now').mockReturnValue(performance.now() + 3000);
  const second = press();
  clock.mockRestore();
  await expect(first).rejects.toMatchObject({ code: 'cancel' });
  await second;
  expect(visit).toHaveBeenCalledTimes(2);
});

test('an open payment cannot charge the old total after the bag has changed', async () => {
  const paymentCase = paymentCases.Klarna as PaymentCase;
  const app = await startApp(paymentCase);
  const { press } = await openAndCloseBankPage(app, paymentCase);
  await app.flows.cart.addCartItem(app.dispatch, { variantCode: jeansCode, quantity: 1 });
  app.setPayAgainChoice('is careful');
  expect(await app.mayPay()).toBe(false);
  expect((await controlShop()).books.charged).toEqual([]);
  expect(await app.mayPay()).toBe(true);
  const total = getBagTotal(app);
  await press();
  await expectOneOrder(app, total, paymentCase);
});

test.each(['UPI', 'UPI as a guest'])(
  'payment with %s, completed after more products were added: these products stay in the bag',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const app = await startApp(paymentCase);
    const { page, total } = await openAndCloseBankPage(app, paymentCase);
    await app.flows.cart.addCartItem(app.dispatch, { variantCode: jeansCode, quantity: 1 });
    // Adds a product without the app's own flow, as another phone would.
    await app.data.cart.addCartItem({ variantCode: shirtCode, quantity: 1 });
    await payOnBankPage(page);
    app.setPayAgainChoice('is careful');
    expect(await app.mayPay()).toBe(false);
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
    const left = () => app.getState().cart.data.entries?.map(({ product, quantity }) => [product.code, quantity]);
    for (let at = 0; at < 500 && left()?.length !== 2; at++) await new Promise((resolve) => setTimeout(resolve, 10));
    expect(left()?.sort()).toEqual([
      [jeansCode, 1],
      [shirtCode, 1],
    ]);
  },
);

/**
 * Waits until the bag after the order contains a product, and expects only this one. The app moves products that were
 * not ordered into this bag in the background.
 */
async function expectInNextBag(app: App, code: string) {
  const left = () => app.getState().cart.data.entries?.map(({ product }) => product.code);
  for (let at = 0; at < 500 && !left()?.length; at++) await new Promise((resolve) => setTimeout(resolve, 10));
  expect(left()).toEqual([code]);
}

test('products that another phone adds during the payment stay in the bag, too', async () => {
  const { paymentCase, app, press, total } = await startPaymentCase('UPI');
  setBankVisits(app, ['pays'], undefined, async () => {
    await app.data.cart.addCartItem({ variantCode: shirtCode, quantity: 1 });
  });
  expect(hasOrdered(await press())).toBe(true);
  await expectOneOrder(app, total, paymentCase);
  await expectInNextBag(app, shirtCode);
});

test.each([
  ['refuses the result', 400, 1],
  ['fails', 500, 2],
])('India: the shopper pays, and the shop %s: the shopper still gets the order', async (_what, status, times) => {
  const { paymentCase, app, press, total } = await startPaymentCase('UPI');
  await controlShop({ next: { ...unknownShopError, route: 'POST */placeOrder', status, times } });
  if (!hasOrdered(await press().catch(() => {}))) expect(await app.mayPay()).toBe(false);
  expect(app.payAgainQuestions).toEqual([]);
  await expectOneOrder(app, total, paymentCase);
});

test('India: a pending payment that succeeds before the shop is informed becomes one order', async () => {
  const { press } = await startPaymentCase('UPI');
  await controlShop({ next: { status: 200, body: { resultCode: 'Pending' }, route: 'POST */payments/details' } });
  expect(hasOrdered(await press())).toBe(true);
  expect((await controlShop()).books.ordered).toHaveLength(1);
});

test('products for a member’s next bag do not get into the bag of another member who signs in meanwhile', async () => {
  const { app, press } = await startPaymentCase('UPI');
  const { cart } = app.data;
  setBankVisits(app, ['pays'], undefined, async () => {
    for (const variantCode of [jeansCode, shirtCode]) await cart.addCartItem({ variantCode, quantity: 1 });
  });
  const { addCartItem } = cart;
  const sentCodes: string[] = [];
  const lastAddition = new Promise<void>((resolve) => {
    cart.addCartItem = async (entry) => {
      sentCodes.push(entry.variantCode);
      if (sentCodes.length < 3) return addCartItem(entry);
      await app.signIn('nina@example.com');
      setTimeout(resolve, 300);
      throw new Error('Too late');
    };
  });
  await press();
  await lastAddition;
  cart.addCartItem = addCartItem;
  expect(sentCodes).toHaveLength(3);
});

test('if the shop refuses one product for the next bag, the others are still added', async () => {
  const paymentCase = paymentCases.UPI as PaymentCase;
  const app = await startApp(paymentCase);
  const { page } = await openAndCloseBankPage(app, paymentCase);
  for (const variantCode of [jeansCode, shirtCode])
    await app.flows.cart.addCartItem(app.dispatch, { variantCode, quantity: 1 });
  await payOnBankPage(page);
  await controlShop({
    next: [{ route: 'POST *entries', status: 400, body: { errors: [{ type: 'InsufficientStockError' }] } }],
  });
  app.setPayAgainChoice('is careful');
  await app.mayPay();
  await expectInNextBag(app, shirtCode);
});

/**
 * Payment methods that charge the shopper on the bank's page, even if the app is closed. Bancontact charges only after
 * the app has sent the bank's answer to the shop.
 */
const methodsChargedByBankPage = methodsWithBankPage.filter((method) => method !== 'Bancontact');
const restartCases = [
  ...methodsWithBankPage.map((method) => [method, 'by the link of the bank'] as const),
  ...methodsChargedByBankPage.map((method) => [method, 'by hand after paying'] as const),
];
test.each(restartCases)(
  'payment with %s: the app is closed while the bank’s page is open, and restarts %s: one charge, and at most one confirmation',
  async (name, how) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const first = await startApp(paymentCase);
    const press = await paymentCase.prepare(first);
    const total = getBagTotal(first);
    const link = await new Promise<string>((leave) => {
      setBankVisits(first, ['pays'], leave);
      void press();
    });
    const app = await startApp(paymentCase, await first.end(), how === 'by the link of the bank' ? link : undefined);
    setBankVisits(app, []);
    app.setPayAgainChoice('is careful');
    await app.returnToApp();
    if (!app.shownOrders.length) await pressUntilOrdered(app, await paymentCase.prepare(app));
    await expectOneOrder(app, total, paymentCase);
    await app.returnToApp();
    expect(app.shownOrders.length).toBeLessThan(2);
  },
);

/**
 * Opens the bank's page, and restarts the app before the shopper has paid. `page` is the address of the bank's page,
 * which is still open.
 */
async function restartDuringBankVisit(paymentCase: PaymentCase) {
  const first = await startApp(paymentCase);
  const press = await paymentCase.prepare(first);
  const total = getBagTotal(first);
  const page = await new Promise<string>((leave) => {
    setBankVisits(first, ['closes the page'], (_back, url) => leave(url));
    void press();
  });
  const app = await startApp(paymentCase, await first.end());
  setBankVisits(app, []);
  return { app, page, total };
}

test.each(methodsChargedByBankPage)(
  'payment with %s on a bank’s page that stayed open after the app was closed: the shopper sees the order',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const { app, page, total } = await restartDuringBankVisit(paymentCase);
    await app.returnToApp();
    expect(app.shownOrders).toEqual([]);
    await payOnBankPage(page);
    app.setPayAgainChoice('is careful');
    expect(await app.mayPay()).toBe(false);
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

test.each(methodsWithBankPage)(
  'payment with %s: after a restart, the shopper can go back to the bank’s page',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const { app, total } = await restartDuringBankVisit(paymentCase);
    app.setPayAgainChoice('is careful');
    expect(await app.mayPay()).toBe(false);
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

test.each(methodsWithBankPage)(
  'payment with %s, never completed on the bank’s page: after a restart, the shopper can pay again at once',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const { app, total } = await restartDuringBankVisit(paymentCase);
    await pressUntilOrdered(app, await paymentCase.prepare(app));
    expect(app.payAgainQuestions).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

test.each(['Bancontact', 'Klarna', 'UPI', 'UPI as a guest'])(
  'payment with %s: the restarted app gets the bank’s answer through a link, and a forged link changes nothing',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const { app, page, total } = await restartDuringBankVisit(paymentCase);
    await app.returnToApp();
    app.openBankLink(`${app.returnUrl}?redirectResult=forged.Refused&MD=x&PaRes=x`);
    app.setPayAgainChoice('closes the popup');
    expect(await app.mayPay()).toBe(false);
    expect(app.shownOrders).toEqual([]);
    app.openBankLink(await payOnBankPage(page));
    await app.returnToApp();
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);

test('a guest who signs in after a payment with unknown outcome sees the order, and the bag is empty', async () => {
  const paymentCase = paymentCases['UPI as a guest'] as PaymentCase;
  const app = await startApp(paymentCase);
  setBankVisits(app, []);
  const press = await paymentCase.prepare(app);
  const total = getBagTotal(app);
  await controlShop({
    next: [{ route: 'POST */payments/details', drop: true, times: 2 }, orderQueryFault],
  });
  expect(await press()).toHaveProperty('refusal');
  await app.signIn(memberEmails.merak_local);
  expect(app.getState().cart.data.entries ?? []).toEqual([]);
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toHaveLength(1);
  await app.flows.cart.fetchCart(app.dispatch);
  expect(app.getState().cart.data.entries ?? []).toEqual([]);
  await expectOneOrder(app, total, paymentCase);
});

test('a guest whose bag was lost in a restart is led from the empty bag to the paid order', async () => {
  const paymentCase = paymentCases['UPI as a guest'] as PaymentCase;
  const first = await startApp(paymentCase);
  const { page, total } = await openAndCloseBankPage(first, paymentCase);
  await payOnBankPage(page);
  const app = await startApp(paymentCase, await first.end());
  setBankVisits(app, []);
  app.setPayAgainChoice('is careful');
  expect(app.getState().cart.data.entries).toEqual([]);
  await app.returnToEmptyBag();
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test('a shopper who has emptied the bag is not asked about the open payment for that bag', async () => {
  const paymentCase = paymentCases.UPI as PaymentCase;
  const app = await startApp(paymentCase);
  await openAndCloseBankPage(app, paymentCase);
  await app.flows.cart.changeCartItemQty(app.dispatch, { cartIndex: 0, newQty: 0 });
  await app.returnToEmptyBag();
  expect(app.payAgainQuestions).toEqual([]);
});

test('a guest who signs in after closing the bank’s page keeps the bag', async () => {
  const paymentCase = paymentCases['UPI as a guest'] as PaymentCase;
  const app = await startApp(paymentCase);
  await openAndCloseBankPage(app, paymentCase);
  await app.signIn(memberEmails.merak_local);
  expect(app.getState().cart.data.entries).toMatchObject([{ product: { code: jeansCode }, quantity: 1 }]);
  expect(await app.mayPay()).toBe(true);
});

test.each(Object.keys(paymentCases))(
  'payment with %s: if the phone closes the app while the shop places the order, the shopper sees one confirmation',
  async (name) => {
    const paymentCase = paymentCases[name] as PaymentCase;
    const first = await startApp(paymentCase);
    setBankVisits(first, []);
    const press = await paymentCase.prepare(first);
    const total = getBagTotal(first);
    // The first press with Google Pay may only show a changed total, so this may press again.
    void pressUntilOrdered(first, press).catch(() => {});
    await waitForShopRecord('ordered');
    const app = await startApp(paymentCase, await first.end());
    await app.returnToApp();
    await expectOneOrder(first, total, paymentCase);
    expect(app.shownOrders).toHaveLength(1);
    expect(app.shownOrders[0]?.paymentResponse ?? 'Authorised').toBe('Authorised');
  },
);

test.each(['Authorised', 'Pending'])(
  'after a restart, the app shows the order with the payment status %s',
  async (result) => {
    const paymentCase = paymentCases.UPI as PaymentCase;
    const first = await startApp(paymentCase);
    const press = await paymentCase.prepare(first);
    first.stage.scriptAnswer('cards', 'handleAction', async (_environment: string, { url }: { url: string }) => {
      const back = await payOnBankPage(url, result);
      return Object.fromEntries(new URLSearchParams(back.split('?')[1]));
    });
    expect(hasOrdered(await press())).toBe(true);
    const app = await startApp(paymentCase, await first.end());
    await app.returnToApp();
    expect(app.shownOrders).toMatchObject([{ paymentResponse: result }]);
  },
);

test('if the app restarts before the shop has finished a payment with a saved card, the shopper sees one confirmation', async () => {
  const paymentCase = paymentCases['a saved card'] as PaymentCase;
  const first = await startApp(paymentCase);
  const press = await paymentCase.prepare(first);
  const total = getBagTotal(first);
  await controlShop({ next: { route: paymentCase.route, delay: 4000 } });
  void press().catch(() => {});
  while (!first.sent.some((url) => url.endsWith('token/authorization')))
    await new Promise((resolve) => setTimeout(resolve, 5));
  const app = await startApp(paymentCase, await first.end());
  await app.returnToApp();
  await waitForShopRecord('charged');
  await app.returnToApp();
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(first, total, paymentCase);
});

test.each(['a saved card', 'Klarna', 'UPI'])(
  'after a payment with %s without an answer, another member who signs in sees no order and can pay at once',
  async (name) => {
    const { paymentCase, app, press, total } = await startPaymentCase(name);
    const { route } = paymentCase;
    await controlShop({ next: [{ route, loseAnswer: true }, { route, drop: true }, orderQueryFault] });
    expect(hasOrdered(await press().catch(() => {}))).toBe(false);
    await app.signIn('nina@example.com');
    expect(await app.mayPay()).toBe(true);
    expect(app.shownOrders).toEqual([]);
    await app.signIn(memberEmails[paymentCase.edition]);
    await app.returnToApp();
    expect(app.shownOrders).toHaveLength(1);
    await expectOneOrder(app, total, paymentCase);
  },
);
