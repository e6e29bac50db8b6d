import {
  chooseWay,
  control,
  disturb,
  expectOneOrder,
  goToBank,
  hasOrdered,
  page,
  pressUntilOrdered,
  startApp,
  totalOf,
  unread,
  type Way,
  wait,
  ways,
  withShop,
} from './lastOrderTesting';

// Whatever way he pays, and whatever goes wrong at the shop: he is charged once, for one order, for what he saw.

withShop();

const troubles: Record<string, (route: string) => object[]> = {
  'nothing goes wrong': () => [],
  'the request gets lost': (route) => [{ route, drop: true }],
  'the answer gets lost': (route) => [{ route, loseAnswer: true }],
  'the answer gets lost, and the next look': (route) => [{ route, loseAnswer: true }, unread],
  'a web page comes in its place': (route) => [{ route, status: 200, body: page }],
  'the gateway fails': (route) => [{ route, status: 502, body: page }],
};

const cases = Object.keys(ways).flatMap((way) => Object.keys(troubles).map((trouble) => [way, trouble] as const));
test.each(cases)('%s, and %s: charged once, for one order', async (name, trouble) => {
  const { way, app, press, total } = await chooseWay(name);
  await control({ next: troubles[trouble]?.(way.route) });
  await pressUntilOrdered(app, () => Promise.all([press(), press()]).then(([end]) => end));
  await expectOneOrder(app, total, way);
});

const secondAnswers = {
  'the same order': {},
  'that the bag is gone': {
    status: 400,
    body: { description: { errors: [{ type: 'CartError', reason: 'notFound' }] } },
  },
  'that nothing is paid': { status: 400, body: { errorCode: 'Refused', status: 'PAYMENTFAILED' } },
  'that the provider refuses': { status: 200, body: { resultCode: 'Refused', refusalReason: 'Refused' } },
};
describe.each(Object.entries(secondAnswers))(
  'the connection sends it twice by itself, and brings %s:',
  (_what, answer) => {
    test.each(Object.keys(ways))('%s has ordered, and he hears of it', async (name) => {
      const { way, app, press, total } = await chooseWay(name);
      await disturb(name, press, { repeat: true, ...answer });
      expect(hasOrdered(await press())).toBe(true);
      await expectOneOrder(app, total, way);
    });
  },
);

test.each([
  ['a saved card', 'pays'],
  ['a trusted card in India', 'pays'],
  ['Klarna', 'closes the page'],
  ['Klarna', 'cancels'],
  ['UPI', 'closes the page'],
  ['UPI', 'cancels'],
] as const)(
  '%s, and he %s: a shop that breaks down whenever it is asked for the order keeps nobody from paying for ever',
  async (name, visit) => {
    const { way, app, press } = await chooseWay(name, [visit]);
    await control({
      next: [
        { route: way.route, status: 500, body: {} },
        { route: 'GET */orders/*', status: 500, body: {}, times: 99 },
      ],
    });
    await press().catch(() => {});
    await expect(app.mayPay()).rejects.toMatchObject({ errorType: 'PaymentUnsettled' });
    wait(25 * 3600);
    expect(await app.mayPay()).toBe(true);
  },
);

test('a shop that breaks down for a moment a day later has not lost the order: it is told, and not paid again', async () => {
  const way = ways['a saved card'] as Way;
  const app = await startApp(way);
  const press = await way.prepare(app);
  const total = totalOf(app);
  await control({ next: [{ route: way.route, loseAnswer: true }, unread] });
  await expect(press()).rejects.toMatchObject({ errorType: 'PaymentUnsettled' });
  wait(25 * 3600);
  await control({ next: [{ route: 'GET */orders/*', status: 503, body: {}, times: 3 }] });
  await expect(app.mayPay()).rejects.toMatchObject({ errorType: 'PaymentUnsettled' });
  expect(await app.mayPay()).toBe(false);
  expect(app.told).toHaveLength(1);
  await expectOneOrder(app, total, way);
});

test('what was ordered in Europe is not called a failed payment because the shop does not find it for a moment', async () => {
  const way = ways['a card in Europe'] as Way;
  const first = await startApp(way);
  goToBank(first, []);
  const press = await way.prepare(first);
  expect(hasOrdered(await press())).toBe(true);
  const app = await startApp(way, await first.end());
  await control({ next: { route: 'GET */orders/*', status: 400, body: {}, times: 3 } });
  expect(await app.flows.cart.settlePayment(app.dispatch)).toBeUndefined();
});
