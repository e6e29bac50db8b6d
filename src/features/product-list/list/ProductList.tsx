import { useEffect, useState } from 'react';
import { isStoreSelected } from '@/commerce/productList';
import { choosePickupStore } from '@/commerce/stores/records';
import { searchAbandonmentEnabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { getElevatedPLPContent } from '@/features/discover';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, StyleSheet, View } from '@/platform/ui';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { MissingPage } from '@/ui/controls';
import { ProductListSkeleton } from '@/ui/products';
import { useScreenEvents } from '@/ui/screen';
import { ElevatedPLP } from '../header/ElevatedPLP';
import { getListKey } from '../model/paging';
import { getFirstPageQuery, getQueryWithoutChip, getSearchedText, getUnfilteredQuery, hasFacets } from '../model/query';
import { isValidLink } from '../model/redirects';
import { hasProductsInStore } from '../model/storeFilter';
import { formatTitleWithCount, removeCount } from '../model/title';
import { resetStoreFilter } from '../requests';
import { NoSearchResults } from '../search/NoSearchResults';
import { SearchField } from '../search/SearchField';
import { SearchStart } from '../search/SearchStart';
import { SuggestedSearch } from '../search/SuggestedSearch';
import { useSearch } from '../search/useSearch';
import { type MenuPosition, SortMenu } from './DropDownMenu';
import { FilterBar } from './FilterBar';
import { ProductGrid } from './ProductGrid';
import { ShipOnlyNotice } from './ShipOnlyNotice';
import type { ProductListProps, ShoppingContext } from './types';
import { usePickupStores } from './usePickupStores';
import { getCurrentList, useProductList } from './useProductList';
import { useRedirect, useRedirectReport } from './useRedirect';

/** The store finder sends the name of a store as `storeName`, the commerce API as `displayName`. */
type PickupStore = { storeId?: string; displayName?: string; storeName?: string };

