import type { SplitCards } from '@/data/contentCards';
import type {
  ContentList,
  DiscoveryFeed,
  DropsModule,
  ElevatedProductList,
  ElevatedProductPage,
  Navigation,
  NavigationLink,
  RefundToolTip,
  SizeGuide,
} from '@/records/content';
import type { ProductTile } from '@/records/product';
import { createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

type CmsData = {
  navigationDetail?: ContentList<Navigation>;
  upcomingDrops?: DropsModule;
  discoverDetail?: ContentList<DiscoveryFeed>;
  pdpDetail?: ContentList<ElevatedProductPage>;
  elevatedPlpDetail?: ContentList<ElevatedProductList>;
  sizeGuideDetail?: ContentList<SizeGuide>;
  /** The misspelt name is kept, because other code uses it. */
  refundToopTipDetails?: ContentList<RefundToolTip>;
};

export type CarouselProduct = {
  key: string;
  description: string;
  details: string;
  bgImg?: string;
  data: ProductTile;
};

type CmsFields = {
  selectedMainCategory?: NavigationLink;
  /**
   * The first-level link that the shop tab must open. `timeStamp` makes each request different, so that the tab also
   * reacts if the same link is requested again.
   */
  l1Override?: { name: string; timeStamp: string };
  /** The stories that the cards of the Discover feed open, by the card's id. */
  feedItems?: { id: string; feedItems: unknown }[];
  /** The key is the category that contains all products of a department. */
  l1Carousels?: Record<string, CarouselProduct[]>;
};

export const cmsInfoRequestNames = {
  fetchNavigationDetail: 'FETCH_NAVIGATION_DETAILS',
  fetchElevatedPlpDetail: 'FETCH_ELEVATED_PLP_DETAILS',
  fetchDiscoverDetail: 'FETCH_DISCOVER_DETAILS',
  fetchPDPDetail: 'FETCH_PDP_DETAILS',
  fetchSizeGuideDetail: 'FETCH_SIZE_GUIDE_DETAILS',
  fetchRefundToolTip: 'FETCH_REFUND_TOOLTIP',
  fetchUpcomingDrops: 'FETCH_UPCOMING_DROPS',
} as const;
export const { actionCreators: cmsActionCreators, reducer: cmsReducer } = createSlice({
  prefix: storePrefixes.cms,
  requestNames: cmsInfoRequestNames,
  data: {} as CmsData,
  fields: {} as CmsFields,
  customActions: {
    selectMainCategory: { type: 'SELECT_MAIN_CATEGORY', field: 'selectedMainCategory' },
    setL1Override: { type: 'SET_L1_OVERRIDE', field: 'l1Override' },
    setFeedItems: { type: 'SET_FEED_ITEMS', field: 'feedItems' },
    setCarouselItems: { type: 'SET_CAROUSELS', field: 'l1Carousels' },
  },
});

export const brazeRequestNames = {
  fetchContentCards: 'FETCH_CONTENT_CARDS',
  setReadMessage: 'SET_READ_MESSAGE',
  deleteMessage: 'DELETE_MESSAGE',
} as const;
export const { actionCreators: brazeActionCreators, reducer: brazeReducer } = createSlice({
  prefix: storePrefixes.braze,
  requestNames: brazeRequestNames,
  data: { discover: [], inbox: [] } as SplitCards,
});
