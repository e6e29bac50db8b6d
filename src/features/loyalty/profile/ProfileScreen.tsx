import { useLayoutEffect } from 'react';
import { bottomBagEnabled } from '@/core/featureFlags';
import { runtime } from '@/core/runtime';
import { LoginRegionsContainer } from '@/features/account';
import { trKeys } from '@/i18n';
import { requestResult, useAppSelector } from '@/store';
import { Loadable, withRegion } from '@/ui/controls';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { isSignedIn } from '../isSignedIn';

const loadAmericanProfile = () => (require('./ProfileVKA') as typeof import('./ProfileVKA')).ProfileVKAContainer;

const MemberProfile = withRegion<StyledScreenProps>(
  loadAmericanProfile,
  () => (require('./ProfileVKE') as typeof import('./ProfileVKE')).ProfileVKEContainer,
  loadAmericanProfile,
);

/** Hides the header of the screen, because a member's profile has its own header, which scrolls with the content. */
const memberHeaderStyle = { theme: ScreenTheme.dark, hideHeader: true };

const createGuestHeaderStyle = (hasBagTab: boolean) => ({
  theme: ScreenTheme.light,
  hideHeader: false,
  isFullScreen: false,
  headerTitleScreen: trKeys.Profile.PROFILE,
  leftHeaderElements: HeaderElementPresetCombo.setting,
  rightHeaderElements: hasBagTab ? HeaderElementPresetCombo.search : HeaderElementPresetCombo.searchAndCart,
});

function Profile(props: StyledScreenProps) {
  const { componentId, updateScreenStyle } = props;
  const isAppReady = useAppSelector(({ appGlobal }) => appGlobal.isAppReady);
  const isMember = useAppSelector(({ user }) => Boolean(user.data.uid));
  const isExpected = useAppSelector(isSignedIn);
  const request = useAppSelector((state) => requestResult(state, 'user', 'fetchUser'));
  const hasBagTab = useAppSelector(bottomBagEnabled);
  // A layout effect runs before the screen is drawn, so the new content never appears under the old header.
  useLayoutEffect(
    () => updateScreenStyle(isMember ? memberHeaderStyle : createGuestHeaderStyle(hasBagTab)),
    [isMember, hasBagTab, updateScreenStyle],
  );

  if (!isAppReady) return null;
  if (isMember)
    return (
      <ScreenWrapper>
        <MemberProfile {...props} />
      </ScreenWrapper>
    );
  return (
    <ScreenWrapper>
      {isExpected ? (
        <Loadable request={request} onRetry={() => runtime.onResume().catch(() => {})}>
          {null}
        </Loadable>
      ) : (
        <LoginRegionsContainer componentId={componentId} showJoinCta shouldNotPop />
      )}
    </ScreenWrapper>
  );
}

/** The first screen of the profile tab: the login for guests, and the profile of a member. */
export const ProfileScreen = withScreenStyle(Profile, {
  theme: ScreenTheme.dark,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.ProfileScreenContainer,
  showCountrySelector: true,
});
