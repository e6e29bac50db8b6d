import { home, shortenPauses } from '@/data/testing';
import { http } from '@/platform/http';
import type { PaymentAction, PaymentDetails } from '@/platform/payments';
import type { PlacedOrder } from '@/records/order';

// Helpers for payment tests: an app that can be closed and started again, a shop that records charges and orders, and
// every payment method.

type StoredEntries = [key: string, text: string | null][];
type Storage = typeof import('@react-native-async-storage/async-storage')['default'];
type Edition = 'vka_local' | 'vke_local' | 'merak_local';
type ShopRecord = { guid: string; total: number };
type ShopState = { log: { path: string }[]; books: { charged: ShopRecord[]; ordered: ShopRecord[] } };

const { startBackEnd } = jest.requireActual('../../../backend/server.ts') as {
  startBackEnd(): Promise<{ origin: string; close(): Promise<void> }>;
};
let shopOrigin = '';
let closeShop: () => Promise<void>;

/** The HTTP client of the tests. The app has a client of its own. */
const httpClient = http.create();
export const controlShop = async (call: object = {}) =>
  (await httpClient.post<ShopState>(`${shopOrigin}/_control`, call)).data;

export const memberEmails = {
  vka_local: 'sam@example.com',
  vke_local: 'ella@example.com',
  merak_local: 'asha@example.com',
};
const getCredentials = (username: string) => ({ username, password: 'Cotton-2026' });

/** Creates a new promise for each call, because a shared one would keep everything in memory that waits for it. */
const waitForever = () => new Promise<never>(() => {});

/**
 * Starts the app with newly loaded modules. `previousStorage` is the storage that the previous run of the app has left.
 */
