import { pc9Limit } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { getState, merakFlows } from '@/store';
import { CheckoutAbandonedEvents, checkoutAbandoned } from '@/store/checkoutEvents';
import { goToLink, Links } from '@/ui/links';
import { showOpenWebPopup } from '@/ui/popups';
import { toSingleGroupByQuantity } from '../model/groups';
import { findIndianProblem } from '../model/problems';
import { checkAndTriggerCartAbandoned } from '../page/abandonment';
import type { BagEdition } from './types';

const { cart, favorites } = merakFlows;

/** Orders with this promotion can only be placed on the website. */
const webShopPromotion = 'Dudu Zididar';

const isWebsiteOnlyOrder = () =>
  getState().cart.data.appliedOrderPromotions?.some(({ promotion }) => promotion?.code === webShopPromotion);

export const merak: BagEdition = {
  groups: toSingleGroupByQuantity,
  row: { price: 'numbers', extras: ['notify', 'fewLeft'], limit: pc9Limit },
  totals: ['subtotal', 'discount', 'shipping', 'total'],
  hasDiscountWithoutMinus: true,
  taxNoteBesideLabel: trKeys.Bag.INCLUSIVE_OF_GST,
  returnsLink: { label: trKeys.Bag.EASY_RETURNS, open: () => goToLink(Links.RETURNS_MERAK)() },
  findProblem: findIndianProblem,
  visitEvents: [],
  remove: (dispatch, { cartIndex }) => cart.changeCartItemQty(dispatch, { cartIndex, newQty: 0 }),
  async moveToFavourites(dispatch, code, { cartIndex }) {
    await favorites.addFavorite(dispatch, code);
    await cart.changeCartItemQty(dispatch, { cartIndex, newQty: 0 });
  },
  onLeave: checkAndTriggerCartAbandoned,

  needsSignIn: false,
  wallets: () => [],
  async preparePayment() {
    if (isWebsiteOnlyOrder()) {
      const title = tr.string(trKeys.Bag.UNABLE_TO_PROCESS_TRANSACTION);
      const description = tr.string(trKeys.Bag.UNABLE_TO_PROCESS_TRANSACTION_DESCRIPTION);
      await showOpenWebPopup({ title, description, url: env.app.webPages.indiaSite }).catch(ignore);
      return false;
    }
    const { data } = getState().cart;
    checkoutAbandoned(CheckoutAbandonedEvents.StartTimer, data.entries, data);
    return true;
  },
  onOrdered: () => checkoutAbandoned(CheckoutAbandonedEvents.ClearTimer),
  closesInTab: true,
};
