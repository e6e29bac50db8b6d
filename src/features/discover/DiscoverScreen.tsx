import { trKeys } from '@/i18n';
import { useAppSelector } from '@/store';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { DiscoverPage } from './feed/DiscoverPage';

function Discover({ componentId, languageUpdateKey }: StyledScreenProps) {
  const isAppReady = useAppSelector(({ appGlobal }) => appGlobal.isAppReady);
  if (!isAppReady) return null;
  return (
    <ScreenWrapper>
      <DiscoverPage key={languageUpdateKey} componentId={componentId} />
    </ScreenWrapper>
  );
}

/** The first screen of the Discover tab. */
export const DiscoverScreen = withScreenStyle(Discover, {
  theme: ScreenTheme.dark,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.DISCOVER_SCREEN,
});
