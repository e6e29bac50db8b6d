import { http } from '@/platform/http';
import type { PaymentAction, PaymentDetails } from '@/platform/payments';
import type { PlacedOrder } from '@/records/order';

// Whatever way he pays, and whatever goes wrong over it: the shopper is charged once, for one order, for what he saw.

type Stored = [key: string, text: string | null][];
type Storage = typeof import('@react-native-async-storage/async-storage')['default'];
type Edition = 'vka_local' | 'vke_local' | 'merak_local';
type Entry = { guid: string; total: number };
type Told = { log: { path: string }[]; books: { charged: Entry[]; ordered: Entry[] } };

const { startBackEnd } = jest.requireActual<{ startBackEnd(): Promise<{ origin: string; close(): Promise<void> }> }>(
  '../../../backend/server.ts',
);
let origin = '';
let close: () => Promise<void>;
beforeAll(async () => {
  // Takes long the first time, over which a connection that is open would end.
  require('./lastOrder');
  ({ origin, close } = await startBackEnd());
});
afterAll(() => close());

/** Not the app's own. */
const network = http.create();
const control = async (call: object = {}) => (await network.post<Told>(`${origin}/_control`, call)).data;

const members = { vka_local: 'sam@example.com', vke_local: 'ella@example.com', merak_local: 'asha@example.com' };
const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  email: 'sam@example.com',
  phone: '4155550100',
  line1: '12 Juniper Road',
  town: 'Austin',
  postalCode: '78701',
  country: { isocode: 'US' },
  region: { isocode: 'US-TX' },
};
const signInAs = (username: string) => ({ username, password: 'Cotton-2026' });

const never = new Promise<never>(() => {});

/** One life of the app: modules of its own, and what the last one has left on the phone. */
async function startApp({ edition, isGuest }: Pick<Way, 'edition' | 'isGuest'>, left: Stored = [], link?: string) {
  jest.resetModules();
  const storage = require('@react-native-async-storage/async-storage') as Storage;
  await storage.multiSet(left.map(([key, text]) => [key, text ?? '']));
  const phone = { isOver: false, sent: [] as string[] };
  const axios = require('axios') as typeof import('axios')['default'];
  const send = axios.getAdapter(axios.defaults.adapter);
  // What the phone has ended sends nothing and hears no answer.
  axios.defaults.adapter = async (request) => {
    if (phone.isOver) return never;
    phone.sent.push(request.url ?? '');
    return send(request).finally(() => (phone.isOver ? never : undefined));
  };
  const environment = require('@/env') as typeof import('@/env');
  const { port } = new URL(origin);
  environment.setEnvironment(
    JSON.parse(JSON.stringify(environment.environments[edition]).replaceAll(':4010', `:${port}`)),
  );
  const { stage } = require('@/platform/stage') as typeof import('@/platform/stage');
  stage.on('links', 'initial', link ?? null);
  const { navigation } = require('@/platform/navigation') as typeof import('@/platform/navigation');
  const told: PlacedOrder[] = [];
  /** What the shopper does on a page that the app itself shows. */
  let visit = (_props: Page) => {};
  /** What he has been asked about a payment that is still open, and whether he goes back to it. */
  const asked: string[] = [];
  let isGoingBack = true;
  const { registerPopups } = require('@/ui/popups') as typeof import('@/ui/popups');
  registerPopups((require('@/ui/popups/loaders') as typeof import('@/ui/popups/loaders')).kitPopups);
  jest.spyOn(navigation, 'showModal').mockImplementation(async (layout) => {
    const { component, stack } = layout as { component?: Shown; stack?: { children: { component: Shown }[] } };
    const { name, passProps } = component ?? stack?.children[0]?.component ?? {};
    if (name === 'PopupScreen' && passProps) {
      asked.push(passProps.contentProps.subMessage);
      passProps.onModalClosed({ completed: true, value: isGoingBack });
    } else if (name === 'OrderConfirmationDetailsScreen' && passProps) told.push(passProps.order);
    else if (passProps) visit(passProps);
    return 'page';
  });
  jest.spyOn(navigation, 'dismissModal').mockResolvedValue('page');
  const listeners: ((modal: { componentId: string }) => void)[] = [];
  const on = navigation.on.bind(navigation);
  jest.spyOn(navigation, 'on').mockImplementation((event, listener) => {
    if (event === 'modalDismissed') listeners.push(listener as (typeof listeners)[number]);
    return on(event, listener);
  });

  const { fillRuntime } = require('@/core/runtime') as typeof import('@/core/runtime');
  fillRuntime({ hardRestart: async () => {} });
  const { vellsDataSource } = require('@/data') as typeof import('@/data');
  const { actionCreators, chainActionCreators, getState, openStore } = require('@/store') as typeof import('@/store');
  const { mayPay, tellOfLastOrder } = require('./lastOrder') as typeof import('./lastOrder');
  const { adyenReturnUrl } = require('@/commerce/adyen') as typeof import('@/commerce/adyen');
  const { keepBankLink } = require('@/store/flows/lastOrder') as typeof import('@/store/flows/lastOrder');
  const { dispatch } = openStore();
  if (left.length && !isGuest) await vellsDataSource.auth.renewAccess();
  else await vellsDataSource.auth.guestLogin();
  const { baseStore, cart, user } = chainActionCreators();
  const { BaseStore } = require('@/core/baseStore') as typeof import('@/core/baseStore');
  BaseStore.setBaseStore(await baseStore.fetchBaseStore(dispatch, environment.env.app.vells.countryCode));
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  if (!left.length && !isGuest) await vellsDataSource.auth.login(signInAs(members[edition]));
  if (!isGuest) await user.fetchUser(dispatch);
  await cart.fetchCart(dispatch);
  return {
    dispatch,
    getState,
    actionCreators,
    flows: chainActionCreators(),
    data: vellsDataSource,
    stage,
    told,
    asked,
    stay() {
      isGoingBack = false;
    },
    goBack() {
      isGoingBack = true;
    },
    async signIn(username: string) {
      await vellsDataSource.auth.login(signInAs(username));
      await cart.fetchCart(dispatch);
    },
    look: () => tellOfLastOrder(dispatch),
    lookFromEmptyBag: () => tellOfLastOrder(dispatch, () => true),
    returnUrl: adyenReturnUrl(),
    follow: (link: string) => expect(keepBankLink(link)).toBe(true),
    mayPay: () => mayPay(dispatch),
    atBank(next: typeof visit) {
      visit = next;
    },
    closePage() {
      for (const listener of listeners) listener({ componentId: 'page' });
    },
    sent: phone.sent,
    /** As the phone ends it: at once. Gives what is left. */
    async end() {
      phone.isOver = true;
      return [...(await storage.multiGet(await storage.getAllKeys()))] as Stored;
    },
  };
}
type App = Awaited<ReturnType<typeof startApp>>;
type Shown = { name: string; passProps: Page };
type Page = {
  contentProps: { subMessage: string };
  onModalClosed(result: object): void;
  order: PlacedOrder;
  url?: string;
  html?: string;
  setComponentId(id: string): void;
  onNavStateChange(to: { url: string }): void;
};

