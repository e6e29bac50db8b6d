import { navPush } from '@/core/navigation';
import type { ImageSourcePropType } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { pushDeepLink, pushProductDisplayScreen, pushSpecificCategory } from '@/ui/links';
import { isVertical } from '../content/aspectRatio';
import { getPictureUrl } from '../content/media';

/** The types of links in the shop's navigation. */
export const CategoryTypeCMS = {
  DEEPLINK_PRODUCT: 'vma_nav_deep_link_product_v1',
  DEEPLINK_CATEGORY: 'vma_nav_deep_link_category_v1',
  DEEPLNK_CUSTOM: 'vma_nav_deep_link_custom_v1',
  EXPANDABLE: 'vma_nav_expandable_link_v1',
  /** A link of this type always opens the upcoming drops. */
  EDITORIAL: 'vma_nav_editorial_link_v1',
} as const;

export const getLinkLabel = ({ link_text, category_link, product_link, custom_deep_link }: NavigationLink) =>
  link_text ?? category_link?.link_text ?? custom_deep_link?.link_text ?? product_link?.link_text ?? '';

/** In submenus, a link is shown with the name of its target. */
export const getTargetLabel = (link: NavigationLink) =>
  (link.category_link ?? link.product_link ?? link.custom_deep_link)?.link_text || getLinkLabel(link);

/** A key that stays the same when the list is loaded again. */
export const getLinkKey = ({ uid }: NavigationLink, index: number) => (uid ? `${index}-${uid}` : `${index}`);

/** Opens the product, the list or the page that the link leads to. */
export function followLink(componentId: string, link: NavigationLink) {
  const { _content_type_uid: type, category_link: category, product_link: product, custom_deep_link: custom } = link;
  switch (type) {
    case CategoryTypeCMS.DEEPLINK_PRODUCT:
      return pushProductDisplayScreen(componentId, product?.product_id, product?.link_text);
    case CategoryTypeCMS.DEEPLNK_CUSTOM:
      return pushDeepLink(custom?.deep_link, custom?.link_text);
    case CategoryTypeCMS.EDITORIAL:
      return void navPush(componentId, { name: 'UpcomingDropsScreen' }).catch(() => {});
    case CategoryTypeCMS.EXPANDABLE:
      return undefined;
    default:
      // Newer types, which this version of the app does not know, can also have a category.
      if (category || type === CategoryTypeCMS.DEEPLINK_CATEGORY)
        pushSpecificCategory(componentId, category?.category_id, category?.link_text, category?.facets);
  }
}

/**
 * If the link has links of its own, opens a menu with them and shows `headerImage` in the header. Otherwise follows the
 * link.
 */
export function openLinkOrMenu(componentId: string, link: NavigationLink, headerImage: ImageSourcePropType) {
  if (link._content_type_uid !== CategoryTypeCMS.EXPANDABLE) return followLink(componentId, link);
  const passProps = { displayName: getLinkLabel(link), headerImage, links: link };
  navPush(componentId, { name: 'CategoryDetailsScreen', passProps }).catch(() => {});
}

export const isThreeNavigationalItems = (links: NavigationLink[]) => links.length === 3;

/**
 * Returns the picture to show behind a whole list, which must be vertical or square. Returns false if the link has no
 * such picture.
 */
export function getBackgroundImage({ image_aem: image }: NavigationLink): { uri: string } | false {
  if (!image?.imageBaseUrl || !isVertical(image.pxLength ?? 0, image.pxWidth ?? 0)) return false;
  return { uri: getPictureUrl(image.imageBaseUrl) };
}
