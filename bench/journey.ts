import type { Browser, Page, Request } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock, Phone } from '../backend/testing.ts';
import { openLink, prepareSession } from '../e2e/visitors.ts';

/** The work that one step of an order causes. None of these numbers depends on the speed of the machine. */
export type Effort = {
  /** The number of components that React has rendered. `newComponents`: how many of them were new. */
  renderedComponents: number;
  newComponents: number;
  /** The length of the longest chain of requests that had to wait for each other before the shopper could continue. */
  sequentialRequests: number;
  /** How often the app read the whole bag. */
  bagReads: number;
};

export type Step = 'start' | 'bag' | 'checkout' | 'order';
export type Edition = 'vka' | 'vke' | 'merak';

const editions = {
  vka: { query: 'env=vka_local', site: 'vellUSSite', member: signIns.regular, more: {} },
  vke: { query: 'env=vke_local', site: 'vellGBSite', member: signIns.european, more: { country: 'GB' } },
  merak: { query: 'env=merak_local&locale=en-IN', site: 'VellIN', member: signIns.indian, more: {} },
};

/**
 * The delay of every answer, in milliseconds. The app's own work takes far less, so a request that starts after an
 * answer must have waited for it.
 */
const answerDelay = 800;

type Fiber = { tag: number; flags: number; child?: Fiber; sibling?: Fiber; alternate?: Fiber };
type RenderCounts = { drawn: number; fresh: number };

/**
 * Counts the components that React renders. Runs in the page before React does, because React reports only to developer
 * tools that already exist when it starts.
 */
function countRenderedComponents() {
  const components = [0, 1, 11, 14, 15];
  const counted: RenderCounts = { drawn: 0, fresh: 0 };
  const count = (fiber: Fiber, before?: Fiber) => {
    if (components.includes(fiber.tag) && fiber.flags & 1) {
      counted.drawn += 1;
      if (!before) counted.fresh += 1;
    }
    if (before && fiber.child === before.child) return;
    for (let child = fiber.child; child; child = child.sibling) count(child, child.alternate);
  };
  const ignore = () => {};
  Object.assign(globalThis, {
    counted,
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      checkDCE: ignore,
      onCommitFiberUnmount: ignore,
      onPostCommitFiberRoot: ignore,
      onCommitFiberRoot: (_id: number, { current }: { current: Fiber }) => count(current, current.alternate),
    },
  });
}

type Call = { address: URL; method: string; from: number; to: number };

/** Returns the length of the longest chain of requests in which each one began after the previous one had ended. */
function countSequentialRequests(calls: Call[]): number {
  let [length, end] = [0, 0];
  for (const { from, to } of calls.toSorted((a, b) => a.to - b.to)) {
    if (from < end) continue;
    length += 1;
    end = to;
  }
  return length;
}

const isWholeBagRequest = ({ address, method }: Call) =>
  method === 'GET' && /\/carts\/[^/]+$/.test(address.pathname) && address.searchParams.get('fields') === 'FULL';

function recordRequests(page: Page) {
  const startTimes = new Map<Request, number>();
  let calls: Call[] = [];
  const end = (request: Request) => {
    const from = startTimes.get(request);
    if (from === undefined) return;
    startTimes.delete(request);
    calls.push({ address: new URL(request.url()), method: request.method(), from, to: performance.now() });
  };
  page.on('request', (request) => {
    if (['fetch', 'xhr'].includes(request.resourceType())) startTimes.set(request, performance.now());
  });
  page.on('requestfinished', end);
  page.on('requestfailed', end);
  return {
    /** Waits until no request has been open for a while. Resolves to all requests since `settled` was last called. */
    async settled() {
      for (let since = performance.now(); performance.now() - since < 2 * answerDelay; await page.waitForTimeout(50))
        if (startTimes.size > 0) since = performance.now();
      const settled = calls;
      calls = [];
      return settled;
    },
  };
}

const press = (page: Page, id: string) => page.locator(`[data-testid^="${id}"]:not([aria-disabled="true"])`).click();

async function payWithCard(page: Page) {
  await press(page, 'Checkout.PlaceOrderButton');
  await page.getByLabel('cvv').fill('123');
  await page.getByRole('button', { name: 'continue', exact: true }).click();
}

async function payCash(page: Page) {
  await press(page, 'Checkout.PaymentContainer.ID');
  await page.getByRole('checkbox', { name: 'Cash on Delivery', exact: true }).click();
  await press(page, 'PaymentDetails.UsePaymentOptionButton.ID');
  await press(page, 'Checkout.PlaceOrderButton');
}

/** Starts the app as a member with two products in the bag, orders them, and measures each step. */
export async function measureOrder(browser: Browser, origin: string, edition: Edition): Promise<Record<Step, Effort>> {
  const { query, site, member, more } = editions[edition];
  const phone = new Phone({ origin, close: async () => {} });
  await phone.control({ reset: true });
  const { refresh_token = '' } = (await phone.signIn(member)).body;
  const bags = `/vma/commerce/v1/${site}/users/current/carts`;
  await phone.sendRequest('POST', bags);
  for (const garment of ['cap', 'shirt'] as const)
    await phone.sendRequest('POST', `${bags}/current/entries`, {
      body: { product: { code: findInStock(garment) }, quantity: 1 },
    });
  await phone.control({ next: { route: '*', delay: answerDelay, times: Number.MAX_SAFE_INTEGER } });

  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript(countRenderedComponents);
  await prepareSession(page, refresh_token, { uid: member.uid, more });
  const calls = recordRequests(page);
  let before: RenderCounts = { drawn: 0, fresh: 0 };
  async function measure(act: () => Promise<unknown>): Promise<Effort> {
    await act();
    const usable = performance.now();
    const requests = await calls.settled();
    const now = await page.evaluate<RenderCounts>('({ ...counted })');
    const effort = {
      renderedComponents: now.drawn - before.drawn,
      newComponents: now.fresh - before.fresh,
      sequentialRequests: countSequentialRequests(requests.filter(({ to }) => to <= usable)),
      bagReads: requests.filter(isWholeBagRequest).length,
    };
    before = now;
    return effort;
  }

  const checkout = page.locator('[data-testid="Cart.OrderCheckOut.ID"][aria-busy="false"]:not([aria-disabled="true"])');
  const next = edition === 'merak' ? 'Checkout.PaymentContainer.ID' : 'Checkout.PlaceOrderButton';
  try {
    return {
      start: await measure(async () => {
        await page.goto(`${origin}/?${query}`);
        await page
          .locator('#root:has([role="tablist"]) [id^="screen-"]:not([inert]) [role="button"]')
          .first()
          .waitFor();
      }),
      bag: await measure(async () => {
        if (edition === 'vke') await openLink(page, '/cart');
        else await page.getByRole('tab', { name: /bag/i }).click();
        await checkout.waitFor();
      }),
      checkout: await measure(async () => {
        await checkout.click();
        await page.locator(`[data-testid^="${next}"]:not([aria-disabled="true"])`).waitFor();
      }),
      order: await measure(async () => {
        await (edition === 'merak' ? payCash : payWithCard)(page);
        await page
          .getByTestId(/OrderConfirmation/)
          .first()
          .waitFor();
      }),
    };
  } finally {
    await page.close();
    await phone.control({ reset: true });
  }
}
