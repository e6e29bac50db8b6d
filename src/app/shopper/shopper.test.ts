/** @jest-environment <rootDir>/scripts/restartEnvironment.cjs */
import { environments } from '@/env';
import { http } from '@/platform/http';
import type { WebViewProps } from '@/platform/webview';
import { type App, clearTimers, type LastingFault, pause, type StoredData, speedUpClocks, startApp } from './phone';
import {
  cardNumber,
  chooseNextStep,
  createRandomGenerator,
  createWorld,
  type Visitor,
  visitors,
  wantOnlyToOrder,
} from './steps';
import { readScreen } from './view';

// Random shoppers. They press, type and follow links at any time, and in the end, every one must be able to order. Each
// test run has two shoppers in each edition. To run more of them, and to print what each has done:
//   TELL=1 SEEDS=1-10 STEPS=40 npx jest src/app/shopper
// Several test runs can work in parallel.
// With TROUBLE=analytics the analytics service never answers, with TROUBLE=storage the phone cannot store anything.

jest.mock('@/platform/fonts', () => ({ loadFonts: async () => {} }));
// The mock of the Jest preset expects callbacks, but the real module returns promises. With the preset's mock,
// enlarging a photo ended the test run.
jest.mock('react-native/Libraries/Image/NativeImageLoaderIOS', () => ({
  __esModule: true,
  default: { getSize: async () => [320, 240], prefetchImage: async () => true },
}));
// Tests cannot show web pages. This mock adds an `iframe` with the page's address or text, which the test can read.
jest.mock('@/platform/webview', () => {
  const { createElement, Fragment } = jest.requireActual('react') as typeof import('react');
  const { WebView } = jest.requireActual('@/platform/webview') as typeof import('@/platform/webview');
  return {
    WebView: (props: WebViewProps) => {
      const { uri, html } = { uri: undefined, html: undefined, ...props.source };
      return createElement(
        Fragment,
        null,
        createElement('iframe', { src: uri, srcDoc: html }),
        createElement(WebView, props),
      );
    },
  };
});

type Bag = { guid: string; member?: object; lines: { quantity: number }[]; address?: { line1?: string } };
type Order = {
  bag: Bag;
  record: { code: string; paymentMethod?: string };
  quoted: { total: number };
  isUnpaid?: boolean;
};
type Class<Instance> = { prototype: Instance };
// Loaded at run time, because these modules are written for Node and checked with other compiler settings.
const backEndModule = jest.requireActual('../../../backend/server.ts') as {
  startBackEnd(): Promise<{ origin: string; close(): Promise<void> }>;
};
const { Bags } = jest.requireActual('../../../backend/cart/bags.ts') as {
  Bags: Class<{ create(): Bag; close(bag: Bag): void }>;
};
const { Orders } = jest.requireActual('../../../backend/orders/orders.ts') as {
  Orders: Class<{ add(order: Order): void }>;
};

/** The bags and orders of the back end, to compare with what the app shows. */
const shopRecords = { bags: new Set<Bag>(), orders: [] as Order[] };
const { create, close } = Bags.prototype;
const { add } = Orders.prototype;
Bags.prototype.create = function (...session) {
  const bag = create.apply(this, session);
  shopRecords.bags.add(bag);
  return bag;
};
Bags.prototype.close = function (bag) {
  shopRecords.bags.delete(bag);
  close.call(this, bag);
};
Orders.prototype.add = function (order) {
  shopRecords.orders.push(order);
  add.call(this, order);
};
const getPlacedOrders = () => shopRecords.orders.filter(({ isUnpaid }) => !isUnpaid);

