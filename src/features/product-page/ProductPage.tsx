import { useEffect, useState } from 'react';
import { navDismissAll, navDismissOrPop } from '@/core/navigation';
import { palette } from '@/design/theme';
import { chooseStore } from '@/features/stores';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { CTAButton, CTAButtonPreset, EmptyNotice, FailureNotice } from '@/ui/controls';
import { ScrollViewport } from '@/ui/video';
import { createSections } from './page/sections';
import { type Page, usePage } from './page/usePage';
import { usePageEvents } from './page/usePageEvents';
import { Footer } from './parts/Footer';
import { ProductSections } from './parts/ProductSections';
import { searchStore } from './parts/ShippingOptions';
import { SimilarStyles } from './parts/SimilarStyles';
import type { PageProps } from './types';

const ignore = () => {};

/** One product in one colour at a time: look at it, choose a size, put it in the bag. */
export function ProductPage(props: PageProps) {
  const { componentId, updateScreenStyle } = props;
  const dispatch = useAppDispatch();
  const [{ attach, onLayout, onScroll, places, show }] = useState(createSections);
  const page = usePage(props, () => show('sizes'));
  usePageEvents(props, page);
  const { product, offer, cta } = page;
  const userUid = useAppSelector(({ user }) => user.data.uid);

  useEffect(() => {
    if (product.name) updateScreenStyle({ headerTitle: product.name });
  }, [product.name, updateScreenStyle]);
  useEffect(() => {
    if (!getState().cms.data.sizeGuideDetail) chainActionCreators().cms.fetchSizeGuide(dispatch).catch(ignore);
  }, [dispatch]);

  if (page.failure) return <Missing {...props} failure={page.failure} retry={page.retry} />;

  const store = {
    componentId,
    userUid,
    variantOption: offer.variant,
    handleSelectStore: (chosen: { storeId?: string }) => chooseStore(dispatch, chosen, navDismissAll),
  };
  return (
    <View style={styles.page}>
      <ScrollViewport ref={attach} onLayout={onLayout} onScroll={onScroll} scrollEventThrottle={64} style={styles.page}>
        <ProductSections {...props} page={page} places={places} store={store} />
      </ScrollViewport>
      <SimilarStyles componentId={componentId} missing={cta.action === 'notify' ? offer.variant : undefined} />
      {(page.isReady || page.hasPreview) && <Footer page={page} onSelectStore={() => searchStore(store)} />}
    </View>
  );
}

type MissingProps = Pick<PageProps, 'componentId' | 'navTransitionType'> & {
  failure: NonNullable<Page['failure']>;
  retry: () => unknown;
};

/** What is gone will not come back by trying again. */
function Missing({ failure, retry, ...screen }: MissingProps) {
  const tr = useTr();
  const { PRODUCT_GONE, PRODUCT_GONE_TEXT } = trKeys.ProductDisplay;
  if (!failure.isGone)
    return (
      <View style={styles.missing}>
        <FailureNotice error={failure.error} onRetry={retry} />
      </View>
    );
  const back = tr.string(trKeys.SelectStore.CONTINUE_SHOPPING);
  return (
    <View style={styles.missing}>
      <EmptyNotice title={tr.string(PRODUCT_GONE)} text={tr.string(PRODUCT_GONE_TEXT)}>
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={back}
          accessibilityLabel={back}
          style={styles.back}
          onDebouncedPress={() => navDismissOrPop(screen).catch(ignore)}
        />
      </EmptyNotice>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  missing: { flex: 1, justifyContent: 'center' },
  back: { alignSelf: 'center', minWidth: 200, paddingHorizontal: 24 },
});
