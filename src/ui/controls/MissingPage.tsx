import type { VellsException } from '@/core/errors';
import { navDismissOrPop } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { CTAButton } from './CTAButton';
import { CTAButtonPreset } from './ctaLooks';
import { EmptyNotice, FailureNotice } from './Loadable';

type Props = Parameters<typeof navDismissOrPop>[0] & {
  error: VellsException;
  onRetry: () => unknown;
  /** Says that the content no longer exists, for example that the shop has removed the product. */
  missingText: string;
};

export const isNotFoundError = ({ responseStatus = 0, errorType }: VellsException) =>
  [404, 410].includes(responseStatus) || errorType === 'InvalidIdentifier';

/**
 * Shown instead of a page that could not be loaded. If the page's content no longer exists, trying again cannot help,
 * so a button leads back instead.
 */
export function MissingPage({ error, onRetry, missingText, ...screen }: Props) {
  const tr = useTr();
  if (!isNotFoundError(error))
    return (
      <View style={styles.page}>
        <FailureNotice error={error} onRetry={onRetry} />
      </View>
    );
  const back = tr.string(trKeys.SelectStore.CONTINUE_SHOPPING);
  return (
    <View style={styles.page}>
      <EmptyNotice title={tr.string(trKeys.ProductDisplay.PRODUCT_GONE)} text={missingText}>
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={back}
          accessibilityLabel={back}
          style={styles.back}
          onDebouncedPress={() => navDismissOrPop(screen).catch(() => {})}
        />
      </EmptyNotice>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center' },
  back: { alignSelf: 'center', minWidth: 200, paddingHorizontal: 24 },
});