export async function startApp(
  { edition, isGuest }: Pick<PaymentCase, 'edition' | 'isGuest'>,
  previousStorage: StoredEntries = [],
  link?: string,
) {
  jest.resetModules();
  const storage = require('@react-native-async-storage/async-storage') as Storage;
  await storage.multiSet(previousStorage.map(([key, text]) => [key, text ?? '']));
  const phone = { isOver: false, sent: [] as string[] };
  const axios = require('axios') as typeof import('axios')['default'];
  const send = axios.getAdapter(axios.defaults.adapter);
  // After `end`, the app sends no requests and gets no answers.
  axios.defaults.adapter = async (request) => {
    if (phone.isOver) return waitForever();
    phone.sent.push(request.url ?? '');
    return send(request).finally(() => (phone.isOver ? waitForever() : undefined));
  };
  const environment = require('@/env') as typeof import('@/env');
  const { port } = new URL(shopOrigin);
  environment.setEnvironment(
    JSON.parse(JSON.stringify(environment.environments[edition]).replaceAll(':4010', `:${port}`)),
  );
  const { stage } = require('@/platform/stage') as typeof import('@/platform/stage');
  stage.scriptAnswer('links', 'initial', link ?? null);
  const { navigation } = require('@/platform/navigation') as typeof import('@/platform/navigation');
  const shownOrders: PlacedOrder[] = [];
  /** Simulates what the shopper does on a page that the app shows in its own web view. */
  let visit = (_props: ShownScreenProps) => {};
  /**
   * For each time that the app has asked whether to pay again, this has the text of the button that does not pay again.
   * The shopper presses that button if `decision` is "is careful".
   */
  const payAgainQuestions: string[] = [];
  let decision: 'is careful' | 'pays again' | 'closes the popup' = 'pays again';
  const { registerPopups } = require('@/ui/popups') as typeof import('@/ui/popups');
  registerPopups((require('@/ui/popups/loaders') as typeof import('@/ui/popups/loaders')).sharedPopups);
  jest.spyOn(navigation, 'showModal').mockImplementation(async (layout) => {
    const { component, stack } = layout as {
      component?: ShownScreen;
      stack?: { children: { component: ShownScreen }[] };
    };
    const { name, passProps } = component ?? stack?.children[0]?.component ?? {};
    if (name === 'PopupScreen' && passProps) {
      payAgainQuestions.push(passProps.contentProps.confirmText);
      passProps.onModalClosed({ completed: decision !== 'closes the popup', value: decision === 'is careful' });
    } else if (name === 'OrderConfirmationDetailsScreen' && passProps) shownOrders.push(passProps.order);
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
  const { actionCreators, chainActionCreators, getState, createReduxStore } =
    require('@/store') as typeof import('@/store');
  const { mayPay, showUnseenOrder: showOrderIfUnseen } = require('./lastOrder') as typeof import('./lastOrder');
  const { getAdyenReturnUrl } = require('@/commerce/adyen') as typeof import('@/commerce/adyen');
  const { keepBankLink } = require('@/store/flows/lastOrder') as typeof import('@/store/flows/lastOrder');
  const { dispatch } = createReduxStore();
  if (previousStorage.length && !isGuest) await vellsDataSource.auth.renewAccess();
  else await vellsDataSource.auth.guestLogin();
  const { baseStore, cart, user } = chainActionCreators();
  const { BaseStore } = require('@/core/baseStore') as typeof import('@/core/baseStore');
  BaseStore.setBaseStore(await baseStore.fetchBaseStore(dispatch, environment.env.app.vells.countryCode));
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  if (!previousStorage.length && !isGuest) await vellsDataSource.auth.login(getCredentials(memberEmails[edition]));
  if (!isGuest) await user.fetchUser(dispatch);
  await cart.fetchCart(dispatch);
  return {
    dispatch,
    getState,
    actionCreators,
    flows: chainActionCreators(),
    data: vellsDataSource,
    stage,
    shownOrders,
    payAgainQuestions,
    /** Sets what the shopper chooses whenever the app asks whether to pay again. */
    setPayAgainChoice(next: typeof decision) {
      decision = next;
    },
    async signIn(username: string) {
      await vellsDataSource.auth.login(getCredentials(username));
      await cart.fetchCart(dispatch);
    },
    returnToApp: () => showOrderIfUnseen(dispatch),
    returnToEmptyBag: () => showOrderIfUnseen(dispatch, () => true),
    returnUrl: getAdyenReturnUrl(),
    openBankLink: (link: string) => expect(keepBankLink(link)).toBe(true),
    mayPay: () => mayPay(dispatch),
    atBank(next: typeof visit) {
      visit = next;
    },
    closePage() {
      for (const listener of listeners) listener({ componentId: 'page' });
    },
    sent: phone.sent,
    /** Ends the app at once, as a phone does when it needs memory. Resolves to the storage that is left. */
    async end() {
      phone.isOver = true;
      return [...(await storage.multiGet(await storage.getAllKeys()))] as StoredEntries;
    },
  };
}
export type App = Awaited<ReturnType<typeof startApp>>;
type ShownScreen = { name: string; passProps: ShownScreenProps };
type ShownScreenProps = {
  contentProps: { confirmText: string };
  onModalClosed(result: object): void;
  order: PlacedOrder;
  url?: string;
  html?: string;
  setComponentId(id: string): void;
  onNavStateChange(to: { url: string }): void;
};

const decodeCharacters = (text = '') => text.replace(/&#(\d+);/g, (_, code) => String.fromCharCode(Number(code)));

/** Pays or cancels on the bank's page. Resolves to the address that leads back to the app. */
export async function payOnBankPage(url: string, answer = 'Authorised'): Promise<string> {
  const { data } = await httpClient.get<string>(`${url}&answer=${answer}`);
  return decodeCharacters(/id="back" href="([^"]+)"/.exec(data)?.[1]);
}

export type BankVisitAction = 'pays' | 'cancels' | 'closes the page' | 'pays and closes the page';
const createCancelledError = () => new Error('Transaction Cancelled');

/**
 * Sets what the shopper does on the next visits to the bank's page. If `leave` is set, it is called instead of a return
 * to the app, so that the test can end the app at this moment.
 */
export function setBankVisits(
  { atBank, closePage, stage }: App,
  visits: BankVisitAction[],
  leave?: (returnUrl: string, page: string) => void,
  meanwhile = async () => {},
) {
  const pages: string[] = [];
  async function visit(url: string): Promise<string | undefined> {
    pages.push(url);
    const next = visits.shift() ?? 'pays';
    if (next === 'cancels') return payOnBankPage(url, 'Cancelled');
    const returnUrl = next === 'closes the page' ? undefined : await payOnBankPage(url);
    await meanwhile();
    if (leave) {
      leave(returnUrl ?? '', url);
      return new Promise(() => {});
    }
    return next === 'pays' ? returnUrl : undefined;
  }
  stage.scriptAnswer('cards', 'handleAction', async (_environment: string, { type, url = '' }: PaymentAction) => {
    if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
    if (type === 'threeDS2Challenge') return { 'threeds2.challengeResult': 'staged-challenge' };
    const returnUrl = await visit(url);
    if (!returnUrl) throw createCancelledError();
    return Object.fromEntries(new URLSearchParams(returnUrl.split('?')[1]));
  });
  atBank(async ({ url, html = '', setComponentId, onNavStateChange }) => {
    setComponentId('page');
    const [, action, MD] = /action="([^"]+)".*name="MD" value="([^"]+)"/s.exec(html) ?? [];
    const returnUrl = await visit(url ?? `${action}?MD=${MD}`);
    if (returnUrl) onNavStateChange({ url: returnUrl });
    else closePage();
  });
  return pages;
}

export const jeansCode = '10037000602830';
export const shirtCode = '1010400030M';

/** Adds a product if the bag is empty. */
async function fillBag({ dispatch, flows, getState }: App) {
  if (!getState().cart.data.entries?.length)
    await flows.cart.addCartItem(dispatch, { variantCode: jeansCode, quantity: 1 });
}

/** Fills the bag and selects a payment method. Resolves to the action of the payment button. */
type Prepare = (app: App) => Promise<() => Promise<unknown>>;

const prepareInAmericas =
  (prepare: Prepare): Prepare =>
  async (app) => {
    const { dispatch, flows } = app;
    await fillBag(app);
    await flows.cart.addAndSetShippingAddress(dispatch, home);
    return prepare(app);
  };
const expiryDate = { expiryMonth: '09', expiryYear: '2099' };
const prepareNewCard: Prepare = async ({ data, dispatch, flows }) => {
  const ccInfo = { cardNumber: '4111111111111111', cardType: '001', ...expiryDate };
  const tokenInfo = await data.cart.addFlexPayment({ ccInfo });
  const flexCCInfo = { tokenInfo, cardHolderName: 'Sam Rivera', ...expiryDate, billingAddress: home };
  return () => flows.cart.placeFlexOrder(dispatch, { flexCCInfo });
};
const prepareSavedCard: Prepare = async ({ dispatch, flows }) => {
  const { payments } = await flows.paymentInfos.fetchPaymentInfos(dispatch);
  await flows.cart.setSavedPaymentInfo(dispatch, { paymentInfoId: payments[0]?.id ?? '' });
  return () => flows.cart.placeExpressOrder(dispatch, { cvNumber: '123' });
};
const prepareGiftCard: Prepare = async ({ dispatch, flows }) => {
  await flows.giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000500', pin: '1234' });
  return () => flows.giftCard.placeGiftCardOrder(dispatch);
};
const preparePaypal: Prepare = async ({ data, dispatch, flows }) => {
  const token = await data.paypal.startPaypalFlow({});
  const { env } = require('@/env') as typeof import('@/env');
  const { data: page } = await httpClient.get<string>(`${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`);
  await data.cart.handlePayPalResponse({ token, payerId: /PayerID=([\w-]+)/.exec(page)?.[1] ?? '' });
  return () => flows.cart.placePaypalOrder(dispatch, { token });
};
const prepareVenmo: Prepare =
  async ({ dispatch, flows }) =>
  () =>
    flows.cart.placeVenmoOrder(dispatch, { nonce: 'n', deviceData: '' });
const prepareAfterpay: Prepare = async ({ data, dispatch, flows }) => {
  const { token } = await data.user.afterPayCreateOrder();
  return () => flows.cart.afterPayCapturePayment(dispatch, { token });
};
const prepareWallet =
  (request: 'placeApplePayOrder' | 'placeGooglePayOrder'): Prepare =>
  async ({ dispatch, flows, stage }) => {
    stage.scriptAnswer('payments', 'show', 'authorise');
    return () => flows.cart[request](dispatch);
  };

const prepareInEurope =
  (prepare: Prepare): Prepare =>
  async (app) => {
    const { dispatch, flows } = app;
    await fillBag(app);
    const { addresses } = await flows.addresses.fetchSavedAddresses(dispatch);
    await flows.cart.setShippingAddress(dispatch, { address: addresses?.[0] });
    return prepare(app);
  };
const billingNameFields = { billToFirstName: 'Ella', billToLastName: 'Hughes', billToCountry: 'GB' };
const prepareEnteredCard =
  (type: 'scheme' | 'bcmc'): Prepare =>
  async ({ dispatch }) => {
    const { vkeFlows } = require('@/store') as typeof import('@/store');
    const card = {
      type,
      encryptedCardNumber: 'n',
      encryptedExpiryMonth: 'm',
      encryptedExpiryYear: 'y',
      ...billingNameFields,
    };
    return () => vkeFlows.cart.placeAdyenOrder(dispatch, card);
  };
const prepareSavedEuropeanCard: Prepare = async ({ dispatch }) => {
  const { vkeFlows } = require('@/store') as typeof import('@/store');
  const { payments } = await vkeFlows.paymentInfos.fetchPaymentInfos(dispatch);
  return () => vkeFlows.cart.placeAdyenOrder(dispatch, { expressCvv: 'n' }, payments[0]);
};
/** Creates the case of a European payment method that opens the page of a bank or of another company. */
export const createBankPageCase = (method: string): PaymentCase => ({
  edition: 'vke_local',
  prepare: prepareInEurope(async ({ dispatch }) => {
    const { vkeFlows } = require('@/store') as typeof import('@/store');
    return () => vkeFlows.cart.placeAdyenHostedPaymentPageOrder(dispatch, billingNameFields, method);
  }),
  route: 'POST *hpp-payment-details',
  hasPage: true,
});

const prepareInIndia =
  (paymentMode: string, holder?: string): Prepare =>
  async (app) => {
    const { actionCreators, dispatch, getState } = app;
    const { merakFlows } = require('@/store') as typeof import('@/store');
    const { merakDataSource } = require('@/data') as typeof import('@/data');
    const { cart, paymentInfos } = merakFlows;
    const email = memberEmails.merak_local;
    await fillBag(app);
    await merakDataSource.cart.setEmailCart({ email });
    const place = { town: 'Bengaluru', postalCode: '560001', country: { isocode: 'IN' }, region: { isocode: 'IN-KA' } };
    await cart.setBillingAddress(dispatch, { ...home, ...place, email });
    const [mode] = await cart.setDeliveryModes(dispatch);
    await cart.setDeliveryMode(dispatch, { modeId: mode?.code ?? '' });
    const { entries = [], allocatedOrderNumber } = getState().cart.data;
    await cart.reserveItems(dispatch, { entries, allocatedOrderNumber });
    await paymentInfos.fetchPaymentInfos(dispatch);
    await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: paymentMode });
    actionCreators.cart.selectPaymentMode(dispatch, paymentMode);
    const card = { encryptedCardNumber: 'n', encryptedExpiryMonth: 'm', encryptedExpiryYear: 'y', cardHolder: holder };
    return () => cart.placeOrder(dispatch, { card: holder ? card : undefined });
  };

