import pick from 'lodash/pick';
import { vkaFlows } from './vka';

const { baseStore, braze, cart, cms, inventory, notify, user, ...others } = vkaFlows;
const { productHash, productInStockNotification, productListHash, productReviewsHash, promoCarousel } = others;

/** The flows that all editions share: start-up, content and catalogue. */
export const sharedFlows = {
  baseStore,
  braze,
  cart: pick(cart, 'mergeCart'),
  cms,
  inventory,
  notify,
  productHash,
  productInStockNotification,
  productListHash,
  productReviewsHash,
  promoCarousel,
  user: pick(user, 'fetchBrazeProfile'),
};
