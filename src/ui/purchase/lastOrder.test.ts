/** @jest-environment <rootDir>/scripts/restartEnvironment.cjs */
import {
  advanceClock,
  controlShop,
  expectOneOrder,
  failNextOrder,
  hasOrdered,
  orderQueryFault,
  type PaymentCase,
  paymentCases,
  pressUntilOrdered,
  setBankVisits,
  startApp,
  startPaymentCase,
  startTestShop,
  unrelatedPage,
} from './paymentTesting';

// These tests combine every payment method with every failure of the shop and the connection. The shopper must be
// charged once, for one order, with the total that was shown.

startTestShop();

const faultsByName: Record<string, (route: string) => object[]> = {
  'nothing goes wrong': () => [],
  'the request is lost': (route) => [{ route, drop: true }],
  'the answer is lost': (route) => [{ route, loseAnswer: true }],
  'the answer is lost, and the first search fails': (route) => [{ route, loseAnswer: true }, orderQueryFault],
  'a web page intercepts the request': (route) => [{ route, status: 200, body: unrelatedPage }],
  'a web page replaces the answer': (route) => [{ route, loseAnswer: true, status: 200, body: unrelatedPage }],
  'the gateway fails': (route) => [{ route, status: 502, body: unrelatedPage }],
  'the shop fails while sending its answer': (route) => [{ route, loseAnswer: true, status: 500, body: {} }],
};

const paymentRequests: [string, Pick<PaymentCase, 'route' | 'isReportedOnlyOnce'>][] = [
  ...Object.entries(paymentCases),
  // Apple Pay has a second request that can fail: it reserves the money before an order exists.
  ['Apple Pay', { route: 'POST *applepay/authorize-payment' }],
];
const paymentsWithFaults = paymentRequests.flatMap(([method, { route, isReportedOnlyOnce }]) =>
  Object.keys(faultsByName)
    .filter((trouble) => !isReportedOnlyOnce || !trouble.includes('answer'))
    .map((trouble) => [method, trouble, route] as const),
);
test.each(paymentsWithFaults)(
  'payment with %s, and %s (%s): one charge, one order, and at most one question to the shopper',
  async (name, trouble, route) => {
    const { paymentCase, app, press, total } = await startPaymentCase(name);
    await controlShop({ next: faultsByName[trouble]?.(route) });
    await pressUntilOrdered(app, () => Promise.all([press(), press()]).then(([end]) => end));
    await expectOneOrder(app, total, paymentCase);
    expect(app.payAgainQuestions.length).toBeLessThan(trouble === 'nothing goes wrong' ? 1 : 2);
  },
);

test.each([
  ['PayPal', () => ({ guid: 'its bag' })],
  ['Google Pay', (orderCode) => ({ orderCode })],
  ['Afterpay', () => ({})],
  ['a new card', (allocatedOrderNumber) => ({ allocatedOrderNumber })],
  ['a gift card', () => ({})],
] satisfies [string, (number?: string) => object][])(
  'payment with %s: an answer with only the required fields is accepted as an order',
  async (name, least) => {
    const { paymentCase, app, press, total } = await startPaymentCase(name);
    const { allocatedOrderNumber } = app.getState().cart.data;
    await failNextOrder(name, press, { loseAnswer: true, status: 200, body: least(allocatedOrderNumber) });
    expect(hasOrdered(await press())).toBe(true);
    await expectOneOrder(app, total, paymentCase);
  },
);

test.each(['a new card', 'a saved card', 'PayPal', 'a card in Europe', 'a trusted card in India'])(
  'after %s is declined, the shopper can pay again at once, whatever the shop answers when asked for an order',
  async (name) => {
    for (const order of [{ status: 403 }, { status: 500 }, { status: 200, body: { code: '1' } }]) {
      const { app, press } = await startPaymentCase(name);
      await failNextOrder(name, press, { status: 400, body: { errorCode: 'Refused', status: 'PAYMENTFAILED' } });
      await controlShop({ next: { route: 'GET */orders/*', body: {}, ...order, times: 99 } });
      expect(hasOrdered(await press().catch(() => undefined))).toBe(false);
      expect(await app.mayPay()).toBe(true);
      expect(app.payAgainQuestions).toEqual([]);
    }
  },
);

