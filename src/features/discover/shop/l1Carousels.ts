import { isVka } from '@/env';
import { actionCreators, chainActionCreators, type Dispatch, hashDataUpdateStatus, type RootState } from '@/store';
import { normalizeCarouselItems } from '../content/carousels';

/** Only these departments have a carousel on the shop tab. */
const carouselCategories = ['vell_clothing_men', 'vell_clothing_women', 'vell_clothing_kids'];

export const hasACarousel = (categoryId = '') => carouselCategories.includes(categoryId);

const getCarouselListId = (categoryId: string) => `shop:${categoryId}`;

/** The carousels are only stored when all of them have loaded, so every carousel counts as loading until then. */
export const areL1CarouselsPending = (state: RootState) =>
  carouselCategories.some(
    (id) => hashDataUpdateStatus(state, 'productListHash', getCarouselListId(id)).hasPendingRequest,
  );

export async function fetchL1CategoryCarousels(dispatch: Dispatch): Promise<void> {
  if (!isVka) return;
  const { initItem, removeItem } = actionCreators.productListHash;
  const fetchProducts = async (categoryId: string) => {
    const query = { categoryId, keyword: '', currentPage: 0 };
    initItem(dispatch, getCarouselListId(categoryId));
    const { products } = await chainActionCreators().productListHash.fetchProductList(
      dispatch,
      getCarouselListId(categoryId),
      query,
    );
    return [categoryId, normalizeCarouselItems(products)] as const;
  };
  try {
    const carousels = await Promise.all(carouselCategories.map(fetchProducts));
    actionCreators.cms.setCarouselItems(dispatch, Object.fromEntries(carousels));
  } finally {
    for (const id of carouselCategories) removeItem(dispatch, getCarouselListId(id));
  }
}
