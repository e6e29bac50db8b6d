import type { Call, Handler } from '../http/call.ts';
import { requireToken } from '../members/session.ts';
import { findStore, requireStore } from './stores.ts';

/** Guests can also have a preferred store, until their session ends. */
const preferenceOwner = (call: Call): { preferredStore?: string } => {
  const session = requireToken(call);
  return session.member ?? session;
};

const readPreferredStore: Handler = (call) => findStore(preferenceOwner(call).preferredStore) ?? null;

const choosePreferredStore: Handler = (call) => {
  const person = preferenceOwner(call);
  const store = requireStore(call.params.store);
  person.preferredStore = store.storeId;
  return store;
};

const removePreferredStore: Handler = (call) => {
  preferenceOwner(call).preferredStore = undefined;
  return {};
};

export const preferredStoreRoutes = {
  'GET /users/:user/preferredStore': readPreferredStore,
  'PATCH /users/:user/preferredStore/:store': choosePreferredStore,
  'DELETE /users/:user/preferredStore/:store': removePreferredStore,
};