export type PaymentCase = {
  edition: Edition;
  isGuest?: boolean;
  prepare: Prepare;
  /** The request that takes the money or reports the payment. */
  route: string;
  hasPage?: boolean;
  isCash?: boolean;
  /** Only the answer to this request says that the shopper has paid. If it is lost, the app cannot find out. */
  isReportedOnlyOnce?: boolean;
};
export const paymentCases: Record<string, PaymentCase> = {
  'a new card': { edition: 'vka_local', prepare: prepareInAmericas(prepareNewCard), route: 'POST *flex/place-order' },
  'a saved card': {
    edition: 'vka_local',
    prepare: prepareInAmericas(prepareSavedCard),
    route: 'POST *token/authorization',
  },
  'a gift card': {
    edition: 'vka_local',
    prepare: prepareInAmericas(prepareGiftCard),
    route: 'POST *giftcard/place-order',
  },
  PayPal: { edition: 'vka_local', prepare: prepareInAmericas(preparePaypal), route: 'POST *paypal/place-order' },
  Venmo: { edition: 'vka_local', prepare: prepareInAmericas(prepareVenmo), route: 'POST *braintree/place-order' },
  Afterpay: { edition: 'vka_local', prepare: prepareInAmericas(prepareAfterpay), route: 'GET *capture-payment' },
  'Apple Pay': {
    edition: 'vka_local',
    prepare: prepareInAmericas(prepareWallet('placeApplePayOrder')),
    route: 'POST *applepay/place-order*',
  },
  'Google Pay': {
    edition: 'vka_local',
    prepare: prepareInAmericas(prepareWallet('placeGooglePayOrder')),
    route: 'POST *googlepay/authorizepayment',
  },
  'a card in Europe': {
    edition: 'vke_local',
    prepare: prepareInEurope(prepareEnteredCard('scheme')),
    route: 'POST *3ds2-adyen-response',
  },
  'a saved card in Europe': {
    edition: 'vke_local',
    prepare: prepareInEurope(prepareSavedEuropeanCard),
    route: 'POST *adyen/place-order',
  },
  Bancontact: {
    edition: 'vke_local',
    prepare: prepareInEurope(prepareEnteredCard('bcmc')),
    route: 'POST *authorise-3d-adyen-response',
    hasPage: true,
  },
  Klarna: createBankPageCase('klarna'),
  'Apple Pay in Europe': {
    edition: 'vke_local',
    prepare: prepareInEurope(prepareWallet('placeApplePayOrder')),
    route: 'POST *applepay/authorize-payment',
  },
  'Google Pay in Europe': {
    edition: 'vke_local',
    prepare: prepareInEurope(prepareWallet('placeGooglePayOrder')),
    route: 'POST *googlepay/authorizepayment',
  },
  cash: { edition: 'merak_local', prepare: prepareInIndia('COD'), route: 'POST */placeOrder', isCash: true },
  UPI: { edition: 'merak_local', prepare: prepareInIndia('UPI'), route: 'POST */payments/details', hasPage: true },
  'UPI as a guest': {
    edition: 'merak_local',
    isGuest: true,
    prepare: prepareInIndia('UPI'),
    route: 'POST */placeOrder',
    hasPage: true,
  },
  'net banking': {
    edition: 'merak_local',
    prepare: prepareInIndia('NETBANKING'),
    route: 'POST */placeOrder',
    hasPage: true,
  },
  'a card in India': {
    edition: 'merak_local',
    prepare: prepareInIndia('CREDIT_DEBIT_CARD', 'Asha Rao'),
    route: 'POST */payments/details',
    hasPage: true,
  },
  'a trusted card in India': {
    edition: 'merak_local',
    prepare: prepareInIndia('CREDIT_DEBIT_CARD', 'Trusted Asha'),
    route: 'POST */adyen/payments',
    isReportedOnlyOnce: true,
  },
};

