import { type ComponentProps, useEffect } from 'react';
import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { WebViewWithActivity } from '@/ui/web';

type Props = StyledScreenProps &
  ComponentProps<typeof WebViewWithActivity> & {
    /** Receives the id of this screen, so that the caller can close the screen later. */
    setComponentId?: (componentId: string) => void;
  };

function WebPage({ componentId, setComponentId, ...props }: Props) {
  useEffect(() => setComponentId?.(componentId));
  const { url, html, js, onNavStateChange, successAnalytics, enableBackButton, postOnLoad } = props;
  return (
    <ScreenWrapper>
      <WebViewWithActivity
        url={url}
        html={html}
        js={js}
        onNavStateChange={onNavStateChange}
        successAnalytics={successAnalytics}
        enableBackButton={enableBackButton}
        postOnLoad={postOnLoad}
      />
    </ScreenWrapper>
  );
}

export const WebViewScreen = withScreenStyle(WebPage, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: trKeys.Screens.WebViewScreen,
});
