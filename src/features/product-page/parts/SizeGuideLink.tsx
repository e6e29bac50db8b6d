import { trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { gotoWebView } from '@/ui/links';
import type { SectionProps } from './section';

/** Opens the size guide in the web shop, which has a separate page for each kind of product. */
export function SizeGuideLink({ page: { product } }: SectionProps) {
  const tr = useTr();
  const { sizeGuide } = product;
  if (!sizeGuide || sizeGuide === 'na') return null;
  const title = tr.string(trKeys.SizeGuide.TITLE);
  return (
    <TextWithVellsUnderline
      label={title}
      automationId={automation.id.ProductDisplay.SizeGuideButton}
      style={styles.link}
      onDebouncedPress={() =>
        gotoWebView(tr.string(trKeys.Links.SIZE_GUIDE_LINK, { productSizeGuid: sizeGuide }), title)
      }
    />
  );
}

const styles = StyleSheet.create({ link: { alignSelf: 'flex-start', marginTop: 8 } });