const readable = (text = '') => text.replace(/&#(\d+);/g, (_, code) => String.fromCharCode(Number(code)));

/** Pays or cancels on the page of the bank, and gives the address that leads back to the app. */
async function payAt(url: string, answer = 'Authorised'): Promise<string> {
  const { data } = await network.get<string>(`${url}&answer=${answer}`);
  return readable(/id="back" href="([^"]+)"/.exec(data)?.[1]);
}

type Visit = 'pays' | 'cancels' | 'closes the page' | 'pays and closes the page';
const closed = () => new Error('Transaction Cancelled');

/** From now on the shopper does this at his bank. Where he never comes back, the app is ended over it. */
function goToBank(
  { atBank, closePage, stage }: App,
  visits: Visit[],
  leave?: (back: string, page: string) => void,
  meanwhile = async () => {},
) {
  const pages: string[] = [];
  async function visit(url: string): Promise<string | undefined> {
    pages.push(url);
    const next = visits.shift() ?? 'pays';
    if (next === 'cancels') return payAt(url, 'Cancelled');
    const back = next === 'closes the page' ? undefined : await payAt(url);
    await meanwhile();
    if (leave) {
      leave(back ?? '', url);
      return new Promise(() => {});
    }
    return next === 'pays' ? back : undefined;
  }
  stage.on('cards', 'handleAction', async (_environment: string, { type, url = '' }: PaymentAction) => {
    if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
    if (type === 'threeDS2Challenge') return { 'threeds2.challengeResult': 'staged-challenge' };
    const back = await visit(url);
    if (!back) throw closed();
    return Object.fromEntries(new URLSearchParams(back.split('?')[1]));
  });
  atBank(async ({ url, html = '', setComponentId, onNavStateChange }) => {
    setComponentId('page');
    const [, action, MD] = /action="([^"]+)".*name="MD" value="([^"]+)"/s.exec(html) ?? [];
    const back = await visit(url ?? `${action}?MD=${MD}`);
    if (back) onNavStateChange({ url: back });
    else closePage();
  });
  return pages;
}

const jeans = '10037000602830';
const shirt = '1010400030M';

/** Unless it is full already. */
async function fillBag({ dispatch, flows, getState }: App) {
  if (!getState().cart.data.entries?.length)
    await flows.cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
}

/** Fills the bag and chooses how to pay. Gives what the button does. */
type Prepare = (app: App) => Promise<() => Promise<unknown>>;

