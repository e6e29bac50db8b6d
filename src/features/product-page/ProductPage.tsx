import { useEffect, useState } from 'react';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { MissingPage } from '@/ui/controls';
import { ScrollViewport } from '@/ui/video';
import { getPageEdition } from './editions';
import { createSectionScroller } from './page/sectionScroller';
import { usePageEvents } from './page/usePageEvents';
import { useProductPage } from './page/useProductPage';
import { useSizeGuide } from './page/useSizeGuide';
import { Footer } from './parts/Footer';
import { ProductSections } from './parts/ProductSections';
import { SimilarStyles } from './parts/SimilarStyles';
import type { PageProps } from './types';

/** The product page. It shows one colour, and the shopper selects a size to add it to the bag. */
export function ProductPage(props: PageProps) {
  const { componentId, updateScreenStyle } = props;
  const tr = useTr();
  const edition = getPageEdition();
  const [sections] = useState(createSectionScroller);
  const { attach, onLayout, onScroll, places } = sections;
  const page = useProductPage(props, edition, sections);
  usePageEvents(props, edition, page);
  const { product, offer, cta } = page;

  useEffect(() => {
    if (product.name) updateScreenStyle({ headerTitle: product.name });
  }, [product.name, updateScreenStyle]);
  useSizeGuide(edition.hasSizeGuides);

  if (page.failure) {
    const { navTransitionType } = props;
    const missingText = tr.string(trKeys.ProductDisplay.PRODUCT_GONE_TEXT);
    return (
      <MissingPage {...{ componentId, navTransitionType, missingText }} error={page.failure} onRetry={page.retry} />
    );
  }

  const content = { ...props, page, edition };
  return (
    <View style={styles.page}>
      <ScrollViewport
        ref={attach}
        onLayout={onLayout}
        onScroll={onScroll}
        scrollEventThrottle={64}
        keyboardShouldPersistTaps="handled"
        style={styles.page}
      >
        <ProductSections {...content} blocks={edition.blocks} places={places} />
      </ScrollViewport>
      <SimilarStyles componentId={componentId} missing={cta.action === 'notify' ? offer.variant : undefined} />
      <Footer {...content} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
});
