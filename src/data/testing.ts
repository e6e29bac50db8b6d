import { BaseStore } from '@/core/baseStore';
import { VellsClient } from '@/core/client';
import { fillRuntime, runtime } from '@/core/runtime';
import { env, environments, setEnvironment } from '@/env';
import type { BaseStore as Store } from '@/records/baseStore';
import { vellsDataSource } from '.';
import { openLedger } from './ledger';

type BackEnd = { origin: string; close(): Promise<void> };
/** One request that the back end has answered. */
export type Logged = { method: string; path: string; query: string; body: unknown; status: number };
type Letter = { to: string; link?: string };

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
  // As forms give it.
  region: { isocode: 'US-TX', isocodeShort: 'TX', name: 'Texas', country: 'US' },
};

const { setTimeout: later } = globalThis;
/** Between two looks for an order, and until a wallet's sheet has gone. */
const pauses = [500, 1500, 1700];

/** The app pauses for so long, and hundreds of tests need not. Before each of them, as `restoreAllMocks` ends it. */
export function skipPauses() {
  const hasty = (run: () => void, time = 0, ...values: []) => later(run, pauses.includes(time) ? 20 : time, ...values);
  jest.spyOn(globalThis, 'setTimeout').mockImplementation(hasty as typeof setTimeout);
}

/** Runs the local back end for the tests of a file. A guest has opened the app, in the edition's own country. */
export function withBackEnd(edition: 'vka_local' | 'vke_local' | 'merak_local' = 'vka_local') {
  // Only by name: its modules are written for Node and checked with other settings.
  const { startBackEnd } = jest.requireActual<{ startBackEnd(): Promise<BackEnd> }>('../../backend/server.ts');
  const client = VellsClient.getInstance();
  const state = runtime.getState();
  let backEnd: BackEnd;

  const control = async (call: object) =>
    (await client.network.post<{ log: Logged[]; letters: Letter[] }>(`${backEnd.origin}/_control`, call)).data;

  beforeAll(async () => {
    backEnd = await startBackEnd();
    const { port } = new URL(backEnd.origin);
    setEnvironment(JSON.parse(JSON.stringify(environments[edition]).replaceAll(':4010', `:${port}`)));
    await vellsDataSource.auth.guestLogin();
    const store: Store = await vellsDataSource.misc.fetchBaseStore({ isoCode: env.app.vells.countryCode });
    BaseStore.setBaseStore(store);
    fillRuntime({
      keepCart: () => {},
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
    /** The next answers of a route: { route: 'GET *oauth/token', expiredToken: true, times: 3 } */
    next: (script: object) => control({ next: script }),
    /** The answered requests whose path holds the text. */
    log: async (path: string) => (await control({})).log.filter((request) => request.path.includes(path)),
    letters: async () => (await control({})).letters,
    /** Another shop, which knows of no payment. */
    async reset() {
      await (await openLedger(client)).clear();
      return control({ reset: true });
    },
  };
}
