import type { Page, Request } from '@playwright/test';
import { signIns } from '../../backend/members/seeds.ts';
import { findInStock, Phone } from '../../backend/testing.ts';
import { prepareSession } from '../../e2e/visitors.ts';
import { measureInTurns, type Row } from '../row.ts';

/** Returns the time during which at least one request was open, in milliseconds. */
function getWaitingTime(requests: Request[]): number {
  const spans = requests
    .map((request) => request.timing())
    .map(({ startTime, responseEnd }) => ({ from: startTime, to: startTime + Math.max(responseEnd, 0) }))
    .sort((a, b) => a.from - b.from);
  let [sum, end] = [0, 0];
  for (const { from, to } of spans) {
    sum += Math.max(0, to - Math.max(from, end));
    end = Math.max(end, to);
  }
  return sum;
}

/** Orders without any pause, as a member with a saved address and card. */
async function placeOrder(page: Page): Promise<void> {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('checkout');
  await press('place order');
  await page.getByLabel('cvv').fill('123');
  await press('continue');
  await page
    .getByTestId(/OrderConfirmation/)
    .first()
    .waitFor();
}

export default {
  title: 'Bag to confirmation in 3 presses and a security code / waiting for the back end alone',
  unit: 'ms',
  async measure({ browser, origin }) {
    const phone = new Phone({ origin, close: async () => {} });
    let waiting = 0;
    return measureInTurns(
      5,
      async () => {
        const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
        await phone.sendToShop('POST', '/carts');
        await phone.sendToShop('POST', '/carts/current/entries', {
          body: { product: { code: findInStock('shirt') }, quantity: 1 },
        });
        const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
        await prepareSession(page, refresh_token);
        await page.goto(`${origin}/?env=vka_local&link=vell://app/cart`);
        await page.getByRole('button', { name: 'checkout', exact: true }).waitFor();
        await page.waitForLoadState('networkidle');
        const requests: Request[] = [];
        page.on('requestfinished', (request) => requests.push(request));
        const startTime = performance.now();
        await placeOrder(page);
        const time = performance.now() - startTime;
        waiting = getWaitingTime(requests.filter((request) => request.resourceType() !== 'image'));
        await page.close();
        return time;
      },
      async () => waiting,
    );
  },
} satisfies Row;
