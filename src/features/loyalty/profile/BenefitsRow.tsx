import { navPush } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';
import { trackGoldLoopBenefitsInteraction } from '../analytics';
import { countNewBenefits } from '../benefits/benefit';

const testIds = automation.id.ProfileScreen;

export function BenefitsRow({ componentId }: { componentId: string }) {
  const tr = useTr();
  const benefits = useAppSelector(({ user }) => user.benefits?.benefits) ?? [];
  const count = countNewBenefits(benefits);

  function openBenefits() {
    trackGoldLoopBenefitsInteraction();
    const passProps = {
      productComponentId: componentId,
      headerTitle: tr.string(trKeys.BENEFITS.YOUR_GOLD_LOOP_BENEFITS),
    };
    navPush(componentId, { name: 'BenefitsDetailsScreen', passProps }).catch(() => {});
  }

  return (
    <Touchable role="link" testID={testIds.VKABenefitContainer} style={styles.row} onPress={openBenefits}>
      <View style={styles.texts}>
        <Text style={typography.header4} testID={testIds.VKAGoldLoopBenefits}>
          {tr.string(trKeys.Profile.GOLD_LOOP_BENEFITS)}
        </Text>
        {benefits.length > 0 && (
          <View style={styles.news}>
            <Text style={styles.count} testID={testIds.BenefitsNotificationText}>
              {count}
              {tr.string(count > 1 ? trKeys.Profile.NEW_BENEFITS : trKeys.Profile.NEW_BENEFIT)}
            </Text>
            <SvgRes.NotificationDotActive aria-hidden style={styles.dot} />
          </View>
        )}
      </View>
      <Icon SvgIcon={SvgRes.Arrow} accessible={false} automationId={testIds.ArrowImage} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', marginTop: 35, marginBottom: 20, marginHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  news: { flexDirection: 'row', alignItems: 'center' },
  count: { ...typography.meta, color: palette.grey },
  dot: { top: 3, marginLeft: 6 },
});
