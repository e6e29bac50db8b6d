import camelCase from 'lodash/camelCase';
import pick from 'lodash/pick';
import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { getImageFormat, ImageFormatGroup } from '@/commerce/images';
import { renameKeys } from '@/design/lapis/utilities/values';
import { edition } from '@/env';
import type { ProductCarousel } from '@/records/content';
import type { ProductTile } from '@/records/product';
import { chainActionCreators, type Dispatch } from '@/store';
import type { CarouselProduct } from '@/store/slices/content';
import { createFacetKeyword } from '@/ui/links';
import type { CategoryTarget, FeedCarouselItem, FeedItem, FeedLink, FeedStackItem } from './feedItems';
import { getMeta, getValidRecords } from './types';

export const carouselItemMapper = ({ key, data }: CarouselProduct): FeedLink => ({
  deepLinkType: 'product_id_deep_link',
  deepLink: key,
  payload: data,
});

/** The carousel itself, or an entry that contains it. */
type CarouselSource = ProductCarousel | { product_carousel?: ProductCarousel };

const getCarousel = (source: CarouselSource): Partial<ProductCarousel> =>
  ('product_carousel' in source && source.product_carousel) || (source as ProductCarousel);

export function setProductCarousel(source: CarouselSource | undefined): FeedCarouselItem | undefined {
  if (!source) return undefined;
  const {
    category_id = '',
    category_facets,
    hide_category_deep_link,
    link_text_optional,
    ...texts
  } = getCarousel(source);
  const { uid, title = '' } = getMeta(source);
  const facets = getValidRecords(category_facets).map((facet) => pick(facet, 'facet_type', 'facet_value'));
  return {
    feedItemType: 'carousel',
    ...renameKeys(texts, camelCase, { deep: false }),
    itemMapper: carouselItemMapper,
    link: {
      deepLinkType: 'category_deep_link',
      deepLink: { category_id, category_facets: facets },
      title,
      uid,
      text: link_text_optional || 'Shop All',
      hide: hide_category_deep_link ?? false,
    },
    uid,
  };
}

/**
 * Converts a product carousel from the CMS. Returns `undefined` if it has no category, because there would be nothing
 * to show.
 */
export function applyCarouselProps(block: CarouselSource): FeedCarouselItem | undefined {
  const carousel = getCarousel(block);
  return typeof carousel.category_id === 'string' && carousel.category_id
    ? setProductCarousel(carousel as ProductCarousel)
    : undefined;
}

/** Converts products into the format of carousels. */
export function normalizeCarouselItems(products: ProductTile[]): CarouselProduct[] {
  const isOwnFormat = edition().formatCarouselItems;
  const format = getImageFormat(isOwnFormat ? ImageFormatGroup.Regular : ImageFormatGroup.Grid);
  return products.map((data) => ({
    key: data.code,
    description: data.name,
    details: isOwnFormat ? formatPriceWithCurrencyIcon(data.price?.value ?? 0) : data.price?.formattedValue,
    bgImg: (isOwnFormat ? data.galleryImageList?.galleryImage : data.images)?.find((image) => image.format === format)
      ?.url,
    data,
  }));
}

async function fetchCarouselProducts(carousel: FeedCarouselItem, componentId: string, dispatch: Dispatch) {
  const { category_id: categoryId, category_facets } = (carousel.link.deepLink ?? {}) as Partial<CategoryTarget>;
  const query = { categoryId, keyword: createFacetKeyword(category_facets), currentPage: 0 };
  const list = await chainActionCreators().productListHash.fetchProductList(dispatch, componentId, query);
  return list?.products ? { ...carousel, items: normalizeCarouselItems(list.products) } : carousel;
}

/**
 * Loads the products of all carousels in a feed or a story, one after another, and removes carousels that cannot be
 * loaded. Resolves to true if all were loaded.
 */
export async function setCarouselItems(
  items: (FeedItem | FeedStackItem)[],
  componentId: string,
  dispatch: Dispatch,
): Promise<boolean> {
  let isComplete = true;
  for (const item of [...items]) {
    const holder = 'carousel' in item ? item : undefined;
    const carousel = holder ? holder.carousel : item.feedItemType === 'carousel' && item;
    if (!carousel) continue;
    try {
      const filled = await fetchCarouselProducts(carousel, componentId, dispatch);
      if (holder) holder.carousel = filled;
      else items[items.indexOf(item)] = filled as FeedCarouselItem & { _contentType: string };
    } catch {
      isComplete = false;
      items.splice(items.indexOf(item), 1);
    }
  }
  return isComplete;
}
