import { trackOrderHistoryNavigation, trackProfileOpenSubScreen } from '@/core/analytics/account';
import { isCommerceEnabled } from '@/core/appType';
import { type NavTransitionType, navPush } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import type { Props } from '@/platform/navigation';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, RulerPreset } from '@/ui/controls';
import { Header, ScreenTheme } from '@/ui/screen';

const ids = automation.id.ProfileScreen;
const { Profile } = trKeys;

const white = { color: palette.white };

type ProfileHeaderProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  firstName?: string;
  lastName?: string;
  /** Stands in place of the names where they are not known. */
  email?: string;
};

const open = (componentId: string, name: string, passProps?: Props) =>
  navPush(componentId, { name, passProps }).then(
    () => trackProfileOpenSubScreen(name),
    () => {},
  );

export function ProfileHeader({ componentId, navTransitionType, firstName, lastName, email }: ProfileHeaderProps) {
  const tr = useTr();
  const hasOrders = useAppSelector(isCommerceEnabled);

  function openOrders() {
    trackOrderHistoryNavigation('Purchase History');
    return open(componentId, 'OrderHistoryScreen', { startAnotherReturnRoot: true });
  }

  return (
    <View style={ProfileHeaderStyles.block} testID={ids.BackgroundImage}>
      <Header
        fullScreen
        theme={ScreenTheme.dark}
        titleScreen={Profile.PROFILE}
        componentId={componentId}
        navTransitionType={navTransitionType}
        headerStyle={ProfileHeaderStyles.title}
      />
      <View style={ProfileHeaderStyles.names} testID={ids.WithoutGoldloopHeaderContent}>
        {firstName ? (
          <Text numberOfLines={2} style={ProfileHeaderStyles.name} testID={ids.FirstName}>
            {`${firstName} ${lastName ?? ''}`.trim()}
          </Text>
        ) : (
          <Text numberOfLines={1} style={ProfileHeaderStyles.name} testID={ids.Email}>
            {email}
          </Text>
        )}
        <Ruler preset={RulerPreset.horizontalMarginTop24} />
      </View>
      <View style={ProfileHeaderStyles.buttonContainer}>
        {hasOrders && (
          <CTAButton
            preset={CTAButtonPreset.transparent}
            title={tr.string(Profile.ORDER_HISTORY)}
            svgIcon={SvgRes.OrderHistoryIcon}
            svgIconStyle={white}
            iconStyle={ProfileHeaderStyles.smallIcon}
            automationId={ids.PurchaseHistoryCTA}
            onDebouncedPress={openOrders}
          />
        )}
        <Ruler preset={RulerPreset.verticalMargin24} style={ProfileHeaderStyles.divider} />
        <CTAButton
          preset={CTAButtonPreset.transparent}
          title={tr.string(Profile.SETTINGS)}
          svgIcon={SvgRes.SettingsDark}
          svgIconStyle={white}
          automationId={ids.SettingsButton}
          onDebouncedPress={() => open(componentId, 'SettingsScreen')}
        />
      </View>
    </View>
  );
}

export const ProfileHeaderStyles = StyleSheet.create({
  block: { width: '100%', height: 300, backgroundColor: palette.blue },
  /** As high as a button, of which this bar has none. */
  title: { lineHeight: 44 },
  names: { marginTop: 'auto', paddingHorizontal: 24 },
  name: { ...typography.header1, color: palette.white },
  buttonContainer: { flexDirection: 'row', paddingHorizontal: 10, marginBottom: 20 },
  /** In a box as large as the other icon's. */
  smallIcon: { margin: 10 },
  divider: { height: '50%', marginRight: 14 },
});