export const unrelatedPage = '<!doctype html><title>Welcome to our hotel</title>';
export const orderQueryFault = { route: 'GET */orders/*', drop: true };
export const hasOrdered = (paymentResult: unknown) => {
  const { allocatedOrderNumber, merchantReference, order } = Object(paymentResult) as Record<string, unknown>;
  return Boolean(allocatedOrderNumber ?? merchantReference ?? order);
};

const { now } = Date;
/** Moves the app's clock forward. */
export const advanceClock = (seconds: number) => {
  const later = Date.now() - now() + seconds * 1000;
  jest.spyOn(Date, 'now').mockImplementation(() => now() + later);
};

/** Presses the payment button until the shopper sees an order, as shoppers do after they have read an error. */
export async function pressUntilOrdered(app: App, press: () => Promise<unknown>) {
  for (let at = 0; at < 4; at++) {
    if (at > 0) advanceClock(10);
    const isAllowed = await app.mayPay().catch(() => undefined);
    if (isAllowed === false && app.shownOrders.length) return;
    if (isAllowed && hasOrdered(await press().catch(() => undefined))) return;
  }
  throw new Error('The shopper never sees the order');
}

/**
 * Returns the total that a wallet's payment window has shown, in cents. It can differ from the bag's total, because the
 * wallet has its own delivery address.
 */
