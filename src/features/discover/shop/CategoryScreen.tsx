import { useEffect, useState } from 'react';
import { analyticsTexts } from '@/core/analytics';
import { bottomBagEnabled, productRecommendationsEnabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import {
  actionCreators,
  chainActionCreators,
  dataUpdateStatus,
  type RootState,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import type { CarouselProduct } from '@/store/slices/content';
import { Spinner, TextWithVellsUnderline, TextWithVellsUnderlineSize } from '@/ui/controls';
import { CarouselComponent } from '@/ui/products';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { normalizeCarouselItems } from '../content/carousels';
import { CategoryMenu } from './CategoryMenu';

type Props = StyledScreenProps & { displayName?: string; relatedCategoryId?: string };

/** The name that the shop tab gives the category. */
export const getDisplayName = (links: NavigationLink[] = [], relatedCategoryId?: string, displayName = '') =>
  (relatedCategoryId && links.find((link) => link.related_category_id === relatedCategoryId)?.link_text) || displayName;

/** Loads the first products of the category. Without them, the carousel is not shown. */
function useCategoryProducts(componentId: string, categoryId?: string) {
  const dispatch = useAppDispatch();
  const [products, setProducts] = useState<CarouselProduct[]>([]);
  useEffect(() => {
    if (!categoryId) return;
    const { initItem, removeItem } = actionCreators.productListHash;
    initItem(dispatch, componentId);
    chainActionCreators()
      .productListHash.fetchProductList(dispatch, componentId, { categoryId, keyword: '', currentPage: 0 })
      .then((list) => setProducts(normalizeCarouselItems(list.products)))
      .catch(() => {});
    return () => void removeItem(dispatch, componentId);
  }, [dispatch, componentId, categoryId]);
  return products;
}

const selectShopLinks = ({ cms }: RootState) => cms.data.navigationDetail?.entries?.[0]?.links;

/** Shows a department of the shop tab on its own screen. */
function Category({ componentId, displayName, relatedCategoryId, updateScreenStyle }: Props) {
  const tr = useTr();
  const category = useAppSelector(({ cms }) => cms.selectedMainCategory);
  const title = getDisplayName(useAppSelector(selectShopLinks), relatedCategoryId, displayName);
  const isLoading = useAppSelector((state) => dataUpdateStatus(state, 'category').hasPendingRequest);
  const hasBagTab = useAppSelector(bottomBagEnabled);
  const hasCarousel = useAppSelector(productRecommendationsEnabled) && Boolean(category?.related_category_id);
  const products = useCategoryProducts(componentId, hasCarousel ? category?.related_category_id : undefined);

  useEffect(() => {
    if (hasBagTab) updateScreenStyle({ rightHeaderElements: HeaderElementPresetCombo.search });
  }, [hasBagTab, updateScreenStyle]);

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        {isLoading && <Spinner />}
        {title !== '' && (
          <TextWithVellsUnderline
            label={title.toUpperCase()}
            size={TextWithVellsUnderlineSize.h1}
            style={styles.title}
          />
        )}
        {hasCarousel && products.length > 0 && (
          <CarouselComponent
            title={tr.string(trKeys.Recommendation.STYLE_YOU_LIKE)}
            analyticsTitle={analyticsTexts.string(trKeys.Recommendation.STYLE_YOU_LIKE)}
            products={products}
            componentId={componentId}
            maxLength={8}
            fullScreen={false}
            analyticsLocationCall="Shop"
          />
        )}
        {category && (
          <View style={styles.menu}>
            <CategoryMenu componentId={componentId} displayName={displayName} links={category.child_links} />
          </View>
        )}
      </ScrollView>
    </ScreenWrapper>
  );
}

export const CategoryScreen = withScreenStyle(
  Category,
  isMerak
    ? {
        theme: ScreenTheme.light,
        showSearchBar: true,
        accessibilityHeaderTitle: trKeys.Screens.CategoryScreen,
      }
    : {
        theme: ScreenTheme.light,
        headerTitleScreen: trKeys.Categories.SHOP,
        rightHeaderElements: HeaderElementPresetCombo.searchAndCart,
        showSearchAndScanBar: true,
      },
);

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', backgroundColor: palette.white },
  title: { alignSelf: 'center', marginTop: 56, marginBottom: 48 },
  menu: { flex: 4, justifyContent: 'center' },
});