const orderQueryFaults = {
  'breaks down': { status: 500, body: {} },
  'never answers': { drop: true },
  'knows no order': { status: 400, body: { errors: [{ type: 'UnknownIdentifierError' }] } },
};
const methodsWithoutCash = Object.keys(paymentCases).filter((method) => !paymentCases[method]?.isCash);
const paymentsWithoutAnswer = methodsWithoutCash.flatMap((method) =>
  Object.keys(orderQueryFaults).map((silence) => [method, silence] as const),
);
test.each(paymentsWithoutAnswer)(
  'payment with %s gets no answer, and the shop %s when asked for the order: the shopper decides once whether to pay again',
  async (name, silence) => {
    const { paymentCase, app, press } = await startPaymentCase(name, ['closes the page']);
    const trouble = orderQueryFaults[silence as keyof typeof orderQueryFaults];
    await failNextOrder(name, press, { drop: true });
    await controlShop({ next: { route: 'GET */orders/*', ...trouble, times: 999 } });
    await press().catch(() => {});
    app.setPayAgainChoice('closes the popup');
    expect(await app.mayPay()).toBe(false);
    app.setPayAgainChoice('pays again');
    expect(await app.mayPay()).toBe(true);
    expect(app.payAgainQuestions).toEqual(Array(2).fill(paymentCase.hasPage ? 'GO BACK TO IT' : 'NOT NOW'));
    expect(await app.mayPay()).toBe(true);
    expect(app.payAgainQuestions).toHaveLength(2);
  },
);

test('if the phone repeats a payment request after a lost answer, and the order cannot be read yet, the shopper reads that the payment may have gone through', async () => {
  const { paymentCase, app, press, total } = await startPaymentCase('a saved card');
  // The repeated request finds no cart, because the first one has turned it into an order.
  const body = { description: { errors: [{ type: 'CartError', reason: 'notFound' }] } };
  await controlShop({ next: [{ route: paymentCase.route, loseAnswer: true, status: 400, body }, orderQueryFault] });
  await expect(press()).rejects.toMatchObject({ uiMessage: expect.stringContaining('don’t pay again') });
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test('if an order paid in cash gets no answer, the shopper is not asked, and sees the order as soon as the shop finds it', async () => {
  const { paymentCase, app, press, total } = await startPaymentCase('cash');
  await controlShop({
    next: [
      { route: paymentCase.route, loseAnswer: true },
      { ...orderQueryFault, times: 2 },
    ],
  });
  await expect(press()).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  expect(await app.mayPay()).toBe(true);
  await expect(press()).rejects.toMatchObject({ errorType: 'CartNotFound' });
  expect(app.payAgainQuestions).toEqual([]);
  await app.returnToApp();
  expect(app.shownOrders).toHaveLength(1);
  await expectOneOrder(app, total, paymentCase);
});

test('the shopper can decide whether to pay again without waiting for a shop that is slow to find the order', async () => {
  const { app, press } = await startPaymentCase('a saved card');
  await failNextOrder('a saved card', press, { drop: true });
  await press().catch(() => {});
  const timer = jest.mocked(setTimeout);
  const later = timer.getMockImplementation() ?? setTimeout;
  timer.mockImplementation((run, time, ...values) => later(run, time === 10_000 ? 20 : time, ...values));
  await controlShop({ next: { route: 'GET */orders/*', delay: 3000 } });
  const before = Date.now();
  expect(await app.mayPay()).toBe(true);
  expect(app.payAgainQuestions).toHaveLength(1);
  expect(Date.now() - before).toBeLessThan(2000);
});

test.each(['a saved card', 'Klarna', 'UPI'])(
  'if a payment with %s gets no answer, the app asks nothing when the shopper pays again one day later',
  async (name) => {
    const { paymentCase, app, press } = await startPaymentCase(name, ['closes the page']);
    await controlShop({
      next: [
        { route: paymentCase.route, drop: true },
        { ...orderQueryFault, times: 99 },
      ],
    });
    await press().catch(() => {});
    advanceClock(25 * 3600);
    expect(await app.mayPay()).toBe(true);
    expect(app.payAgainQuestions).toEqual([]);
  },
);

test('an order in Europe does not become a failed payment if the shop cannot find it at first', async () => {
  const paymentCase = paymentCases['a card in Europe'] as PaymentCase;
  const first = await startApp(paymentCase);
  setBankVisits(first, []);
  const press = await paymentCase.prepare(first);
  expect(hasOrdered(await press())).toBe(true);
  const app = await startApp(paymentCase, await first.end());
  await controlShop({ next: { route: 'GET */orders/*', status: 400, body: {}, times: 3 } });
  expect(await app.mayPay()).toBe(false);
  expect(app.shownOrders).toMatchObject([{ code: expect.any(String) }]);
});
