import pick from 'lodash/pick';
import { vkaFlows } from './vka';

const { baseStore, braze, cart, cms, notify, user } = vkaFlows;

/** The flows of the European edition. */
export const vkeFlows = {
  baseStore,
  braze: pick(braze, 'fetchContentCards'),
  cart: pick(cart, 'mergeCart'),
  cms: pick(cms, 'fetchElevatedPlp', 'fetchSizeGuide'),
  notify,
  user: pick(user, 'fetchBrazeProfile'),
};
