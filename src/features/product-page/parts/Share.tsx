import { createAndLogVellsError } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { showShareProductPopup } from '@/ui/popups';
import { clickShareAnalytics } from '../analytics';
import type { SectionProps } from './section';

export function Share({ page: { product, reviews }, edition }: SectionProps) {
  const tr = useTr();
  const share = () => {
    clickShareAnalytics(product);
    const picture = { url: reviews.reviewed.imageUrl ?? '' };
    const trackedProduct = edition.extraEvents.includes('sharing') ? product : undefined;
    showShareProductPopup(product.code, picture, product.name ?? '', trackedProduct).catch((error: unknown) => {
      createAndLogVellsError({ error, devNote: 'Error displaying product popup' });
    });
  };
  return (
    <Touchable role="button" testID={automation.id.ProductDisplay.ShareLink} style={styles.share} onPress={share}>
      <SvgRes.ShareIcon aria-hidden width={20} height={20} />
      <Text style={typography.meta}>{tr.string(trKeys.ProductDisplay.SHARE)}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  share: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 72,
    marginBottom: 32,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.rulerGrey,
  },
});
