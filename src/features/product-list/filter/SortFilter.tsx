import { useEffect } from 'react';
import { navDismissOrPop } from '@/core/navigation';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, ScrollView, StyleSheet, View } from '@/platform/ui';
import type { FacetValue } from '@/records/search';
import { hashData, hashDataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { productFilterAnalytics, trackFacetChange, trackSortApplied, trackSortApply } from '../analytics';
import { facetsToShow, getFacetAmount, resorted } from '../model/facets';
import { firstPageQuery } from '../model/query';
import { fetchProductList, forgetStoreFilter, isCancelled, isLoading } from '../requests';
import { FacetSection } from './FacetSection';
import type { SortFilterProps } from './SortFilterModalScreen';

const ids = automation.id.Filter;
const { CLEAR_ALL, FILTER_LABEL, SHOW } = trKeys.ProductListSortFilterModal;

export function SortFilter(props: SortFilterProps) {
  const { productListComponentId: listId, searchKeyword, updateScreenStyle } = props;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const list = useAppSelector((state) => hashData(state, 'productListHash', listId));
  const isPending = useAppSelector((state) => hashDataUpdateStatus(state, 'productListHash', listId).hasPendingRequest);
  const { categoryCode, currentQuery, facets, pagination, products, sorts = [] } = list;

  const amount = getFacetAmount(facets);
  const headerTitle = `${tr.string(FILTER_LABEL)} ${amount > 0 ? `(${amount})` : ''}`;
  useEffect(() => updateScreenStyle({ headerTitle }), [headerTitle, updateScreenStyle]);

  const reload = (keyword?: string, sortBy?: string) =>
    fetchProductList(dispatch, listId, firstPageQuery(list, keyword || searchKeyword, sortBy)).catch(
      (error: unknown) => {
        if (!isCancelled(error)) showErrorPopup(error).catch(() => {});
      },
    );

  const choose = (code: string, value: FacetValue) => {
    // Each value knows the search that it leads to from the last answer on, so choices are made one by one.
    if (isLoading(listId)) return;
    if (code === 'sort_by') {
      trackSortApplied(value.code);
      trackSortApply(value.code);
      void reload(resorted(currentQuery?.query.value ?? '', sorts, value.code), value.code);
    } else {
      void reload(value.query.query.value);
      trackFacetChange(code, value.name ?? '', value.selected);
    }
  };

  const reset = () => {
    forgetStoreFilter(dispatch);
    void reload('', '');
  };

  const show = () => {
    productFilterAnalytics(categoryCode, facets, sorts, products);
    navDismissOrPop(props).catch(() => {});
  };

  const count = pagination?.totalResults;
  const showLabel = tr.string(SHOW);
  return (
    <View style={SortFilterStyles.screen}>
      <ScrollView testID={ids.SectionList} style={SortFilterStyles.screen}>
        {products &&
          facetsToShow(facets, products, pagination).map((facet) => (
            <FacetSection key={facet.code} facet={facet} choose={choose} />
          ))}
      </ScrollView>
      {isPending && (
        <View style={SortFilterStyles.spinner}>
          <ActivityIndicator size="large" color={palette.activityIndicatorGrey} />
        </View>
      )}
      <View style={SortFilterStyles.footer}>
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(CLEAR_ALL)}
          accessibilityLabel={tr.string(CLEAR_ALL)}
          automationId={ids.ClearAllButton}
          disabled={isPending}
          style={SortFilterStyles.button}
          onDebouncedPress={reset}
        />
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={count === undefined ? showLabel : `${showLabel} (${count})`}
          accessibilityLabel={`${showLabel} ${count ?? ''}`}
          automationId={ids.ShowButton}
          automationIdTitle={ids.ShowCount}
          disabled={isPending}
          style={SortFilterStyles.button}
          onDebouncedPress={show}
        />
      </View>
    </View>
  );
}

export const SortFilterStyles = StyleSheet.create({
  screen: { flex: 1 },
  spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  footer: {
    flexDirection: 'row',
    height: 98,
    paddingVertical: 24,
    paddingHorizontal: 12,
    marginBottom: 12,
    borderTopWidth: 1,
    borderTopColor: palette.rulerGrey,
  },
  button: { flex: 1, marginHorizontal: 12 },
});