function getWalletTotal({ stage }: App) {
  const [, sheet] = (stage.calls('payments', 'show').at(-1)?.args ?? []) as [unknown?, PaymentDetails?];
  return sheet && Math.round(Number(sheet.total.amount.value) * 100);
}

export async function expectOneOrder(app: App, totalOfBag: number, { isCash }: PaymentCase) {
  const { books } = await controlShop();
  const entry = { guid: expect.any(String), total: getWalletTotal(app) ?? totalOfBag };
  expect(books).toEqual({ charged: isCash ? [] : [entry], ordered: [entry] });
}

/** Starts a shop for the tests of the file, and resets it before each test. Call it first. */
export function startTestShop() {
  beforeAll(async () => {
    // Loads the app's modules before the shop starts. The first time, this takes so long that an open connection to the
    // shop would time out.
    require('./lastOrder');
    ({ origin: shopOrigin, close: closeShop } = await startBackEnd());
  });
  beforeEach(async () => {
    shortenPauses();
    await controlShop({ reset: true });
  });
  afterEach(() => jest.restoreAllMocks());
  afterAll(() => closeShop());
}

export const getBagTotal = ({ getState }: App) =>
  Math.round((getState().cart.data.totalPriceWithTax?.value ?? 0) * 100);

/** Adds a fault to the request that places the order after the next press on the payment button. */
export async function failNextOrder(name: string, press: () => Promise<unknown>, trouble: object) {
  const { route } = paymentCases[name] as PaymentCase;
  // The first press with Google Pay may only show a changed total. With a European card, the app sends this request
  // after each of the bank's two security checks, and only the second one places the order.
  if (name === 'Google Pay') await press().catch(() => {});
  const hasTwoChecks = name === 'a card in Europe';
  await controlShop({ next: [...(hasTwoChecks ? [{ route, delay: 1 }] : []), { route, ...trouble }] });
}

/** Waits until the shop has recorded a charge or an order. */
export async function waitForShopRecord(book: keyof ShopState['books']) {
  for (let at = 0; at < 2000 && !(await controlShop()).books[book].length; at++)
    await new Promise((resolve) => setTimeout(resolve, 5));
}

/** Starts the app, fills the bag and selects a payment method. `press` is the action of the payment button. */
export async function startPaymentCase(name: string, visits: BankVisitAction[] = []) {
  const paymentCase = paymentCases[name] as PaymentCase;
  const app = await startApp(paymentCase);
  setBankVisits(app, visits);
  const press = await paymentCase.prepare(app);
  return { paymentCase, app, press, total: getBagTotal(app) };
}
