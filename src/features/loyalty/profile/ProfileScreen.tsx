import { useLayoutEffect, useState } from 'react';
import { VellsClient } from '@/core/client';
import { appGateIsCheckout, bottomBagEnabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { LoginRegionsContainer } from '@/features/account';
import { trKeys } from '@/i18n';
import { ActivityIndicator } from '@/platform/ui';
import { dataUpdateStatus, useAppSelector } from '@/store';
import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { ProfileStyles } from './styles';

const american = () => (require('./ProfileVKA') as typeof import('./ProfileVKA')).ProfileVKAContainer;

const MemberProfile = withRegion<StyledScreenProps>(
  american,
  () => () => <NotBuilt name="ProfileVKEContainer" />,
  american,
);

/** A member's profile has a header of its own, which scrolls with it. */
const memberHeader = { theme: ScreenTheme.dark, hideHeader: true };

const guestHeader = (hasBagTab: boolean) => ({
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
  const isLoaded = useAppSelector((state) => dataUpdateStatus(state, 'user').initialDataReady);
  const hasBagTab = useAppSelector(bottomBagEnabled);
  // For guests who may look around there is nothing to load.
  const [isGuestFromStart] = useState(() => appGateIsCheckout() && VellsClient.getInstance().isGuestUser());

  // Before anybody sees the new content under the old header.
  useLayoutEffect(
    () => updateScreenStyle(isMember ? memberHeader : guestHeader(hasBagTab)),
    [isMember, hasBagTab, updateScreenStyle],
  );

  if (!isAppReady) return null;
  if (!isGuestFromStart && !isLoaded)
    return (
      <ScreenWrapper style={ProfileStyles.loading}>
        <ActivityIndicator color={palette.activityIndicatorGrey} />
      </ScreenWrapper>
    );
  return (
    <ScreenWrapper>
      {isMember ? (
        <MemberProfile {...props} />
      ) : (
        <LoginRegionsContainer componentId={componentId} showJoinCta shouldNotPop />
      )}
    </ScreenWrapper>
  );
}

/** The root of the profile tab: the sign-in for guests, and what the shop has for its members. */
export const ProfileScreen = withScreenStyle(Profile, {
  theme: ScreenTheme.dark,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.ProfileScreenContainer,
  showCountrySelector: true,
});
