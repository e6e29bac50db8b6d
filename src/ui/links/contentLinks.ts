import { ignore } from '@/core/ignore';
import { navPush, navShowModal } from '@/core/navigation';
import { getFacets } from '@/data/contentQuery';
import { env } from '@/env';
import { device } from '@/platform/device';
import type { FacetRecord, LinkRecord } from '@/records/content';
import { openDeeplink } from './openDeeplink';

/** Returns the keyword that filters a product list by these facets. */
export function createFacetKeyword(facets?: FacetRecord[]): string {
  const pairs = getFacets(facets);
  return pairs ? `:relevance:${pairs}` : '';
}

export function pushProductDisplayScreen(
  componentId: string,
  productId = '',
  headerTitle = '',
  secondaryAnalytics?: object,
): void {
  const passProps = { productId, headerTitle, secondaryAnalytics };
  navPush(componentId, { name: 'ProductDisplayScreen', passProps }).catch(ignore);
}

export function pushSpecificCategory(
  componentId: string,
  categoryId = '',
  headerTitle = '',
  facets?: FacetRecord[],
): void {
  const query = { categoryId, currentPage: 0, keyword: createFacetKeyword(facets) };
  navPush(componentId, { name: 'ProductListScreen', passProps: { query, headerTitle } }).catch(ignore);
}

export function gotoWebView(url = '', headerTitle = ''): void {
  navShowModal({ name: 'WebViewScreen', passProps: { url, headerTitle } }).catch(ignore);
}

/** Opens an https page with the title, and passes any other link to `openDeeplink`. */
export function pushDeepLink(link = '', title = ''): void {
  if (link.startsWith('https://')) gotoWebView(link, title);
  else void openDeeplink(link);
}

/** Returns the app link for a link that an editor has set. Returns an empty string if that link has no target. */
export function findDeepLink({ link_action, link_text = '' }: Partial<LinkRecord>): string {
  const { custom_deep_link, product_id_deep_link, category_deep_link } = link_action ?? {};
  const shop = `${env.app.urlScheme}://app/shop`;
  if (custom_deep_link) return custom_deep_link;
  if (product_id_deep_link) return `${shop}/product/${encodeURIComponent(product_id_deep_link)}`;

  const { category_id = '', facets } = category_deep_link ?? {};
  const keyword = createFacetKeyword(facets);
  if (!category_id && !keyword) return '';
  // Colons separate the facets, and need no encoding in a query.
  const search = keyword && `facets=${encodeURIComponent(keyword).replaceAll('%3A', ':')}&`;
  return `${shop}/products/${encodeURIComponent(category_id)}?${search}headerTitle=${encodeURIComponent(link_text)}`;
}

const minScreenHeights = [120, 240, 360, 480, 720];

/**
 * Returns the height of the screen as a number from 0 (very low) to 5 (very high). @public For content that depends on
 * the height of the screen.
 */
export function getDimensions(): number {
  const { height } = device.screen();
  return minScreenHeights.filter((limit) => height >= limit).length;
}
