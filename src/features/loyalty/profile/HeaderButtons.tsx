import { trackOrderHistoryNavigation, trackProfileOpenSubScreen } from '@/core/analytics/account';
import { isCommerceEnabled } from '@/core/appType';
import { navPush } from '@/core/navigation';
import { type Drawing, SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import type { Props } from '@/platform/navigation';
import { StyleSheet, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, RulerPreset } from '@/ui/controls';

const ids = automation.id.ProfileScreen;
const { Profile } = trKeys;

const open = (componentId: string, name: string, passProps?: Props) =>
  navPush(componentId, { name, passProps }).then(
    () => trackProfileOpenSubScreen(name),
    () => {},
  );

type ButtonProps = { title: TextKey; icon: Drawing; isSmall?: boolean; automationId: string; onPress: () => unknown };

function HeaderButton({ title, icon, isSmall, automationId, onPress }: ButtonProps) {
  const tr = useTr();
  return (
    <CTAButton
      preset={CTAButtonPreset.transparent}
      title={tr.string(title)}
      svgIcon={icon}
      svgIconStyle={white}
      iconStyle={isSmall && styles.smallIcon}
      automationId={automationId}
      onDebouncedPress={onPress}
    />
  );
}

export const MemberIDButton = ({ componentId }: { componentId: string }) => (
  <HeaderButton
    title={Profile.MEMBER_ID}
    icon={SvgRes.WalletAllday}
    isSmall
    automationId={ids.MemberIDLink}
    onPress={() => open(componentId, 'MemberIDScreen')}
  />
);

/** The ways to what a member has ordered, and to the settings. */
export function HeaderButtons({ componentId }: { componentId: string }) {
  const hasOrders = useAppSelector(isCommerceEnabled);

  function openOrders() {
    trackOrderHistoryNavigation('Purchase History');
    return open(componentId, 'OrderHistoryScreen', { startAnotherReturnRoot: true });
  }

  return (
    <View style={styles.row}>
      {hasOrders && (
        <HeaderButton
          title={Profile.ORDER_HISTORY}
          icon={SvgRes.OrderHistoryIcon}
          isSmall
          automationId={ids.PurchaseHistoryCTA}
          onPress={openOrders}
        />
      )}
      <Ruler preset={RulerPreset.verticalMargin24} style={styles.divider} />
      <HeaderButton
        title={Profile.SETTINGS}
        icon={SvgRes.SettingsDark}
        automationId={ids.SettingsButton}
        onPress={() => open(componentId, 'SettingsScreen')}
      />
    </View>
  );
}

const white = { color: palette.white };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 10 },
  /** In a box as large as the other icon's. */
  smallIcon: { margin: 10 },
  divider: { height: '50%', marginRight: 14 },
});