/** The test's own HTTP client, separate from the app's client. */
const network = http.create();
let backEnd: Awaited<ReturnType<typeof backEndModule.startBackEnd>>;
const consoleErrors: string[] = [];
/** Warnings that say nothing about the app: React's advice for tests, and one from the list component. */
const testWarningPattern = /act\(|VirtualizedList/;

beforeAll(async () => {
  backEnd = await backEndModule.startBackEnd();
  speedUpClocks();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.spyOn(console, 'error').mockImplementation((...texts) => {
    const text = texts.map((value) => (value instanceof Error ? value.stack : String(value))).join(' ');
    if (!testWarningPattern.test(text)) consoleErrors.push(text.slice(0, 1500));
  });
});
afterEach(clearTimers);
afterAll(() => backEnd.close());

type ControlReply = {
  log: { path: string; query: string }[];
  books: Record<'charged' | 'ordered', { guid: string }[]>;
};
const controlBackEnd = async (call: object) =>
  (await network.post<ControlReply>(`${backEnd.origin}/_control`, call)).data;
/**
 * Resolves to the page's text. Resolves to an empty text if the request fails, because a fault that was planned for the
 * app may hit this request instead.
 */
const fetchPage = (url: string) =>
  network.get<unknown>(url).then(
    ({ data }) => String(data),
    () => '',
  );

/** Waits until no request is open and nothing on the screen is loading. Returns a fault if that never happens. */
async function waitUntilIdle(app: App): Promise<string[]> {
  const end = Date.now() + 60_000;
  for (let idleChecks = 0; ; ) {
    await app.act(() => pause(15));
    idleChecks = app.isWaiting() ? 0 : idleChecks + 1;
    if (idleChecks < 3) {
      if (Date.now() > end + 300_000) return ['waits forever for an answer'];
      continue;
    }
    const { busy, buttons, fields, page } = readScreen(app);
    const canContinue = buttons.some(({ name }) => !name.startsWith('development menu')) || fields.length > 0 || page;
    if (busy.length === 0 && canContinue) return [];
    if (Date.now() > end) return [`is stuck on ${app.front()}: ${busy.join(', ') || 'nothing to press'}`];
  }
}

async function findLeakedSecrets(app: App, { password }: Visitor): Promise<string[]> {
  const secrets = [password, cardNumber, ...(await app.tokens())];
  const { log } = await controlBackEnd({});
  const places = {
    storage: (await app.readStorage()).filter(([key]) => !key.includes(':secure:')),
    store: app.getState(),
    services: app.stage.calls(),
    addresses: log.map(({ path, query }) => `${path}?${query}`),
  };
  return Object.entries(places).flatMap(([place, content]) => {
    const text = JSON.stringify(content);
    return secrets.flatMap((secret) =>
      text.includes(secret) ? `leaves ${secret.slice(0, 9)}... in the ${place}` : [],
    );
  });
}

/** Returns all amounts in a text in the smallest unit, such as cents, no matter how they are formatted. */
const getAmounts = (text: string) =>
  new Set(
    [...text.matchAll(/\d[\d.,\u00a0\u202f']*/g)].map(([figures]) => {
      const [, whole = '', cents = ''] = /^(.*?)(?:[.,](\d{1,2}))?[.,]*$/.exec(figures) ?? [];
      return Number(whole.replace(/\D/g, '')) * 100 + Number(cents.padEnd(2, '0'));
    }),
  );

const countUnits = (lines: { quantity: number }[] = []) => lines.reduce((sum, { quantity }) => sum + quantity, 0);

const countUnitsInBags = () => [...shopRecords.bags].reduce((sum, { lines }) => sum + countUnits(lines), 0);

/** Checks that the app and the back end have the same bag. */
async function findBagDifferences(app: App): Promise<string[]> {
  const { entries = [], guid } = app.getState().cart.data;
  // A guest may have no bag, and a member who has to sign in again sees none, so there is nothing to compare.
  if (!guid && (app.front() === 'LoginScreen' || !(await app.isMember()))) return [];
  const shopBag = [...shopRecords.bags].find((bag) => bag.guid === guid);
  const [shownUnits, backEndUnits] = [
    countUnits(entries.filter(({ entryNumber }) => entryNumber < 900)),
    countUnits(shopBag?.lines),
  ];
  return shopBag && shownUnits === backEndUnits
    ? []
    : [`sees ${shownUnits} units in the bag, but the shop has ${shopBag ? backEndUnits : 'no such bag'}`];
}

/** The data that the app has passed to the payment sheets of Apple Pay and Google Pay. */
const getPaymentSheets = (app: App) => app.stage.calls('payments', 'show').map(({ args }) => args);

const openAppLink = (app: App, path: string) =>
  app.act(async () => app.stage.emit('links', 'url', { url: `vell://app/${path}` }));

const [first = 1, last = first] = (process.env.SEEDS ?? '1-2').split('-').map(Number);
const seeds = Array.from({ length: last - first + 1 }, (_, at) => first + at);
const stepCount = Number(process.env.STEPS ?? 12);
const lastingFault = process.env.TROUBLE as LastingFault | undefined;
/**
 * The number of steps at the end, in which the shopper only tries to order. This number is always enough, unless
 * something prevents the order.
 */
const finalStepCount = 150;

describe.each(Object.entries(visitors))('random shoppers in %s', (edition, visitor) => {
  test.each(seeds)(
    'nothing that shopper %d does breaks the shop',
    async (seed) => {
      await controlBackEnd({ reset: true });
      shopRecords.bags.clear();
      shopRecords.orders = [];
      consoleErrors.length = 0;
      const { port } = new URL(backEnd.origin);
      const environment = JSON.parse(JSON.stringify(environments[edition]).replaceAll(':4010', `:${port}`));
      const chance = createRandomGenerator(seed);
      const hasFilledBag = chance() < 0.7;
      const addElsewhere = () => {
        const line = [...shopRecords.bags].find(({ member, lines }) => member && lines.length > 0)?.lines[0];
        // The shop accepts at most 6 units of a product.
        if (line && line.quantity < 6) line.quantity += 1;
      };
      const world = createWorld(
        { chance, visitor, control: controlBackEnd, open: fetchPage, addElsewhere },
        hasFilledBag,
      );
      const [story, faults]: [string[], string[]] = [[], []];
      const answered = ['@app_tracking_transparency', 'push_permission', 'location_permission'];
      const home: StoredData = edition === 'vke_local' ? [['country', 'GB']] : [];
      const initialStorage = [...home, ...answered.map((question): StoredData[0] => [question, 'true'])];
      // If this shopper has filled the bag on an earlier day, the lasting fault only begins with the next app start.
      let app = await startApp(environment, initialStorage, hasFilledBag ? {} : { trouble: lastingFault });
      /** True while there is an order that the shopper has not seen yet. */
      let hasUnseenOrder = false;
      let presses = 0;
      let checkedOrders = 0;
      /** Includes the payment sheets of earlier app runs, because their orders may arrive later. */
      const sheets: unknown[] = [];
      const checkOrders = () => {
        const orders = getPlacedOrders().length - checkedOrders;
        if (orders > presses) faults.push('gets an order without pressing a button');
        if (orders > 0) [presses, hasUnseenOrder] = [0, true];
        for (const { bag, quoted, record } of getPlacedOrders().slice(checkedOrders)) {
          const wallets = [...sheets, ...getPaymentSheets(app)];
          if (!getAmounts(world.agreedText + JSON.stringify(wallets)).has(quoted.total))
            faults.push(`pays ${quoted.total / 100} for ${record.code}, but the screen showed another amount`);
          // A wallet sends its own address, and PayPal shows the address on its own pages. So the app need not show it.
          const isShownElsewhere = wallets.length > 0 || record.paymentMethod === 'paypal';
          if (bag.address?.line1 && !isShownElsewhere && !world.agreedText.includes(bag.address.line1))
            faults.push(`has ${record.code} sent to ${bag.address.line1}, which the screen did not show`);
        }
        checkedOrders += orders;
        if (app.hasOpened('OrderConfirmationDetailsScreen')) hasUnseenOrder = false;
      };
      const restart = async (whileClosed?: () => Promise<string | undefined>) => {
        story.push('restarts the app');
        checkOrders();
        const left: StoredData = await app.end();
        sheets.push(...getPaymentSheets(app));
        app = await startApp(environment, left, { link: await whileClosed?.(), trouble: lastingFault });
        faults.push(...(await waitUntilIdle(app)));
        // Checks the orders now, because a later link may close the order confirmation that the app has opened after
        // its start.
        checkOrders();
      };
      const leaveAndReturn = async (whileAway?: () => Promise<string | undefined>) => {
        story.push('leaves the app and comes back');
        const url = await whileAway?.();
        await app.act(async () => {
          for (const state of ['background', 'active']) app.stage.emit('device', 'appState', state);
          if (url) app.stage.emit('links', 'url', { url });
        });
        faults.push(...(await waitUntilIdle(app)));
        checkOrders();
      };
      // A restart would lose everything if the phone cannot store anything. So the shopper only leaves the app and
      // returns.
      const interrupt = lastingFault === 'storage' ? leaveAndReturn : restart;

      if (hasFilledBag) {
        story.push('has signed in and filled the bag');
        await waitUntilIdle(app);
        await app.act(() => app.signInAndFillBag(visitor, ['10037000602830', '10037000602832'].slice(chance() * 2)));
        await restart();
        await openAppLink(app, 'cart');
      }
      let ordersBefore = 0;
      const hasOrderedAtLast = () => world.isDetermined && getPlacedOrders().length > ordersBefore;
      for (let at = 0; at < stepCount + finalStepCount && faults.length === 0 && !hasOrderedAtLast(); at++) {
        faults.push(...(await waitUntilIdle(app)));
        checkOrders();
        if (at === stepCount) {
          story.push('now only wants to order');
          wantOnlyToOrder(world);
          ordersBefore = getPlacedOrders().length;
          await openAppLink(app, 'cart');
          continue;
        }
        if (!world.isDetermined && chance() < 0.02) {
          await interrupt();
          continue;
        }
        const step = chooseNextStep(world, app);
        story.push(`${app.front()}: ${step.story}`);
        if (step.mayOrder) presses += 1;
        if (step.agrees) world.agreedText = readScreen(app).text;
        const unitsBefore = countUnitsInBags();
        await step.run(app);
        if (step.isAnswerLost) {
          faults.push(...(await waitUntilIdle(app)));
          if (app.hasFailedToAdd() && countUnitsInBags() > unitsBefore)
            faults.push('gets a product into the bag although the app reports a failure');
        }
        if (step.whileClosed) await interrupt(step.whileClosed);
        // Interrupts the app right after the press, which is the worst moment.
        else if (!world.isDetermined && chance() < (step.mayOrder ? 0.05 : 0.01)) {
          await app.act(() => pause(chance() * 60));
          await interrupt();
        }
        faults.push(...consoleErrors.splice(0));
      }

      if (faults.length === 0 && !hasOrderedAtLast())
        faults.push(`cannot order because of ${app.front()}: ${readScreen(app).text}`);

      // The next requests may still fail on purpose. After a few restarts none of these failures is left, and the app
      // must show the right data.
      let remainingFaults: string[] = [];
      for (let visit = 0; visit < 5 && faults.length === 0; visit++) {
        faults.push(...(await waitUntilIdle(app)));
        checkOrders();
        await interrupt();
        await openAppLink(app, 'cart');
        faults.push(...(await waitUntilIdle(app)));
        checkOrders();
        remainingFaults = [...(hasUnseenOrder ? ['never sees the order'] : []), ...(await findBagDifferences(app))];
        if (remainingFaults.length === 0) break;
      }
      faults.push(...remainingFaults, ...(await findLeakedSecrets(app, visitor)));
      const left = await app.end();
      const names = JSON.stringify(left);
      const isLost = ({ guid, lines, member }: Bag) => !member && lines.length > 0 && !names.includes(guid);
      if ([...shopRecords.bags].some(isLost)) faults.push('has lost a bag');
      const ordered = getPlacedOrders().map(({ bag }) => bag.guid);
      if (new Set(ordered).size < ordered.length) faults.push('has ordered a bag twice');
      const charged = (await controlBackEnd({})).books.charged.map(({ guid }) => guid);
      if (new Set(charged).size < charged.length) faults.push('has paid twice');
      // A payment without an order is no fault if the app still remembers the payment, because the app then asks the
      // shopper before the next payment.
      const isOpen = (guid: string) => left.some(([key, text]) => key.startsWith('open_order') && text?.includes(guid));
      if (charged.some((guid) => !ordered.includes(guid) && !isOpen(guid))) faults.push('has paid for nothing');
      const all = [...story, ...faults.map((fault) => `FAULT: ${fault}`)].join('\n');
      if (process.env.TELL) process.stdout.write(`${edition} ${seed}: ${ordered.length} orders\n${all}\n`);
      if (faults.length > 0) throw new Error(all);
    },
    180_000,
  );
});
