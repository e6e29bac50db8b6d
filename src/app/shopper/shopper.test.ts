import { environments } from '@/env';
import { http } from '@/platform/http';
import type { WebViewProps } from '@/platform/webview';
import { type App, hurry, pause, type Stored, startApp, type Trouble } from './phone';
import { card, createChance, createWorld, nextStep, type Visitor, visitors, wantOnlyToOrder } from './steps';
import { look } from './view';

// A few shoppers with every run. They do anything at any time, and in the end nothing may keep them from ordering. Many
// more, by hand, with what each of them did:
//   TELL=1 SEEDS=1-10 STEPS=40 npx jest src/app/shopper
// Ten at a time, since each leaves an app in memory; several such runs go side by side. TROUBLE=analytics is a service
// that never answers, TROUBLE=storage a phone that can store nothing.

jest.mock('@/platform/fonts', () => ({ loadFonts: async () => {} }));
// The preset's own asks for callbacks, which a phone's side doesn't get: whoever looks closely at a picture ended the run.
jest.mock('react-native/Libraries/Image/NativeImageLoaderIOS', () => ({
  __esModule: true,
  default: { getSize: async () => [320, 240], prefetchImage: async () => true },
}));
// Nothing shows web pages here: what they are stands beside them.
jest.mock('@/platform/webview', () => {
  const { createElement, Fragment } = jest.requireActual<typeof import('react')>('react');
  const { WebView } = jest.requireActual<typeof import('@/platform/webview')>('@/platform/webview');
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
// Only by name: these modules are written for Node and checked with other settings.
const backEnds = jest.requireActual('../../../backend/server.ts') as {
  startBackEnd(): Promise<{ origin: string; close(): Promise<void> }>;
};
const { Bags } = jest.requireActual('../../../backend/cart/bags.ts') as {
  Bags: Class<{ create(): Bag; close(bag: Bag): void }>;
};
const { Orders } = jest.requireActual('../../../backend/orders/orders.ts') as {
  Orders: Class<{ add(order: Order): void }>;
};

/** What the shop itself knows, whatever the app believes. */
const shop = { bags: new Set<Bag>(), orders: [] as Order[] };
const { create, close } = Bags.prototype;
const { add } = Orders.prototype;
Bags.prototype.create = function (...session) {
  const bag = create.apply(this, session);
  shop.bags.add(bag);
  return bag;
};
Bags.prototype.close = function (bag) {
  shop.bags.delete(bag);
  close.call(this, bag);
};
Orders.prototype.add = function (order) {
  shop.orders.push(order);
  add.call(this, order);
};
const placed = () => shop.orders.filter(({ isUnpaid }) => !isUnpaid);

/** Not the app's own. */
const network = http.create();
let backEnd: Awaited<ReturnType<typeof backEnds.startBackEnd>>;
const complaints: string[] = [];
/** React's advice to tests, and what the packages say on their own account. */
const isAboutTest = /act\(|VirtualizedList/;

beforeAll(async () => {
  backEnd = await backEnds.startBackEnd();
  hurry();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.spyOn(console, 'error').mockImplementation((...texts) => {
    const text = texts.map((one) => (one instanceof Error ? one.stack : String(one))).join(' ');
    if (!isAboutTest.test(text)) complaints.push(text.slice(0, 1500));
  });
});
afterAll(() => backEnd.close());

type Told = { log: { path: string; query: string }[]; books: Record<'charged' | 'ordered', { guid: string }[]> };
const control = async (call: object) => (await network.post<Told>(`${backEnd.origin}/_control`, call)).data;
/** Trouble that was meant for the app may hit this, too: then the page is empty. */
const open = (url: string) =>
  network.get<unknown>(url).then(
    ({ data }) => String(data),
    () => '',
  );

/** Until nothing is under way and nothing turns. Tells where that never comes to pass. */
async function settle(app: App): Promise<string[]> {
  const end = Date.now() + 60_000;
  for (let calm = 0; ; ) {
    await app.act(() => pause(15));
    calm = app.isWaiting() ? 0 : calm + 1;
    if (calm < 3) {
      if (Date.now() > end + 300_000) return ['waits for an answer for ever'];
      continue;
    }
    const { busy, buttons, fields, page } = look(app);
    const hasWayOn = buttons.some(({ name }) => !name.startsWith('development menu')) || fields.length > 0 || page;
    if (busy.length === 0 && hasWayOn) return [];
    if (Date.now() > end) return [`is stuck on ${app.front()}: ${busy.join(', ') || 'nothing to press'}`];
  }
}

async function findSecrets(app: App, { password }: Visitor): Promise<string[]> {
  const secrets = [password, card, ...(await app.tokens())];
  const { log } = await control({});
  const places = {
    storage: (await app.read()).filter(([key]) => !key.startsWith('secure:')),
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

/** Every amount that a text names, in the smallest unit, however it is written. */
const amountsIn = (text: string) =>
  new Set(
    [...text.matchAll(/\d[\d.,\u00a0\u202f']*/g)].map(([figures]) => {
      const [, whole = '', cents = ''] = /^(.*?)(?:[.,](\d{1,2}))?[.,]*$/.exec(figures) ?? [];
      return Number(whole.replace(/\D/g, '')) * 100 + Number(cents.padEnd(2, '0'));
    }),
  );

const unitsOf = (lines: { quantity: number }[] = []) => lines.reduce((sum, { quantity }) => sum + quantity, 0);

const unitsInBags = () => [...shop.bags].reduce((sum, { lines }) => sum + unitsOf(lines), 0);

/** What the bag says is what the shop knows. */
async function compareBags(app: App): Promise<string[]> {
  const { entries = [], guid } = app.getState().cart.data;
  // A guest may have none, and whoever is asked to sign in again sees none.
  if (!guid && (app.front() === 'LoginScreen' || !(await app.isMember()))) return [];
  const own = [...shop.bags].find((bag) => bag.guid === guid);
  const [shown, known] = [unitsOf(entries.filter(({ entryNumber }) => entryNumber < 900)), unitsOf(own?.lines)];
  return own && shown === known ? [] : [`sees ${shown} things in a bag of ${own ? known : 'nobody'}`];
}

/** What Apple and Google were asked to show. */
const sheetsOf = (app: App) => app.stage.calls('payments', 'show').map(({ args }) => args);

const follow = (app: App, path: string) =>
  app.act(async () => app.stage.emit('links', 'url', { url: `vell://app/${path}` }));

const [first = 1, last = first] = (process.env.SEEDS ?? '1-2').split('-').map(Number);
const seeds = Array.from({ length: last - first + 1 }, (_, at) => first + at);
const steps = Number(process.env.STEPS ?? 12);
const trouble = process.env.TROUBLE as Trouble | undefined;
/** With so many more everybody finds to an order in the end, unless something keeps him from it. */
const patience = 150;

describe.each(Object.entries(visitors))('%s', (edition, visitor) => {
  test.each(seeds)(
    'nothing that shopper %d does breaks the shop',
    async (seed) => {
      await control({ reset: true });
      shop.bags.clear();
      shop.orders = [];
      complaints.length = 0;
      const { port } = new URL(backEnd.origin);
      const environment = JSON.parse(JSON.stringify(environments[edition]).replaceAll(':4010', `:${port}`));
      const chance = createChance(seed);
      const hasFilledBag = chance() < 0.7;
      const addElsewhere = () => {
        const line = [...shop.bags].find(({ member, lines }) => member && lines.length > 0)?.lines[0];
        // No order may hold more.
        if (line && line.quantity < 6) line.quantity += 1;
      };
      const world = createWorld({ chance, visitor, control, open, addElsewhere }, hasFilledBag);
      const [story, faults]: [string[], string[]] = [[], []];
      const answered = ['@app_tracking_transparency', 'push_permission', 'location_permission'];
      const home: Stored = edition === 'vke_local' ? [['country', 'GB']] : [];
      const atFirst = [...home, ...answered.map((question): Stored[0] => [question, 'true'])];
      // What was in the bag before the trouble began is there.
      let app = await startApp(environment, atFirst, hasFilledBag ? {} : { trouble });
      /** An order that the shopper has not been told of yet. */
      let isUntold = false;
      let presses = 0;
      let known = 0;
      /** Those of an app that has ended, too: its order may arrive later. */
      const sheets: unknown[] = [];
      const listen = () => {
        const orders = placed().length - known;
        if (orders > presses) faults.push('orders what nobody has asked for');
        if (orders > 0) [presses, isUntold] = [0, true];
        for (const { bag, quoted, record } of placed().slice(known)) {
          const wallets = [...sheets, ...sheetsOf(app)];
          if (!amountsIn(world.shown + JSON.stringify(wallets)).has(quoted.total))
            faults.push(`pays ${quoted.total / 100} for ${record.code}, which nobody has shown him`);
          // A wallet brings its own address, and PayPal shows it on its pages.
          const isShownElsewhere = wallets.length > 0 || record.paymentMethod === 'paypal';
          if (bag.address?.line1 && !isShownElsewhere && !world.shown.includes(bag.address.line1))
            faults.push(`has ${record.code} sent to ${bag.address.line1}, which nobody has shown him`);
        }
        known += orders;
        if (app.hasOpened('OrderConfirmationDetailsScreen')) isUntold = false;
      };
      const restart = async (away?: () => Promise<string | undefined>) => {
        story.push('starts the app anew');
        listen();
        const left: Stored = await app.end();
        sheets.push(...sheetsOf(app));
        app = await startApp(environment, left, { link: await away?.(), trouble });
        faults.push(...(await settle(app)));
        // The next link may lead away from what the start has told.
        listen();
      };
      const leaveAndReturn = async (away?: () => Promise<string | undefined>) => {
        story.push('leaves the app and comes back');
        const url = await away?.();
        await app.act(async () => {
          for (const state of ['background', 'active']) app.stage.emit('device', 'appState', state);
          if (url) app.stage.emit('links', 'url', { url });
        });
        faults.push(...(await settle(app)));
        listen();
      };
      // An app that could store nothing remembers nothing after its end.
      const interrupt = trouble === 'storage' ? leaveAndReturn : restart;

      if (hasFilledBag) {
        story.push('has signed in and filled his bag');
        await settle(app);
        await app.act(() => app.signInAndFillBag(visitor, ['10037000602830', '10037000602832'].slice(chance() * 2)));
        await restart();
        await follow(app, 'cart');
      }
      let ordersBefore = 0;
      const hasOrderedAtLast = () => world.isDetermined && placed().length > ordersBefore;
      for (let at = 0; at < steps + patience && faults.length === 0 && !hasOrderedAtLast(); at++) {
        faults.push(...(await settle(app)));
        listen();
        if (at === steps) {
          story.push('wants nothing but to order');
          wantOnlyToOrder(world);
          ordersBefore = placed().length;
          await follow(app, 'cart');
          continue;
        }
        if (!world.isDetermined && chance() < 0.02) {
          await interrupt();
          continue;
        }
        const step = nextStep(world, app);
        story.push(`${app.front()}: ${step.story}`);
        if (step.mayOrder) presses += 1;
        if (step.agrees) world.shown = look(app).text;
        const held = unitsInBags();
        await step.run(app);
        if (step.isUnheard) {
          faults.push(...(await settle(app)));
          if (app.hasFailedToAdd() && unitsInBags() > held) faults.push('puts into the bag what it says it could not');
        }
        if (step.away) await interrupt(step.away);
        // The worst moment.
        else if (!world.isDetermined && chance() < (step.mayOrder ? 0.05 : 0.01)) {
          await app.act(() => pause(chance() * 60));
          await interrupt();
        }
        faults.push(...complaints.splice(0));
      }

      if (faults.length === 0 && !hasOrderedAtLast())
        faults.push(`is kept from ordering by ${app.front()}: ${look(app).text}`);

      // What still goes wrong ends some day, and then all has to be in order.
      let doubts: string[] = [];
      for (let visit = 0; visit < 5 && faults.length === 0; visit++) {
        faults.push(...(await settle(app)));
        listen();
        await interrupt();
        await follow(app, 'cart');
        faults.push(...(await settle(app)));
        listen();
        doubts = [...(isUntold ? ['is never told of his order'] : []), ...(await compareBags(app))];
        if (doubts.length === 0) break;
      }
      faults.push(...doubts, ...(await findSecrets(app, visitor)));
      const left = await app.end();
      const names = JSON.stringify(left);
      const isLost = ({ guid, lines, member }: Bag) => !member && lines.length > 0 && !names.includes(guid);
      if ([...shop.bags].some(isLost)) faults.push('has lost a bag');
      const ordered = placed().map(({ bag }) => bag.guid);
      if (new Set(ordered).size < ordered.length) faults.push('has ordered a bag twice');
      const charged = (await control({})).books.charged.map(({ guid }) => guid);
      if (new Set(charged).size < charged.length) faults.push('has paid twice');
      // Where only he and his bank know of it, he is asked before he pays again.
      const isOpen = (guid: string) => left.some(([key, text]) => key.startsWith('open_order') && text?.includes(guid));
      if (charged.some((guid) => !ordered.includes(guid) && !isOpen(guid))) faults.push('has paid for nothing');
      const all = [...story, ...faults.map((fault) => `FAULT: ${fault}`)].join('\n');
      if (process.env.TELL) process.stdout.write(`${edition} ${seed}: ${ordered.length} orders\n${all}\n`);
      if (faults.length > 0) throw new Error(all);
    },
    180_000,
  );
});
