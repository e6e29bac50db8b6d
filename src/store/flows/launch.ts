import { BaseStore } from '@/core/baseStore';
import { afterPayEnabled } from '@/core/featureFlags';
import { vellsDataSource } from '@/data';
import type { CartMerge } from '@/data/cart';
import { fetchContentCards } from '@/data/contentCards';
import { afterpay } from '@/platform/payments';
import type { BaseStore as Store } from '@/records/baseStore';
import type { MarketingProfile } from '@/records/user';
import { flow } from '../flow';
import { cartActionCreators } from '../slices/cart';
import { notifyActionCreators } from '../slices/catalogue';
import { brazeActionCreators, cmsActionCreators } from '../slices/content';
import { userActionCreators } from '../slices/member';
import { baseStoreActionCreators } from '../slices/stores';

function configureAfterpay({ afterPayConfig }: Store) {
  if (!afterPayEnabled()) return;
  const { minimumAmount = 0, maximumAmount = 1000, currency = 'USD' } = afterPayConfig ?? {};
  afterpay?.setConfiguration({
    minimumAmount: String(minimumAmount),
    maximumAmount: String(maximumAmount),
    currencyCode: currency,
  });
}

export const fetchBaseStoreChainActionCreator = flow({
  request: baseStoreActionCreators.fetchBaseStore,
  call: (isoCode: string) => vellsDataSource.misc.fetchBaseStore({ isoCode }),
  data: (store) => {
    BaseStore.setBaseStore(store);
    return store;
  },
  // The shop leaves out fields without a value, so merging would keep the values of another country.
  options: () => ({ fullUpdate: true }),
  // `configureAfterpay` reads its feature flag from the base store in the app state, so the new base store must be
  // stored first.
  after: configureAfterpay,
});

export const mergeCartChainActionCreator = flow({
  request: cartActionCreators.mergeCart,
  call: (carts: CartMerge) => vellsDataSource.cart.mergeCart(carts),
});

export const fetchSizeGuideActionCreator = flow({
  request: cmsActionCreators.fetchSizeGuideDetail,
  call: () => vellsDataSource.cms.fetchSizeGuide(),
  result: ({ entries }) => entries ?? [],
  data: (_entries, sizeGuideDetail) => ({ sizeGuideDetail }),
});

export const fetchElevatedPlpActionCreator = flow({
  request: cmsActionCreators.fetchElevatedPlpDetail,
  call: () => vellsDataSource.cms.fetchElevatedPlp(),
  data: (elevatedPlpDetail) => ({ elevatedPlpDetail }),
});

export const fetchBrazeProfileChainActionCreator = flow({
  request: userActionCreators.fetchBrazeProfile,
  call: (externalUserId: string) => vellsDataSource.user.fetchBrazeProfile(externalUserId),
  data: (brazeProfile) => ({ brazeProfile }),
  recover: (): Partial<MarketingProfile> => ({}),
});

export const fetchNotifyActionCreator = flow({
  request: notifyActionCreators.fetchNotifyInStock,
  call: (email: string) => vellsDataSource.product.fetchAllProductInStock({ email }),
  data: (notifyList) => ({ notifyList }),
});

export const fetchContentCardsChainActionCreator = flow({
  request: brazeActionCreators.fetchContentCards,
  call: fetchContentCards,
  data: (cards) => cards,
});
