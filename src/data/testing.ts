import { BaseStore } from '@/core/baseStore';
import { VellsClient } from '@/core/client';
import { fillRuntime, runtime } from '@/core/runtime';
import { env, environments, setEnvironment } from '@/env';
import type { BaseStore as Store } from '@/records/baseStore';
import { vellsDataSource } from '.';
import { getOpenPaymentRecord } from './paymentRecord';

type BackEnd = { origin: string; close(): Promise<void> };
/** One request that the back end has answered. */
export type LoggedRequest = { method: string; path: string; query: string; body: unknown; status: number };
type SentEmail = { to: string; link?: string };

export const member = { username: 'sam@example.com', password: 'Cotton-2026' };

export const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  email: member.username,
  phone: '4155550100',
  line1: '12 Juniper Road',
  town: 'Austin',
  postalCode: '78701',
  country: { isocode: 'US' },
  // The address forms create regions in this format.
  region: { isocode: 'US-TX', isocodeShort: 'TX', name: 'Texas', country: 'US' },
};

const { setTimeout: later } = globalThis;
/**
 * In milliseconds: the pauses between two attempts to read an order, and the wait until a wallet's payment sheet has
 * closed.
 */
const pauses = [500, 1500, 1700];

/** Shortens the `pauses`. Call it before each test, because `restoreAllMocks` undoes it. */
export function shortenPauses() {
  const hasty = (run: () => void, time = 0, ...values: []) => later(run, pauses.includes(time) ? 20 : time, ...values);
  jest.spyOn(globalThis, 'setTimeout').mockImplementation(hasty as typeof setTimeout);
}

/** Runs the local back end for a test file. The app starts as a guest in the edition's own country. */
export function withBackEnd(edition: 'vka_local' | 'vke_local' | 'merak_local' = 'vka_local') {
  // The back end is loaded by its path, because it is written for Node and type-checked with other settings. Keep the
  // `as`: with a type argument instead, Jest would not notice that the tests depend on the back end, and `npm run
  // check` would skip them.
  const { startBackEnd } = jest.requireActual('../../backend/server.ts') as { startBackEnd(): Promise<BackEnd> };
  const client = VellsClient.getInstance();
  const state = runtime.getState();
  let backEnd: BackEnd;

  const control = async (call: object) =>
    (await client.network.post<{ log: LoggedRequest[]; emails: SentEmail[] }>(`${backEnd.origin}/_control`, call)).data;

  beforeAll(async () => {
    backEnd = await startBackEnd();
    const { port } = new URL(backEnd.origin);
    setEnvironment(JSON.parse(JSON.stringify(environments[edition]).replaceAll(':4010', `:${port}`)));
    await vellsDataSource.auth.guestLogin();
    const store: Store = await vellsDataSource.misc.fetchBaseStore({ isoCode: env.app.vells.countryCode });
    BaseStore.setBaseStore(store);
    fillRuntime({
      setCart: () => {},
      getState: () => ({
        ...state,
        appGlobal: { ...state.appGlobal, isAppReady: true },
        baseStore: { data: store },
      }),
    });
  });
  afterAll(() => backEnd.close());

  return {
    client,
    /** Sets the next answers of a route: { route: 'GET *oauth/token', expiredToken: true, times: 3 } */
    next: (script: object) => control({ next: script }),
    /** Returns the answered requests whose path contains the given text. */
    log: async (path: string) => (await control({})).log.filter((request) => request.path.includes(path)),
    emails: async () => (await control({})).emails,
    /** Resets the shop, and forgets any open payment. */
    async reset() {
      await (await getOpenPaymentRecord(client)).clear();
      return control({ reset: true });
    },
  };
}
