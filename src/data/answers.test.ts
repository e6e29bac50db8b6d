import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { isAnswerLost } from '@/core/errors';
import { fillRuntime, runtime } from '@/core/runtime';
import { User } from '@/core/user';
import { enterEnvironment } from '@/env/testing';
import type { HttpResponse } from '@/platform/http';
import { merakDataSourceFactory } from './merak';
import { vkaDataSourceFactory } from './vka';
import { vkeDataSourceFactory } from './vke';

const client = VellsClient.getInstance();
const wifiLoginPage = '<!doctype html><p>Welcome to our hotel';

const isoCodes = { isoCode: 'US', isocode: 'US' };
const nestedFields = {
  cartProducts: [],
  pc9s: [],
  items: [],
  skus: [],
  baseStore: {},
  ccInfo: {},
  flexCCInfo: { tokenInfo: {} },
};
const argumentFields = {
  ...nestedFields,
  country: isoCodes,
  language: isoCodes,
  amount: 1,
  orderAmount: 1,
  map: () => [],
};
/** Stands in for any argument of an operation: it has every field that an operation may read. */
const argument = new Proxy(argumentFields, {
  get: (_, name) =>
    name === Symbol.toPrimitive ? () => '1' : name in argumentFields ? Reflect.get(argumentFields, name) : '1',
});

type Operations = Record<string, Record<string, (...values: unknown[]) => Promise<unknown>>>;

async function signIn() {
  await credentialStore.setRefreshToken('1');
  await client.setHybrisAuthInfo({ accessToken: '1', uid: 'sam', guestMode: false });
  client.setResponsysAuthInfo({ authToken: '1', issuedAt: 0, endPoint: '' });
  User.setUser({ uid: 'sam', customerId: '1' });
}

beforeAll(() => {
  const state = runtime.getState();
  fillRuntime({ setCart: () => {}, getState: () => ({ ...state, cart: { data: { guid: 'bag' } } }) });
  // Skips the pauses between retries.
  jest.spyOn(global, 'setTimeout').mockImplementation(((run: () => void) => queueMicrotask(run)) as never);
});

const editions: [string, () => object][] = [
  ['vka_local', vkaDataSourceFactory],
  ['vke_local', vkeDataSourceFactory],
  ['merak_local', merakDataSourceFactory],
];

test.each(
  editions.flatMap(([edition, make]) => [wifiLoginPage, null, {}, []].map((body) => [edition, body, make] as const)),
)('%s: no operation crashes if the answer is %j', async (edition, data, make) => {
  enterEnvironment(edition);
  jest
    .spyOn(client.network, 'request')
    .mockImplementation(
      async (config) => ({ status: 200, data, config, request: {} }) as unknown as HttpResponse as never,
    );
  const faults: string[] = [];
  for (const [group, operations] of Object.entries(make() as Operations))
    for (const [name, run] of Object.entries(operations)) {
      // `fetchCart` resolves to `undefined` after an invalid answer, and `logout` sends no request. So neither of them
      // rejects.
      if (name === 'fetchCart' || name === 'logout') continue;
      await signIn();
      await run(argument, argument, argument).then(
        (answer) =>
          data === wifiLoginPage && faults.push(`${group}.${name} takes the page for ${JSON.stringify(answer)}`),
        (error) =>
          isAnswerLost(error) || error.errorType === 'PaymentUnsettled' || faults.push(`${group}.${name}: ${error}`),
      );
    }
  expect(faults).toEqual([]);
});

test.each(editions)('%s: a `null` in place of promotions or coupons counts as an empty list', async (edition, make) => {
  enterEnvironment(edition);
  const data = () => ({ promotions: null, totalPoints: 5, loyaltyCoupons: null });
  jest.spyOn(client.network, 'request').mockImplementation(async () => ({ status: 200, data: data() }) as never);
  await signIn();
  const { loyalty, promoCarousel } = make() as Operations;
  expect(await promoCarousel?.promoCarousel?.()).toMatchObject({ promotions: [] });
  if (edition === 'vke_local')
    expect(await loyalty?.fetchLoyaltyCoupons?.()).toMatchObject({ totalPoints: 5, loyaltyCoupons: [] });
});