const american =
  (prepare: Prepare): Prepare =>
  async (app) => {
    const { dispatch, flows } = app;
    await fillBag(app);
    await flows.cart.addAndSetShippingAddress(dispatch, home);
    return prepare(app);
  };
const expiry = { expiryMonth: '09', expiryYear: '2031' };
const newCard: Prepare = async ({ data, dispatch, flows }) => {
  const ccInfo = { cardNumber: '4111111111111111', cardType: '001', ...expiry };
  const tokenInfo = await data.cart.addFlexPayment({ ccInfo });
  const flexCCInfo = { tokenInfo, cardHolderName: 'Sam Rivera', ...expiry, billingAddress: home };
  return () => flows.cart.placeFlexOrder(dispatch, { flexCCInfo });
};
const savedCard: Prepare = async ({ dispatch, flows }) => {
  const { payments } = await flows.paymentInfos.fetchPaymentInfos(dispatch);
  await flows.cart.setSavedPaymentInfo(dispatch, { paymentInfoId: payments[0]?.id ?? '' });
  return () => flows.cart.placeExpressOrder(dispatch, { cvNumber: '123' });
};
const giftCard: Prepare = async ({ dispatch, flows }) => {
  await flows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000500', pin: '1234' });
  return () => flows.giftCard.placeGiftCardOrder(dispatch);
};
const paypal: Prepare = async ({ data, dispatch, flows }) => {
  const token = await data.paypal.startPaypalFlow({});
  const { env } = require('@/env') as typeof import('@/env');
  const { data: page } = await network.get<string>(`${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`);
  await data.cart.handlePayPalResponse({ token, payerId: /PayerID=([\w-]+)/.exec(page)?.[1] ?? '' });
  return () => flows.cart.placePaypalOrder(dispatch, { token });
};
const venmo: Prepare =
  async ({ dispatch, flows }) =>
  () =>
    flows.cart.placeVenmoOrder(dispatch, { nonce: 'n', deviceData: '' });
const afterpay: Prepare = async ({ data, dispatch, flows }) => {
  const { token } = await data.user.afterPayCreateOrder();
  return () => flows.cart.afterPayCapturePayment(dispatch, { token });
};
const wallet =
  (request: 'placeApplePayOrder' | 'placeGooglePayOrder'): Prepare =>
  async ({ dispatch, flows, stage }) => {
    stage.on('payments', 'show', 'authorise');
    return () => flows.cart[request](dispatch);
  };

const european =
  (prepare: Prepare): Prepare =>
  async (app) => {
    const { dispatch, flows } = app;
    await fillBag(app);
    const { addresses } = await flows.addresses.fetchSavedAddresses(dispatch);
    await flows.cart.setShippingAddress(dispatch, { address: addresses?.[0] });
    return prepare(app);
  };
const bill = { billToFirstName: 'Ella', billToLastName: 'Hughes', billToCountry: 'GB' };
const entered =
  (type: 'scheme' | 'bcmc'): Prepare =>
  async ({ dispatch }) => {
    const { vkeFlows } = require('@/store') as typeof import('@/store');
    const card = { type, encryptedCardNumber: 'n', encryptedExpiryMonth: 'm', encryptedExpiryYear: 'y', ...bill };
    return () => vkeFlows.cart.placeAdyenOrder(dispatch, card);
  };
const onPage =
  (method: string): Prepare =>
  async ({ dispatch }) => {
    const { vkeFlows } = require('@/store') as typeof import('@/store');
    return () => vkeFlows.cart.placeAdyenHostedPaymentPageOrder(dispatch, bill, method);
  };

const indian =
  (way: string, holder?: string): Prepare =>
  async (app) => {
    const { actionCreators, dispatch, getState } = app;
    const { merakFlows } = require('@/store') as typeof import('@/store');
    const { merakDataSource } = require('@/data') as typeof import('@/data');
    const { cart, paymentInfos } = merakFlows;
    const email = members.merak_local;
    await fillBag(app);
    await merakDataSource.cart.setEmailCart({ email });
    const place = { town: 'Bengaluru', postalCode: '560001', country: { isocode: 'IN' }, region: { isocode: 'IN-KA' } };
    await cart.setBillingAddress(dispatch, { ...home, ...place, email });
    const [mode] = await cart.setDeliveryModes(dispatch);
    await cart.setDeliveryMode(dispatch, { modeId: mode?.code ?? '' });
    const { entries = [], allocatedOrderNumber } = getState().cart.data;
    await cart.reserveItems(dispatch, { entries, allocatedOrderNumber });
    await paymentInfos.fetchPaymentInfos(dispatch);
    await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: way });
    actionCreators.cart.selectPaymentMode(dispatch, way);
    const card = { encryptedCardNumber: 'n', encryptedExpiryMonth: 'm', encryptedExpiryYear: 'y', cardHolder: holder };
    return () => cart.placeOrder(dispatch, { card: holder ? card : undefined });
  };

