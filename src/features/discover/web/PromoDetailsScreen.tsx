import { useEffect } from 'react';
import { getGlobalProperties } from '@/core/analytics';
import { sendNamedEvent } from '@/core/analytics/send';
import { trKeys } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { WebView } from '@/platform/webview';
import { HeaderElementPreset, ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { isWebPage } from '@/ui/web';

/** Shows text only: the page runs no scripts, and its links can open only web pages. */
function PromoDetailsWebview({ html = '' }: StyledScreenProps & { html?: string }) {
  useEffect(() => {
    sendNamedEvent('Promotion Details', getGlobalProperties());
  }, []);
  return (
    <ScreenWrapper>
      <WebView
        source={{ html, baseUrl: '' }}
        areScriptsEnabled={false}
        shouldLoad={(url) => url === '' || url.startsWith('about:') || isWebPage(url)}
        style={styles.page}
      />
    </ScreenWrapper>
  );
}

export const PromoDetailsScreen = withScreenStyle(PromoDetailsWebview, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Bag.PROMO_DETAILS,
  leftHeaderElements: [{ key: 'PromoDetailsWebview', preset: HeaderElementPreset.backButton }],
  headerHideDismissOrPop: true,
});

const styles = StyleSheet.create({ page: { flex: 1 } });
