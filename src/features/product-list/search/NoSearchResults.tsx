import { useEffect, useState } from 'react';
import { fontFamily, palette, typography } from '@/design/theme';
import { type TextKey, tr as texts, trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text } from '@/platform/ui';
import { actionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { pushProductDisplayScreen, pushSpecificCategory } from '@/ui/links';
import { trackNullSearch } from '../analytics';
import { getShopAllCategory } from '../model/query';
import { CardCarousel } from './CardCarousel';
import { type CardCarouselItem, getRecommendations } from './recommendations';

export function navigateToShopAllCategory(isMen: boolean, componentId: string) {
  trackNullSearch(isMen ? 'Men' : 'Women');
  pushSpecificCategory(componentId, getShopAllCategory(isMen), texts.string(trKeys.Search.SHOP_ALL));
}

export function pushProductToDisplay({ index, key, description }: CardCarouselItem, componentId: string) {
  if (!key || !description) return;
  const args = { recommendation: 'NoSearchResults', position: index };
  pushProductDisplayScreen(componentId, key, description, { name: 'Recommendations Clickthrough', args });
}

type Props = {
  searchTerm: string;
  componentId: string;
  isStoreMode?: boolean;
  /** Only given if filters are selected, because they may be the reason for the empty result. */
  clearFilters?: () => unknown;
};

const { Search, ProductListSortFilterModal } = trKeys;

/** Shown if a search or a category has no products. Offers other ways to continue. */
export function NoSearchResults({ searchTerm, componentId, isStoreMode = false, clearFilters }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const currency = useAppSelector(({ baseStore }) => baseStore.data.defaultCurrency?.isocode);
  const country = useAppSelector(({ baseStore }) => baseStore.data.country);
  const [items, setItems] = useState<CardCarouselItem[]>();

  useEffect(() => {
    getRecommendations(currency, country).then(setItems, () => {});
  }, [currency, country]);
  useEffect(() => {
    // A search without results is not an abandoned search, so the shopper gets no reminder about it.
    if (getState().abandonment?.ABANDONED_SEARCH === searchTerm)
      actionCreators.abandonment.setAbanonmentSearch(dispatch, false);
  }, [searchTerm, dispatch]);

  const button = (title: TextKey, onPress: () => unknown) => (
    <CTAButton
      preset={CTAButtonPreset.outlineLight}
      title={tr.string(title)}
      accessibilityLabel={tr.string(title)}
      style={styles.button}
      onDebouncedPress={onPress}
    />
  );
  const [firstLine, secondLine] = tr.string(Search.RECOMMEND).split('\n');
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.view} contentContainerStyle={styles.content}>
      <Text role="heading" aria-live="polite" style={styles.message}>
        {tr.string(Search.NO_RESULTS, { keyword: searchTerm })}
      </Text>
      {clearFilters && button(ProductListSortFilterModal.CLEAR_ALL, clearFilters)}
      {!isStoreMode && (
        <>
          <Text style={styles.suggestion} testID={automation.id.Search.Error}>
            {tr.string(Search.NO_RESULTS_SUGGEST)}
          </Text>
          {button(Search.SHOP_MEN, () => navigateToShopAllCategory(true, componentId))}
          {button(Search.SHOP_WOMEN, () => navigateToShopAllCategory(false, componentId))}
        </>
      )}
      {items && (
        <>
          <Text style={styles.recommended}>{firstLine}</Text>
          <Text style={styles.forYou}>{secondLine}</Text>
          <CardCarousel
            testID="cardCarousel"
            items={items}
            onItemPress={(item) => pushProductToDisplay(item, componentId)}
          />
        </>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1 },
  content: { paddingHorizontal: '10%', paddingTop: '10%', paddingBottom: 1 },
  message: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 16,
    letterSpacing: 1.5,
    lineHeight: 28,
    color: palette.black,
  },
  suggestion: { ...typography.paragraph, marginTop: 15 },
  button: { marginTop: 18 },
  recommended: { fontFamily: fontFamily.arial, fontSize: 12, marginTop: '15%' },
  forYou: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 26,
    lineHeight: 28,
    marginTop: 5,
    marginBottom: 18,
    textTransform: 'uppercase',
  },
});
