import { useEffect, useState } from 'react';
import { bopisEnabled } from '@/core/featureFlags';
import { navDismissOrPop } from '@/core/navigation';
import type { ProductListQuery } from '@/data/product';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, ScrollView, StyleSheet, View } from '@/platform/ui';
import type { Facet, FacetValue } from '@/records/search';
import { hashData, hashDataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, useRowButtonStyle } from '@/ui/controls';
import { productFilterAnalytics, trackFacetChange, trackSortApplied, trackSortApply } from '../analytics';
import { getCurrentList } from '../list/useProductList';
import { applyTaps, type FacetTap, getFacetAmount, getVisibleFacets, isSortFacet } from '../model/facets';
import { getQueryAfterTap, getUnfilteredQuery } from '../model/query';
import { queueListChange, reloadList, resetStoreFilter } from '../requests';
import { FacetSection } from './FacetSection';
import { filterListByStore } from './filterListByStore';
import { PickupInStoreFilter } from './PickupInStoreFilter';
import type { SortFilterProps } from './SortFilterModalScreen';

const testIds = automation.id.Filter;

const { CLEAR_ALL, FILTER_LABEL, SHOW } = trKeys.ProductListSortFilterModal;

export function SortFilter(props: SortFilterProps) {
  const { productListComponentId: listId, updateScreenStyle } = props;
  const tr = useTr();
  const sideBySide = useRowButtonStyle();
  const dispatch = useAppDispatch();
  const list = useAppSelector((state) => hashData(state, 'productListHash', listId));
  const isPending = useAppSelector((state) => hashDataUpdateStatus(state, 'productListHash', listId).hasPendingRequest);
  const hasPickup = useAppSelector(bopisEnabled);
  const { categoryCode, pagination, products, sorts = [] } = list;
  const [taps, setTaps] = useState<FacetTap[]>([]);
  const facets = applyTaps(list.facets ?? [], taps);

  const amount = getFacetAmount(facets);
  const headerTitle = `${tr.string(FILTER_LABEL)} ${amount > 0 ? `(${amount})` : ''}`;
  useEffect(() => updateScreenStyle({ headerTitle }), [headerTitle, updateScreenStyle]);

  const reload = (query: ProductListQuery) => reloadList(dispatch, listId, query);

  const choose = (facet: Facet, { code, name, selected }: FacetValue) => {
    const tap = { facet: facet.code, value: name };
    setTaps((current) => [...current, tap]);
    if (isSortFacet(facet)) {
      trackSortApplied(code);
      trackSortApply(code);
    } else trackFacetChange(facet.code, name, selected);
    void queueListChange(listId, () => {
      const query = getQueryAfterTap(getCurrentList(listId), tap);
      return query && reload(query);
    }).then(() => setTaps((current) => current.filter((otherTap) => otherTap !== tap)));
  };

  const narrow = (storeId?: string) =>
    queueListChange(listId, () => filterListByStore(dispatch, listId, storeId, reload));

  /**
   * Clears the filters when the requests of earlier taps have finished, because each of these requests selects its own
   * filter.
   */
  const reset = () =>
    queueListChange(listId, () => {
      resetStoreFilter(dispatch);
      return reload(getUnfilteredQuery(getCurrentList(listId), ''));
    });

  const show = () => {
    if (!isMerak) productFilterAnalytics(categoryCode, facets, sorts, products);
    navDismissOrPop(props).catch(() => {});
  };

  const count = pagination?.totalResults;
  const showLabel = tr.string(SHOW);
  return (
    <View style={SortFilterStyles.screen}>
      <ScrollView testID={testIds.SectionList} style={SortFilterStyles.screen}>
        {products && hasPickup && (
          <PickupInStoreFilter list={list} recommendedStore={props.recommendedStore} narrow={narrow} />
        )}
        {products &&
          getVisibleFacets(facets, products, pagination).map((facet) => (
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
          automationId={testIds.ClearAllButton}
          disabled={isPending}
          style={[SortFilterStyles.button, sideBySide]}
          onDebouncedPress={reset}
        />
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={count === undefined ? showLabel : `${showLabel} (${count})`}
          accessibilityLabel={`${showLabel} ${count ?? ''}`}
          automationId={testIds.ShowButton}
          automationIdTitle={testIds.ShowCount}
          disabled={isPending}
          style={[SortFilterStyles.button, sideBySide]}
          onDebouncedPress={show}
        />
      </View>
    </View>
  );
}

export const SortFilterStyles = StyleSheet.create({
  screen: { flex: 1 },
  // Taps pass through the spinner, so that the shopper can select several filters without waiting.
  spinner: { ...StyleSheet.absoluteFill, pointerEvents: 'none', alignItems: 'center', justifyContent: 'center' },
  footer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 12,
    minHeight: 98,
    paddingVertical: 24,
    paddingHorizontal: 12,
    marginBottom: 12,
    borderTopWidth: 1,
    borderTopColor: palette.rulerGrey,
  },
  button: { marginHorizontal: 12 },
});
