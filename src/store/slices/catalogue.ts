import type { CountedReviews } from '@/data/product';
import type { CarouselPromotion } from '@/data/promotions';
import type { ChannelInventory, Product, SwatchData } from '@/records/product';
import type { ProductList } from '@/records/search';
import { createKeyedSlice, createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** This slice has one entry for each open product page, and for each open sheet that adds a product to the bag. */
export const productHashRequestNames = { fetchProduct: 'FETCH_PRODUCT' } as const;
export const { actionCreators: productActionCreators, reducer: productReducer } = createKeyedSlice({
  prefix: storePrefixes.productHash,
  requestNames: productHashRequestNames,
  itemData: {} as Partial<Product & SwatchData>,
});

/** This slice has one entry for each open product list, and for each carousel that is loading. */
export const productListHashRequestNames = { fetchProductList: 'FETCH_PRODUCT_LIST' } as const;
export const { actionCreators: productListActionCreators, reducer: productListReducer } = createKeyedSlice({
  prefix: storePrefixes.productListHash,
  requestNames: productListHashRequestNames,
  itemData: {} as Partial<ProductList>,
});

export const productReviewsRequestNames = { fetchProductReviews: 'FETCH_PRODUCT_REVIEWS' } as const;
export const { actionCreators: productReviewsActionCreators, reducer: productReviewsReducer } = createKeyedSlice({
  prefix: storePrefixes.productReviewsHash,
  requestNames: productReviewsRequestNames,
  itemData: {} as Partial<CountedReviews>,
});

/** Keys of entries in this slice. Each product page uses its component id instead of `PDP`. */
export const InventoryLocations = {
  PDP: 'PDP',
  FAVORITES: 'FAVORITES',
  FAVORITES_BOTTOM_SHEET: 'FAVORITES_BOTTOM_SHEET',
} as const;

export const inventoryRequestNames = { fetchInventory: 'FETCH_INVENTORY' } as const;
export const { actionCreators: inventoryActionCreators, reducer: inventoryReducer } = createKeyedSlice({
  prefix: storePrefixes.inventory,
  requestNames: inventoryRequestNames,
  itemData: { inventoryItems: [] } as ChannelInventory,
});

/** This slice stores for each product code whether the member has requested a back-in-stock e-mail. */
export const productInStockNotificationHashRequestNames = {
  fetchProductInStockNotification: 'FETCH_PRODUCT_IN_STOCK_NOTIFICATION',
  saveProductInStockNotification: 'SAVE_PRODUCT_IN_STOCK_NOTIFICATION',
  fetchAllProcuctInStockNotifications: 'FETCH_ALL_PRODUCT_IN_STOCK_NOTIFICATION',
} as const;
export const { actionCreators: productInStockNotificationActionCreators, reducer: productInStockNotificationReducer } =
  createKeyedSlice({
    prefix: storePrefixes.productInStockNotification,
    requestNames: productInStockNotificationHashRequestNames,
    itemData: {} as { inStock?: boolean },
  });

/** This slice stores the codes of all products for which the member has requested a back-in-stock e-mail. */
export const NotifyActionTypes = {
  fetchNotifyInStock: 'FETCH_ALL_NOTIFY_IN_STOCK',
  addNotifyInStockToList: 'ADD_NOTIFY_IN_STOCK_TO_LIST',
} as const;
type NotifyData = { notifyList?: string[] };
export const { actionCreators: notifyActionCreators, reducer: notifyInStockReducer } = createSlice({
  prefix: storePrefixes.notify,
  requestNames: NotifyActionTypes,
  data: {} as NotifyData,
  customActions: {
    addNotifyInStockToList: {
      type: NotifyActionTypes.addNotifyInStockToList,
      change: ({ data: { notifyList = [] } }: { data: NotifyData }, [code]: [code: string]) => ({
        data: { notifyList: [...notifyList, code] },
      }),
    },
  },
});

/** Filters that apply to all open product lists. */
type CategoryFields = {
  selectedCategory?: unknown;
  selectedFilterQuery?: string;
  selectedPickupInStoreFacet?: string;
  selectedOutOfStockStoreSelected?: boolean;
  selectedFacets?: { filterFacets: string[]; sortCode: string };
};
export const categoryRequestNames = { fetchCategory: 'FETCH_CATEGORY' } as const;
const productListPrefix = { prefix: storePrefixes.productListHash };
export const { actionCreators: categoryActionCreators, reducer: categoryReducer } = createSlice({
  prefix: storePrefixes.category,
  requestNames: categoryRequestNames,
  data: { categories: [] as unknown[] },
  fields: {} as CategoryFields,
  customActions: {
    selectCategory: { type: 'SELECT_CATEGORY', field: 'selectedCategory' },
    setFilterQuery: { type: 'SET_FILTER_QUERY', ...productListPrefix, field: 'selectedFilterQuery' },
    setPickupInStoreFacet: {
      type: 'SET_PICKUP_STORE_FACET',
      ...productListPrefix,
      field: 'selectedPickupInStoreFacet',
    },
    setOutOfStockStoreSelected: {
      type: 'SET_OUT_OF_STOCK_SELECTED',
      ...productListPrefix,
      field: 'selectedOutOfStockStoreSelected',
    },
    filterFacets: { type: 'SET_FILTER_FACETS_QUERY', field: 'selectedFacets' },
  },
});

export const promoCarouselRequestNames = { fetchPromoCarousel: 'FETCH_PROMO_CAROUSEL' } as const;
export const { actionCreators: promoCarouselActionCreators, reducer: promoCarouselReducer } = createSlice({
  prefix: storePrefixes.promoCarousel,
  requestNames: promoCarouselRequestNames,
  data: { promotions: [] as CarouselPromotion[] },
});