/** Shows a category, search results, or the search screen before the first search. */
export function ProductList(props: ProductListProps) {
  const { componentId, query, headerTitle = '', isStoreMode, fromRedirect, updateScreenStyle } = props;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isSearch = !query?.categoryId;
  const ownKeyword = String(query?.keyword ?? '');
  const search = useSearch(props);
  const redirect = useRedirect(componentId);
  const report = useRedirectReport(props);
  const { preferredStore, cartStore, recommendedStore } = usePickupStores();
  const wantsPickup = useAppSelector(({ category }) => category.selectedOutOfStockStoreSelected === true);
  const banners = useAppSelector(({ cms }) => cms.data.elevatedPlpDetail);

  const rememberSearch = () => {
    if (isSearch && searchAbandonmentEnabled())
      actionCreators.abandonment.setAbanonmentSearch(dispatch, search.keyword);
  };

  const pages = useProductList(componentId, query, {
    onLoaded() {
      const { keywordRedirectUrl, products = [] } = getCurrentList(componentId);
      if (!fromRedirect) redirect.follow(keywordRedirectUrl);
      if (products.length > 0 && search.keyword) rememberSearch();
      report(true);
    },
    onFailed: () => report(false),
  });
  const { list, isReady, isPending } = pages;
  const { products = [], pagination, categoryCode, categoryName = '', breadcrumbs } = list;
  const store = choosePickupStore<PickupStore>(preferredStore, cartStore, recommendedStore);
  const isShipOnly = wantsPickup && !hasProductsInStore(list.facets, store?.storeId);
  const count = isShipOnly ? 0 : (pagination?.totalResults ?? 0);

  /** The searched text, or the name of the category or the link. */
  const name = getSearchedText(query) || (props.isSearchMode ? '' : removeCount(headerTitle));
  const title = categoryCode ? headerTitle || categoryName : name;
  useEffect(() => {
    if (isReady && title) updateScreenStyle({ headerTitle: formatTitleWithCount(title, count) });
  }, [isReady, title, count, updateScreenStyle]);

  useScreenEvents(componentId, {
    didAppear: rememberSearch,
    didDisappear() {
      if (isSearch && searchAbandonmentEnabled()) actionCreators.abandonment.removeSearchItem(dispatch);
    },
  });

  const context: ShoppingContext = {
    selectedShippingOption:
      isStoreSelected(preferredStore, recommendedStore, cartStore, breadcrumbs) && !isShipOnly ? 'bopis' : 'ship',
    recommendedStore,
    cartStore,
  };

  const openFilter = () => {
    const passProps = { productListComponentId: componentId, recommendedStore };
    const modal = isMerak ? 'SortFilterModalMERAKScreen' : 'SortFilterModalScreen';
    navShowModal({ name: modal, passProps }).catch(() => {});
  };
  const clearFilters = (queryAfter: typeof getUnfilteredQuery) =>
    pages.change((current) => {
      resetStoreFilter(dispatch);
      return queryAfter(current);
    });
  const [menu, setMenu] = useState<MenuPosition>();
  const bar = (
    <FilterBar
      facets={list.facets}
      sorts={list.sorts}
      openFilter={openFilter}
      isMenuOpen={menu !== undefined}
      openMenu={setMenu}
      remove={(chip) => pages.change((current) => getQueryWithoutChip(current, chip))}
      // Keeps the filters that were already selected when the list was opened.
      clear={() => clearFilters((current) => getFirstPageQuery(current, ownKeyword))}
    />
  );

  // If a search redirects to another page, its results stay hidden, even before the redirect starts. They are only
  // shown if that page cannot be loaded.
  const leadsElsewhere = redirect.progress !== undefined || (!fromRedirect && isValidLink(list.keywordRedirectUrl));
  const isRestricted = leadsElsewhere && redirect.progress !== 'failed';
  const isEmpty = isReady && !isPending && !isRestricted && query !== undefined && products.length === 0;
  const banner = products.length > 0 && getElevatedPLPContent(categoryCode, banners);

  const isSuggesting = search.suggestions.length > 0 && !search.isSearchingBarCode;

  const content = () => {
    if (pages.startFailure && !fromRedirect) {
      const missingText = tr.string(trKeys.ProductDisplay.COLLECTION_GONE_TEXT);
      const { navTransitionType } = props;
      return (
        <MissingPage
          {...{ componentId, navTransitionType, missingText }}
          error={pages.startFailure}
          onRetry={pages.loadFirstPage}
        />
      );
    }
    if (isEmpty)
      return (
        <NoSearchResults
          searchTerm={name}
          componentId={componentId}
          isStoreMode={isStoreMode}
          clearFilters={hasFacets(list) ? () => clearFilters(getUnfilteredQuery) : undefined}
        />
      );
    if (isRestricted) return null;
    if (!isReady)
      return query || search.isSearchingBarCode ? <ProductListSkeleton /> : <SearchStart search={search.submit} />;
    return (
      <ProductGrid
        listKey={`${pages.turn} ${getListKey(list)}`}
        products={products}
        componentId={componentId}
        context={context}
        bar={bar}
        banner={banner ? <ElevatedPLP header={banner.header} /> : undefined}
        isBarFixed={categoryCode !== undefined && !banner}
        onEndReached={pages.loadMore}
      />
    );
  };

  return (
    <View style={styles.screen}>
      {isSearch && (
        <SearchField
          componentId={componentId}
          value={search.keyword}
          // Links can open a list with filters but without a text. The keyboard would cover its products.
          takesFocus={!ownKeyword.startsWith(':')}
          isEditable={(isReady || !isPending) && !search.isSearchingBarCode}
          hasFoundNothing={isReady && products.length === 0}
          onChange={search.type}
          onSubmit={() => search.submit()}
        />
      )}
      {isReady && isShipOnly && (
        <ShipOnlyNotice
          category={name}
          storeName={store?.displayName ?? store?.storeName}
          count={pagination?.totalResults ?? 0}
        />
      )}
      <View style={styles.screen}>
        {isSuggesting && (
          // The suggestions cover the list instead of replacing it, so that the list keeps its scroll position.
          <View style={styles.suggestions}>
            <SuggestedSearch suggestions={search.suggestions} onSelect={search.pick} />
          </View>
        )}
        <View aria-hidden={isSuggesting} style={styles.screen}>
          {content()}
        </View>
      </View>
      <SortMenu
        sorts={list.sorts}
        place={menu}
        close={() => setMenu(undefined)}
        selectedItem={(code) =>
          pages.change((current) => getFirstPageQuery(current, current.currentQuery?.query.value, code))
        }
      />
      {isReady && isPending && <ActivityIndicator color={palette.activityIndicatorGrey} style={styles.spinner} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  suggestions: { ...StyleSheet.absoluteFill, zIndex: 1, backgroundColor: palette.white },
  spinner: { position: 'absolute', width: '100%', bottom: 25 },
});
