import { isMerak, isVka } from '@/env';

/** Whether a search can redirect to a path of the web shop. */
export function isValidLink(path = '') {
  if (path.startsWith('/features/drops')) return true;
  // Only the edition for the Americas has pages for gift cards.
  if (path.startsWith('/gift') || path.startsWith('/egift')) return isVka;
  if (isMerak) return false;
  return (
    path.startsWith('/c/') || (path.startsWith('/p/') && !/[`!@#$%^&*()+\-=[\]{};':"\\|,.<>?~]/.test(path.slice(3)))
  );
}

export const getProductCode = (path: string) => path.slice(3);
export const getCategoryId = (path: string) => path.split('/')[2] ?? '';

function decodeSafely(text: string) {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** "/c/men/facets/size/32" gives "size:32". */
export function getFacetValues(path: string) {
  const category = `/c/${getCategoryId(path)}`;
  const facets = [`${category}/facets/`, `${category}/`, category].reduce(
    (rest, start) => rest.replace(start, () => ''),
    path,
  );
  return decodeSafely(facets.replace('/', ':'));
}

/**
 * The screen that opens for a path of the web shop. `reports` is true if that screen reports to the search whether it
 * has loaded.
 */
export function getRedirectTarget(path: string) {
  if (path.startsWith('/p/'))
    return { name: 'ProductDisplayScreen', reports: true, passProps: { productId: getProductCode(path) } };
  if (path.startsWith('/c/')) {
    const facets = getFacetValues(path);
    const query = { categoryId: getCategoryId(path), currentPage: 0, keyword: facets && `:relevance:${facets}` };
    return { name: 'ProductListScreen', reports: true, passProps: { query } };
  }
  const name = path.startsWith('/features/drops') ? 'UpcomingDropsScreen' : 'GiftCardsScreen';
  return { name, reports: false, passProps: {} };
}
