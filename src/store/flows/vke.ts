import pick from 'lodash/pick';
import { sharedFlows } from './shared';
import { vkaFlows } from './vka';

const { cart, user } = vkaFlows;

/** The flows of the European edition. */
export const vkeFlows = {
  ...sharedFlows,
  cart: pick(cart, 'addCartItem', 'changeCartItemQty', 'fetchCart', 'mergeCart', 'removeCartItem'),
  user: pick(user, 'fetchBrazeProfile', 'fetchUser'),
};
