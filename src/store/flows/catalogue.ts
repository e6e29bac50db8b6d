import type { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { BackInStockRequest } from '@/data/backInStock';
import type { ProductListQuery } from '@/data/product';
import { flow, keyedFlow } from '../flow';
import {
  inventoryActionCreators,
  notifyActionCreators,
  productActionCreators,
  productInStockNotificationActionCreators,
  productListActionCreators,
  productReviewsActionCreators,
  promoCarouselActionCreators,
} from '../slices/catalogue';

export const fetchProductChainActionCreator = keyedFlow({
  request: productActionCreators.fetchProduct,
  call: (productId: string) => vellsDataSource.product.fetchProductDetails({ productId }),
  data: (product) => product,
  // Replaces the stored product completely. Otherwise badges and dates of another colour would remain.
  options: () => ({ fullUpdate: true }),
});

export const fetchProductReviewsChainActionCreator = keyedFlow({
  request: productReviewsActionCreators.fetchProductReviews,
  call: (productId: string) => vellsDataSource.product.fetchProductReviews({ productId }),
  data: (reviews) => reviews,
});

/** `loadMoreMode` appends the products of a further page to the list. */
export const fetchProductListChainActionCreator = keyedFlow({
  request: productListActionCreators.fetchProductList,
  call: (query: ProductListQuery, _options?: { loadMoreMode?: boolean }) =>
    vellsDataSource.product.fetchProductList(query),
  data: (list) => list,
  options: ([, options]) => ({ oldListToAppend: options?.loadMoreMode ? ['products'] : [] }),
});

const resolveToError = (error: unknown) => error as VellsException;

/**
 * Finds out whether the shopper has requested a back-in-stock e-mail. If the request fails, the flow resolves to the
 * error.
 */
export const fetchProductInStockNotificationChainActionCreator = keyedFlow({
  request: productInStockNotificationActionCreators.fetchProductInStockNotification,
  call: (notice: BackInStockRequest) => vellsDataSource.product.fetchProductInStockNotification(notice),
  result: (reply, _dispatch, [{ productId }]) => ({ inStock: Boolean(reply), productCode: productId }),
  data: ({ inStock }) => ({ inStock }),
  recover: resolveToError,
});

/** Resolves to true if the shopper will get the e-mail, or to the error if the request fails. */
export const saveProductInStockNotificationChainActionCreator = keyedFlow({
  request: productInStockNotificationActionCreators.saveProductInStockNotification,
  call: (notice: BackInStockRequest) => vellsDataSource.product.saveProductInStockNotification(notice),
  result: Boolean,
  data: (inStock) => ({ inStock }),
  after: (inStock, dispatch, [{ productId }]) => {
    if (inStock) notifyActionCreators.addNotifyInStockToList(dispatch, [productId]);
  },
  recover: resolveToError,
});

export const fetchInventoryChainActionCreator = keyedFlow({
  request: inventoryActionCreators.fetchInventory,
  call: (itemId: string) => vellsDataSource.inventory.fetchInventory(itemId),
  data: (inventory) => inventory,
});

export const fetchPromoCarouselChainActionCreator = flow({
  request: promoCarouselActionCreators.fetchPromoCarousel,
  call: () => vellsDataSource.promoCarousel.promoCarousel(),
  data: (promotions) => promotions,
});
