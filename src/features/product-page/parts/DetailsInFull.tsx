import { trackClickToReviewsOrMoreDetails } from '@/core/analytics/navigation';
import { navPush } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { VellsHTML } from '@/ui/html';
import { trackPdpScreenview } from '../analytics';
import { ColourAndStyleNumber } from './Details';
import type { SectionProps } from './section';

const texts = trKeys.ProductDisplay;

/** The description, the legal details and the return policy. "More details" opens a separate screen. */
export function DetailsInFull({ page: { product }, componentId }: SectionProps) {
  const tr = useTr();
  const { description, c_Style12: about, c_Style11: returns, classifications } = product;
  const open = () => {
    trackPdpScreenview(product, '/description');
    trackClickToReviewsOrMoreDetails('More Details');
    const passProps = { productComponentId: componentId, headerTitle: tr.string(texts.MORE_DETAILS) };
    navPush(componentId, { name: 'ProductMoreDetailsScreen', passProps }).catch(() => {});
  };
  return (
    <View style={styles.details}>
      {[description, about, returns].map(
        // biome-ignore lint/suspicious/noArrayIndexKey: always the same three texts in the same order
        (html, place) => Boolean(html) && <VellsHTML key={place} rawHtml={html ?? ''} />,
      )}
      <ColourAndStyleNumber product={product} />
      {Boolean(classifications?.length) && (
        <TextWithVellsUnderline
          label={tr.string(texts.MORE_DETAILS)}
          automationId={automation.id.ProductDisplay.MoreDetailsLink}
          onDebouncedPress={open}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ details: { gap: 8 } });