type Way = {
  edition: Edition;
  isGuest?: boolean;
  prepare: Prepare;
  /** The request that takes the money, or tells of it. */
  route: string;
  hasPage?: boolean;
  isCash?: boolean;
};
const ways: Record<string, Way> = {
  'a new card': { edition: 'vka_local', prepare: american(newCard), route: 'POST *flex/place-order' },
  'a saved card': { edition: 'vka_local', prepare: american(savedCard), route: 'POST *token/authorization' },
  'a gift card': { edition: 'vka_local', prepare: american(giftCard), route: 'POST *giftcard/place-order' },
  PayPal: { edition: 'vka_local', prepare: american(paypal), route: 'POST *paypal/place-order' },
  Venmo: { edition: 'vka_local', prepare: american(venmo), route: 'POST *braintree/place-order' },
  Afterpay: { edition: 'vka_local', prepare: american(afterpay), route: 'GET *capture-payment' },
  'Apple Pay': {
    edition: 'vka_local',
    prepare: american(wallet('placeApplePayOrder')),
    route: 'POST *applepay/place-order*',
  },
  'Google Pay': {
    edition: 'vka_local',
    prepare: american(wallet('placeGooglePayOrder')),
    route: 'POST *googlepay/authorizepayment',
  },
  'a card in Europe': {
    edition: 'vke_local',
    prepare: european(entered('scheme')),
    route: 'POST *3ds2-adyen-response',
  },
  Bancontact: {
    edition: 'vke_local',
    prepare: european(entered('bcmc')),
    route: 'POST *authorise-3d-adyen-response',
    hasPage: true,
  },
  Klarna: {
    edition: 'vke_local',
    prepare: european(onPage('klarna')),
    route: 'POST *hpp-payment-details',
    hasPage: true,
  },
  'Apple Pay in Europe': {
    edition: 'vke_local',
    prepare: european(wallet('placeApplePayOrder')),
    route: 'POST *applepay/authorize-payment',
  },
  'Google Pay in Europe': {
    edition: 'vke_local',
    prepare: european(wallet('placeGooglePayOrder')),
    route: 'POST *googlepay/authorizepayment',
  },
  cash: { edition: 'merak_local', prepare: indian('COD'), route: 'POST */placeOrder', isCash: true },
  UPI: { edition: 'merak_local', prepare: indian('UPI'), route: 'POST */payments/details', hasPage: true },
  'UPI as a guest': {
    edition: 'merak_local',
    isGuest: true,
    prepare: indian('UPI'),
    route: 'POST */placeOrder',
    hasPage: true,
  },
  'net banking': { edition: 'merak_local', prepare: indian('NETBANKING'), route: 'POST */placeOrder', hasPage: true },
  'a card in India': {
    edition: 'merak_local',
    prepare: indian('CREDIT_DEBIT_CARD', 'Asha Rao'),
    route: 'POST */payments/details',
    hasPage: true,
  },
  'a trusted card in India': {
    edition: 'merak_local',
    prepare: indian('CREDIT_DEBIT_CARD', 'Trusted Asha'),
    route: 'POST */adyen/payments',
  },
};

const page = '<!doctype html><title>Welcome to our hotel</title>';
const unread = { route: 'GET */orders/*', drop: true, times: 3 };
const troubles: Record<string, (route: string) => object[]> = {
  'nothing goes wrong': () => [],
  'the request gets lost': (route) => [{ route, drop: true }],
  'the answer gets lost': (route) => [{ route, loseAnswer: true }],
  'the answer gets lost, and the next look': (route) => [{ route, loseAnswer: true }, unread],
  'a web page comes in its place': (route) => [{ route, status: 200, body: page }],
  'the gateway fails': (route) => [{ route, status: 502, body: page }],
};

const hasOrdered = (end: unknown) => {
  const { code, merchantReference, order } = Object(end) as Record<string, unknown>;
  return Boolean(code ?? merchantReference ?? order);
};

const { now } = Date;
/** Time passes for the app. */
const wait = (seconds: number) => {
  const later = Date.now() - now() + seconds * 1000;
  jest.spyOn(Date, 'now').mockImplementation(() => now() + later);
};

/** Presses until he hears of an order, as people do, who read why it has not worked. */
async function pressUntilOrdered(app: App, press: () => Promise<unknown>) {
  for (let at = 0; at < 4; at++) {
    if (at > 0) wait(10);
    const isFree = await app.mayPay().catch(() => undefined);
    if (isFree === false && app.told.length) return;
    if (isFree && hasOrdered(await press().catch(() => undefined))) return;
  }
  throw new Error('He never hears of his order');
}

