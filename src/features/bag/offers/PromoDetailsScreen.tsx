import { useEffect } from 'react';
import { getGlobalProperties } from '@/core/analytics';
import { tell } from '@/core/analytics/send';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { WebView } from '@/platform/webview';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

/** Editors' texts need no scripts, and lead nowhere but to web pages. */
function PromoDetails({ html = '' }: StyledScreenProps & { html?: string }) {
  const tr = useTr();
  useEffect(() => tell('Promotion Details', getGlobalProperties()), []);
  return (
    <ScreenWrapper>
      <WebView
        source={{ html, baseUrl: '' }}
        scripts={false}
        accessibilityLabel={tr.string(trKeys.Bag.PROMO_DETAILS)}
        style={styles.page}
      />
    </ScreenWrapper>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });

export const PromoDetailsScreen = withScreenStyle(PromoDetails, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Bag.PROMO_DETAILS,
});
