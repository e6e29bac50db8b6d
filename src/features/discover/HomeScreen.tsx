import { useEffect } from 'react';
import { bottomBagEnabled } from '@/core/featureFlags';
import { mayInterrupt } from '@/core/interruptions';
import { runtime } from '@/core/runtime';
import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { useAppSelector } from '@/store';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { HomeContainer } from './shop/HomeContainer';

const shopTabIndex = 1;
/** The survey appears at least 90 seconds after the shopper has first changed the tab. */
const surveyDelay = 90_000;

/**
 * Offers the survey when the shopper selects the shop tab, or opens or leaves a screen in it. Listens to all
 * navigation, because other screens may cover this one.
 */
function useSurveyOffer() {
  useEffect(() => {
    let tab: number | undefined;
    let startedAt: number | undefined;
    function offer() {
      const isDue = startedAt !== undefined && Date.now() - startedAt >= surveyDelay;
      if (tab !== shopTabIndex || !isDue || !mayInterrupt()) return;
      runtime.showQualtricsSurvey().catch(() => {});
    }
    const subs = [
      navigation.on('command', (name) => {
        if (name !== 'showModal' && name !== 'dismissModal') offer();
      }),
      navigation.on('tabSelected', ({ selectedTabIndex }) => {
        tab = selectedTabIndex;
        if (startedAt === undefined) startedAt = Date.now();
        else offer();
      }),
    ];
    return () => {
      for (const sub of subs) sub.remove();
    };
  }, []);
}

function Home({ componentId, updateScreenStyle }: StyledScreenProps) {
  const isAppReady = useAppSelector(({ appGlobal }) => appGlobal.isAppReady);
  const l1Override = useAppSelector(({ cms }) => cms.l1Override);
  const hasBagTab = useAppSelector(bottomBagEnabled);
  useSurveyOffer();

  useEffect(() => {
    if (hasBagTab) updateScreenStyle({ rightHeaderElements: HeaderElementPresetCombo.search });
  }, [hasBagTab, updateScreenStyle]);

  useEffect(() => {
    if (l1Override) navigation.popToRoot(componentId).catch(() => {});
  }, [l1Override, componentId]);

  if (!isAppReady) return null;
  return (
    <ScreenWrapper>
      <HomeContainer componentId={componentId} />
    </ScreenWrapper>
  );
}

/** The first screen of the shop tab. */
export const HomeScreen = withScreenStyle(Home, {
  theme: ScreenTheme.light,
  rightHeaderElements: isMerak ? undefined : HeaderElementPresetCombo.searchAndCart,
  showSearchAndScanBar: !isMerak,
  useFullScreenSearchBar: true,
  accessibilityHeaderTitle: trKeys.Categories.SHOP,
});