/** A wallet's sheet names a total of its own, as it brings the address. */
function totalOnSheet({ stage }: App) {
  const [, sheet] = (stage.calls('payments', 'show').at(-1)?.args ?? []) as [unknown?, PaymentDetails?];
  return sheet && Math.round(Number(sheet.total.amount.value) * 100);
}

async function expectOneOrder(app: App, totalOfBag: number, { isCash }: Way) {
  const { books } = await control();
  const entry = { guid: expect.any(String), total: totalOnSheet(app) ?? totalOfBag };
  expect(books).toEqual({ charged: isCash ? [] : [entry], ordered: [entry] });
}

beforeEach(() => control({ reset: true }));
afterEach(() => jest.restoreAllMocks());

const totalOf = ({ getState }: App) => Math.round((getState().cart.data.totalPriceWithTax?.value ?? 0) * 100);

const cases = Object.keys(ways).flatMap((way) => Object.keys(troubles).map((trouble) => [way, trouble] as const));
test.each(cases)('%s, and %s: charged once, for one order', async (name, trouble) => {
  const way = ways[name] as Way;
  const app = await startApp(way);
  goToBank(app, []);
  const press = await way.prepare(app);
  const total = totalOf(app);
  await control({ next: troubles[trouble]?.(way.route) });
  await pressUntilOrdered(app, () => Promise.all([press(), press()]).then(([end]) => end));
  await expectOneOrder(app, total, way);
});

/** Something happens to the request that orders, with the next press. */
async function disturb(name: string, press: () => Promise<unknown>, trouble: object) {
  const { route } = ways[name] as Way;
  // A wallet may name another total first, and the first answer to the bank leads to the next question.
  if (name === 'Google Pay') await press().catch(() => {});
  const isAsked = name === 'a card in Europe';
  await control({ next: [...(isAsked ? [{ route, delay: 1 }] : []), { route, ...trouble }] });
}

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
      const way = ways[name] as Way;
      const app = await startApp(way);
      goToBank(app, []);
      const press = await way.prepare(app);
      const total = totalOf(app);
      await disturb(name, press, { repeat: true, ...answer });
      expect(hasOrdered(await press())).toBe(true);
      await expectOneOrder(app, total, way);
    });
  },
);

/** Waits for what is still under way. */
async function untilIn(book: keyof Told['books']) {
  for (let at = 0; at < 2000 && !(await control()).books[book].length; at++)
    await new Promise((resolve) => setTimeout(resolve, 5));
}

test.each(Object.keys(ways))(
  '%s, and the connection ends before the shop is done: he hears of his order at the next look',
  async (name) => {
    const way = ways[name] as Way;
    const app = await startApp(way);
    goToBank(app, []);
    const press = await way.prepare(app);
    const total = totalOf(app);
    await disturb(name, press, { loseAnswer: true, delay: 2500 });
    const isTold = hasOrdered(await press().catch(() => undefined));
    await app.look();
    await untilIn(way.isCash ? 'ordered' : 'charged');
    await app.look();
    expect(app.told).toHaveLength(isTold ? 0 : 1);
    await expectOneOrder(app, total, way);
  },
);

