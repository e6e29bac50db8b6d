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

const testIds = automation.id.ProfileScreen;
const { Profile } = trKeys;

const openScreen = (componentId: string, name: string, passProps?: Props) =>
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

const ButtonWithDivider = (props: ButtonProps) => (
  <View style={styles.divided}>
    <Ruler preset={RulerPreset.verticalMargin24} style={styles.divider} />
    <HeaderButton {...props} />
  </View>
);

export const MemberIDButton = ({ componentId }: { componentId: string }) => (
  <HeaderButton
    title={Profile.MEMBER_ID}
    icon={SvgRes.WalletAllday}
    isSmall
    automationId={testIds.MemberIDLink}
    onPress={() => openScreen(componentId, 'MemberIDScreen')}
  />
);

/** Links to the order history and the settings. */
export function HeaderButtons({ componentId }: { componentId: string }) {
  const hasOrders = useAppSelector(isCommerceEnabled);

  function openOrders() {
    trackOrderHistoryNavigation('Purchase History');
    return openScreen(componentId, 'OrderHistoryScreen', { startAnotherReturnRoot: true });
  }

  return (
    <View style={styles.window}>
      <View style={styles.row}>
        {hasOrders && (
          <ButtonWithDivider
            title={Profile.ORDER_HISTORY}
            icon={SvgRes.OrderHistoryIcon}
            isSmall
            automationId={testIds.PurchaseHistoryCTA}
            onPress={openOrders}
          />
        )}
        <ButtonWithDivider
          title={Profile.SETTINGS}
          icon={SvgRes.SettingsDark}
          automationId={testIds.SettingsButton}
          onPress={() => openScreen(componentId, 'SettingsScreen')}
        />
      </View>
    </View>
  );
}

const white = { color: palette.white };

const styles = StyleSheet.create({
  window: { overflow: 'hidden' },
  /**
   * With large text, the buttons need two lines. The negative margin hides the divider before the first button of each
   * line.
   */
  row: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -29 },
  divided: { flexDirection: 'row' },
  /** Makes the small icon take as much room as the larger one. */
  smallIcon: { margin: 10 },
  divider: { height: 24, marginRight: 14 },
});
