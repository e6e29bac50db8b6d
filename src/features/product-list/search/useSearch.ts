import { useEffect, useState } from 'react';
import { searchByAutocompleteSelection, searchBySuggestedSearchInteraction } from '@/core/analytics/search';
import { ignore } from '@/core/ignore';
import { navPush, rememberScreen } from '@/core/navigation';
import { useSingleFlight } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { ProductListQuery } from '@/data/product';
import { isMerak } from '@/env';
import { tr, trKeys } from '@/i18n';
import { trackSearchSubmitted } from '../analytics';
import type { ProductListProps } from '../list/types';
import { getSearchedText, toSearchQuery } from '../model/query';

type SearchScreenProps = Pick<ProductListProps, 'componentId' | 'query' | 'isStoreMode' | 'isScanMode'>;

/**
 * Suggestions are requested when the shopper has not typed for this many milliseconds, so that not every letter sends a
 * request.
 */
const suggestionDelay = 200;
const minSearchLength = 3;

async function openSearchResults(
  text: string,
  query: ProductListQuery,
  { componentId, isStoreMode, isScanMode }: SearchScreenProps,
) {
  trackSearchSubmitted(text);
  const headerTitle = tr.string(trKeys.Search.SEARCH);
  const passProps = { query, isStoreMode, isScanMode, isSearchMode: true, headerTitle };
  await navPush(componentId, { name: 'ProductListScreen', passProps }).catch(ignore);
}

/**
 * Resolves to true if the text is the number under a barcode, and opens the product page. Also resolves to true if the
 * shopper has left the screen in the meantime, so that the search results do not open either.
 */
async function openProductByBarcode(text: string, { componentId }: SearchScreenProps) {
  const isWaiting = rememberScreen();
  // If the lookup fails, the number is searched for like any other text.
  const { id, name } = await vellsDataSource.product
    .fetchProductByUPC({ upcCode: text })
    .catch((): { id?: string; name?: string } => ({}));
  if (!isWaiting()) return true;
  if (!id) return false;
  const passProps = { productId: id, headerTitle: name, isStoreMode: true };
  await navPush(componentId, { name: 'ProductDisplayScreen', passProps }).catch(ignore);
  return true;
}

/** The state of the search field: its text, the suggestions, and what happens on submit. */
export function useSearch(screenProps: SearchScreenProps) {
  const initialKeyword = getSearchedText(screenProps.query);
  const [keyword, setKeyword] = useState(initialKeyword);
  const [typed, setTyped] = useState('');
  const [suggestions, setSuggestions] = useState<string[]>([]);
  const [isSearchingBarCode, setIsSearchingBarCode] = useState(false);
  const singleFlight = useSingleFlight();

  useEffect(() => {
    if (typed.length < minSearchLength) return;
    let isOutdated = false;
    const timer = setTimeout(() => {
      vellsDataSource.product.fetchSuggestedSearch({ keyword: typed }).then(({ suggestions: newSuggestions }) => {
        if (!isOutdated) setSuggestions(newSuggestions.map(({ value = '' }) => value));
      }, ignore);
    }, suggestionDelay);
    return () => {
      isOutdated = true;
      clearTimeout(timer);
    };
  }, [typed]);

  const type = (text: string) => {
    setKeyword(text);
    setTyped(text);
    if (text.length < minSearchLength) setSuggestions([]);
  };

  const search = async (text: string, query: ProductListQuery) => {
    if (!text) return;
    if (screenProps.isStoreMode) {
      setIsSearchingBarCode(true);
      const isFound = await openProductByBarcode(text, screenProps);
      setIsSearchingBarCode(false);
      if (isFound) return;
    }
    await openSearchResults(text, query, screenProps);
    setKeyword(initialKeyword);
    setTyped('');
    setSuggestions([]);
  };
  const submit = (text = keyword, query = toSearchQuery(text)) => singleFlight(() => search(text, query));

  const pick = (suggestion: string) => {
    void searchBySuggestedSearchInteraction(suggestion, suggestions);
    setKeyword(suggestion);
    // India's shop suggests categories, so a suggestion opens a category instead of a search.
    const query = isMerak ? { categoryId: suggestion, currentPage: 0 } : undefined;
    void submit(suggestion, query).then(() => searchByAutocompleteSelection(suggestion, suggestions, keyword));
  };

  return { keyword, suggestions, isSearchingBarCode, type, submit, pick };
}