test.each(['a saved card', 'a trusted card in India', 'Klarna', 'UPI'])(
  '%s: a shop that breaks down whenever it is asked for the order keeps nobody from paying for ever',
  async (name) => {
    const way = ways[name] as Way;
    const app = await startApp(way);
    goToBank(app, ['closes the page']);
    const press = await way.prepare(app);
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

test.each([
  ['soon: he has his order', 11, 1],
  ['the next day: nothing is ordered that he has given up, and he can buy anew', 20 * 3600, 0],
])('the app ends while Apple Pay holds the money and nothing is ordered. He looks %s', async (_what, later, orders) => {
  const way = ways['Apple Pay'] as Way;
  const app = await startApp(way);
  const press = await way.prepare(app);
  await control({ next: { route: way.route, drop: true } });
  void press().catch(() => {});
  const countHolds = async () => (await control()).log.filter(({ path }) => path.endsWith('authorize-payment')).length;
  while (!(await countHolds())) await new Promise((resolve) => setTimeout(resolve, 5));
  const next = await startApp(way, await app.end());
  wait(later);
  await next.look();
  expect(next.told).toHaveLength(orders);
  expect(await countHolds()).toBe(1);
  if (orders) await expectOneOrder(app, 0, way);
  else expect((await control()).books.ordered).toEqual([]);
  expect(await next.mayPay()).toBe(true);
});

const isAtBank = ([, { hasPage }]: [string, Way]) => hasPage;
const visits = Object.entries(ways)
  .filter(isAtBank)
  .flatMap(([way]) => (['pays and closes the page', 'closes the page'] as const).map((visit) => [way, visit] as const));
test.each(visits)('%s, and he %s: charged once, for one order', async (name, visit) => {
  const way = ways[name] as Way;
  const app = await startApp(way);
  goToBank(app, [visit]);
  const press = await way.prepare(app);
  const total = totalOf(app);
  await pressUntilOrdered(app, press);
  await expectOneOrder(app, total, way);
});

const atBank = Object.entries(ways)
  .filter(isAtBank)
  .map(([way]) => way);

/** He was sent to his bank, and has closed its page without a word of it. Gives the page, which lives on. */
async function closePage(app: App, way: Way, ...next: Visit[]) {
  const [press, pages] = [await way.prepare(app), goToBank(app, ['closes the page', ...next])];
  const total = totalOf(app);
  const { requestResult } = require('@/store') as typeof import('@/store');
  // He knows what he did.
  expect(await press()).toBeFalsy();
  expect(requestResult(app.getState(), 'cart', 'placeAdyenOrder')?.error).toBeUndefined();
  return { page: pages[0] ?? '', press, total };
}

test.each(atBank)('%s, closed and then paid in the app of the bank: the next press pays nothing more', async (name) => {
  const way = ways[name] as Way;
  const app = await startApp(way);
  const { page, press, total } = await closePage(app, way);
  await payAt(page);
  await pressUntilOrdered(app, press);
  expect(app.told).toHaveLength(1);
  await expectOneOrder(app, total, way);
});

const others = { vka_local: 'a saved card', vke_local: 'a card in Europe', merak_local: 'cash' };
test.each(atBank)('%s, closed: no other way opens before the bank says that nobody pays there', async (name) => {
  const way = ways[name] as Way;
  const other = ways[others[way.edition]] as Way;
  const app = await startApp(way);
  const { page, total } = await closePage(app, way, 'cancels');
  const press = await other.prepare(app);
  app.stay();
  expect(await app.mayPay()).toBe(false);
  app.goBack();
  expect(await app.mayPay()).toBe(false);
  expect(app.asked).toHaveLength(2);
  expect(await app.mayPay()).toBe(true);
  await press();
  await payAt(page).catch(() => {});
  await expectOneOrder(app, total, other);
  expect(app.told).toEqual([]);
});

test.each(['Klarna', 'UPI', 'UPI as a guest'])(
  '%s, paid though nobody can be told of it or asked about it: he hears of his order',
  async (name) => {
    const way = ways[name] as Way;
    const app = await startApp(way);
    goToBank(app, []);
    const press = await way.prepare(app);
    const route = name === 'Klarna' ? way.route : 'POST */payments/details';
    await control({
      next: [
        { route, loseAnswer: true },
        { route, status: 502, body: page, times: 5 },
      ],
    });
    expect(hasOrdered(await press())).toBe(true);
  },
);

test.each(['Klarna', 'UPI'])(
  '%s, paid while somebody else signs in: nobody but he is told, and he is',
  async (name) => {
    const way = ways[name] as Way;
    const app = await startApp(way);
    const press = await way.prepare(app);
    const total = totalOf(app);
    goToBank(app, ['pays'], undefined, () => app.signIn('nina@example.com'));
    await press().catch(() => {});
    expect(await app.mayPay()).toBe(true);
    expect(app.told).toEqual([]);
    await app.signIn(members[way.edition]);
    await app.look();
    expect(app.told).toHaveLength(1);
    await expectOneOrder(app, total, way);
  },
);

test('Klarna, left by a link while its page is open: no other way opens beside it, and he can pay once it is cancelled', async () => {
  const way = ways.Klarna as Way;
  const app = await startApp(way);
  const press = await way.prepare(app);
  await new Promise((leave) => {
    goToBank(app, ['closes the page'], leave);
    void press();
  });
  const total = totalOf(app);
  app.stay();
  expect(await app.mayPay()).toBe(false);
  expect(app.asked).toHaveLength(1);
  goToBank(app, ['cancels']);
  app.goBack();
  expect(await app.mayPay()).toBe(false);
  await pressUntilOrdered(app, press);
  await expectOneOrder(app, total, way);
});

test('a payment for the bag as it was is not joined by a second one, and takes no sum that is shown no more', async () => {
  const way = ways.Klarna as Way;
  const app = await startApp(way);
  const { press } = await closePage(app, way);
  app.stay();
  await app.mayPay();
  await app.flows.cart.addCartItem(app.dispatch, { variantCode: jeans, quantity: 1 });
  app.goBack();
  expect(await app.mayPay()).toBe(false);
  expect(app.asked).toEqual([expect.stringMatching(/^Go back/), expect.stringMatching(/^Your bag has changed/)]);
  expect((await control()).books.charged).toEqual([]);
  expect(await app.mayPay()).toBe(true);
  const total = totalOf(app);
  await press();
  await expectOneOrder(app, total, way);
});

test.each(['UPI', 'UPI as a guest'])('%s, and he pays after he has put more into the bag: it is kept', async (name) => {
  const way = ways[name] as Way;
  const app = await startApp(way);
  const { page, total } = await closePage(app, way);
  for (const variantCode of [jeans, shirt])
    await app.flows.cart.addCartItem(app.dispatch, { variantCode, quantity: 1 });
  await payAt(page);
  await app.look();
  expect(app.told).toHaveLength(1);
  await expectOneOrder(app, total, way);
  const left = () => app.getState().cart.data.entries?.map(({ product, quantity }) => [product.code, quantity]);
  for (let at = 0; at < 500 && left()?.length !== 2; at++) await new Promise((resolve) => setTimeout(resolve, 10));
  expect(left()?.sort()).toEqual([
    [jeans, 1],
    [shirt, 1],
  ]);
});

test('what the next bag refuses keeps nothing else out of it', async () => {
  const way = ways.UPI as Way;
  const app = await startApp(way);
  const { page } = await closePage(app, way);
  for (const variantCode of [jeans, shirt])
    await app.flows.cart.addCartItem(app.dispatch, { variantCode, quantity: 1 });
  await payAt(page);
  await control({
    next: [{ route: 'POST *entries', status: 400, body: { errors: [{ type: 'InsufficientStockError' }] } }],
  });
  await app.look();
  const left = () => app.getState().cart.data.entries?.map(({ product }) => product.code);
  for (let at = 0; at < 500 && !left()?.length; at++) await new Promise((resolve) => setTimeout(resolve, 10));
  expect(left()).toEqual([shirt]);
});

/** The bank takes the money on its page, whatever the app does. Bancontact's waits until its answer was sent on. */
const takers = atBank.filter((way) => way !== 'Bancontact');
const starts = [
  ...atBank.map((way) => [way, 'by the link of the bank'] as const),
  ...takers.map((way) => [way, 'by hand after paying'] as const),
];
test.each(starts)('%s, and the app is ended at the bank and started %s: charged once, told once', async (name, how) => {
  const way = ways[name] as Way;
  const first = await startApp(way);
  const press = await way.prepare(first);
  const total = totalOf(first);
  const link = await new Promise<string>((leave) => {
    goToBank(first, ['pays'], leave);
    void press();
  });
  const app = await startApp(way, await first.end(), how === 'by the link of the bank' ? link : undefined);
  goToBank(app, []);
  await app.look();
  const isTold = app.told.length > 0;
  if (!isTold) await pressUntilOrdered(app, await way.prepare(app));
  await expectOneOrder(app, total, way);
  await app.look();
  expect(app.told).toHaveLength(isTold ? 1 : 0);
});

/** He was sent to his bank, and the phone has ended the app before he has paid. Gives the page that is still open. */
async function leaveAtBank(way: Way) {
  const first = await startApp(way);
  const press = await way.prepare(first);
  const total = totalOf(first);
  const page = await new Promise<string>((leave) => {
    goToBank(first, ['closes the page'], (_back, url) => leave(url));
    void press();
  });
  const app = await startApp(way, await first.end());
  goToBank(app, []);
  return { app, page, total };
}

test.each(takers)(
  '%s, and he pays on a page that has outlived the app: nothing else is paid meanwhile',
  async (name) => {
    const way = ways[name] as Way;
    const { app, page, total } = await leaveAtBank(way);
    await app.look();
    app.stay();
    expect(await app.mayPay()).toBe(false);
    expect(app.told).toEqual([]);
    await payAt(page);
    expect(await app.mayPay()).toBe(false);
    expect(app.told).toHaveLength(1);
    await expectOneOrder(app, total, way);
  },
);

test.each(atBank)('%s, and a new run of the app takes him back to that page', async (name) => {
  const way = ways[name] as Way;
  const { app, total } = await leaveAtBank(way);
  expect(await app.mayPay()).toBe(false);
  expect(app.told).toHaveLength(1);
  await expectOneOrder(app, total, way);
});

test.each(atBank)('%s, and he never pays on that page: he can pay anew once it has ended', async (name) => {
  const way = ways[name] as Way;
  const { app, page, total } = await leaveAtBank(way);
  const now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now + 16 * 60_000);
  await control({ advance: 16 * 60_000 });
  expect(await app.mayPay()).toBe(true);
  jest.mocked(Date.now).mockRestore();
  await pressUntilOrdered(app, await way.prepare(app));
  await payAt(page).catch(() => {});
  await expectOneOrder(app, total, way);
});

test.each(['Bancontact', 'Klarna', 'UPI', 'UPI as a guest'])(
  '%s: a link to the app that runs again brings the answer, and a forged one ends nothing',
  async (name) => {
    const way = ways[name] as Way;
    const { app, page, total } = await leaveAtBank(way);
    await app.look();
    app.follow(`${app.returnUrl}?redirectResult=forged.Refused&MD=x&PaRes=x`);
    app.stay();
    expect(await app.mayPay()).toBe(false);
    expect(app.told).toEqual([]);
    app.follow(await payAt(page));
    await app.look();
    expect(app.told).toHaveLength(1);
    await expectOneOrder(app, total, way);
  },
);

test('a guest who signs in after an unsettled payment is told of his order, and does not find it in his bag', async () => {
  const way = ways['UPI as a guest'] as Way;
  const app = await startApp(way);
  goToBank(app, []);
  const press = await way.prepare(app);
  const total = totalOf(app);
  await control({
    next: [{ route: 'POST */payments/details', drop: true, times: 2 }, unread],
  });
  await expect(press()).rejects.toMatchObject({ errorType: 'PaymentUnsettled' });
  await app.signIn(members.merak_local);
  expect(app.getState().cart.data.entries ?? []).toEqual([]);
  expect(await app.mayPay()).toBe(false);
  expect(app.told).toHaveLength(1);
  await app.flows.cart.fetchCart(app.dispatch);
  expect(app.getState().cart.data.entries ?? []).toEqual([]);
  await expectOneOrder(app, total, way);
});

test('a guest who signs in while his payment is open is led back to it from his empty bag, which he gets back', async () => {
  const way = ways['UPI as a guest'] as Way;
  const app = await startApp(way);
  await closePage(app, way, 'cancels');
  await app.signIn(members.merak_local);
  const entries = () => app.getState().cart.data.entries ?? [];
  expect(entries()).toEqual([]);
  await app.lookFromEmptyBag();
  expect(app.asked).toEqual([expect.stringMatching(/^Go back/)]);
  for (let at = 0; at < 500 && !entries().length; at++) await new Promise((resolve) => setTimeout(resolve, 10));
  expect(entries()).toMatchObject([{ product: { code: jeans }, quantity: 1 }]);
  expect(await app.mayPay()).toBe(true);
});

test('who empties his bag himself is not asked about its payment', async () => {
  const way = ways.UPI as Way;
  const app = await startApp(way);
  await closePage(app, way);
  await app.flows.cart.changeCartItemQty(app.dispatch, { cartIndex: 0, newQty: 0 });
  expect(app.getState().cart.data.entries).toEqual([]);
  await app.lookFromEmptyBag();
  expect(app.asked).toEqual([]);
});

test.each(Object.keys(ways))(
  '%s, and the phone ends the app while the shop takes the order: told once',
  async (name) => {
    const way = ways[name] as Way;
    const first = await startApp(way);
    goToBank(first, []);
    const press = await way.prepare(first);
    const total = totalOf(first);
    // A wallet may name another total first.
    void pressUntilOrdered(first, press).catch(() => {});
    await untilIn('ordered');
    const app = await startApp(way, await first.end());
    await app.look();
    await expectOneOrder(first, total, way);
    expect(app.told).toHaveLength(1);
    expect(app.told[0]?.paymentResponse ?? 'Authorised').toBe('Authorised');
  },
);

test.each(['a saved card', 'a trusted card in India'])(
  '%s, and he ends the app and starts it again before the shop is done: told once',
  async (name) => {
    const way = ways[name] as Way;
    const first = await startApp(way);
    const press = await way.prepare(first);
    const total = totalOf(first);
    await control({ next: { route: way.route, delay: 4000 } });
    void press().catch(() => {});
    const address = way.route.split('*').at(-1) ?? '';
    while (!first.sent.some((url) => url.endsWith(address))) await new Promise((resolve) => setTimeout(resolve, 5));
    const app = await startApp(way, await first.end());
    await app.look();
    await untilIn('charged');
    await app.look();
    expect(app.told).toHaveLength(1);
    await expectOneOrder(first, total, way);
  },
);

test.each(['a saved card', 'Klarna', 'UPI'])(
  '%s: who signs in meanwhile hears nothing, and is not kept waiting',
  async (name) => {
    const way = ways[name] as Way;
    const app = await startApp(way);
    goToBank(app, []);
    const press = await way.prepare(app);
    const total = totalOf(app);
    const { route, hasPage } = way;
    await control({ next: [{ route, loseAnswer: true }, hasPage ? { route, drop: true } : unread] });
    await press().catch(() => {});
    await app.signIn('nina@example.com');
    expect(await app.mayPay()).toBe(true);
    expect(app.told).toEqual([]);
    await app.signIn(members[way.edition]);
    await app.look();
    expect(app.told).toHaveLength(1);
    await expectOneOrder(app, total, way);
  },
);
