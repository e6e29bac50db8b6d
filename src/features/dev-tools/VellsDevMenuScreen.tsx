import { type NavTransitionType, navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { palette, typography } from '@/design/theme';
import { ScrollView, StyleSheet, Text } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { HeaderElementPreset, ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const createScreenOpener = (name: string, type: NavTransitionType) => () =>
  navShowModal({ name }, type).catch(() => {});

const actions: [title: string, run: () => unknown][] = [
  ['Onboarding', createScreenOpener('WelcomeOnboardingScreen', 'root')],
  ['Feature Flag Overrides', createScreenOpener('FeatureFlagOverridesScreen', 'root')],
  ['Debugging Helpers', createScreenOpener('DebuggingHelpersScreen', 'showModal')],
  ['Redux Store', createScreenOpener('StateStoreScreen', 'showModal')],
  ['Simulate Location', createScreenOpener('SimulateLocationScreen', 'showModal')],
  ['Forced Upgrade Screen', () => runtime.checkForMaintenance(true)],
  ['Show Review Modal', () => runtime.showReviewModal(true)],
];

const VellsDevMenu = () => (
  <ScreenWrapper>
    <ScrollView contentContainerStyle={styles.page}>
      {actions.map(([title, run]) => (
        <Touchable key={title} role="button" aria-label={title} style={styles.button} onPress={run}>
          <Text style={typography.header4}>{title}</Text>
        </Touchable>
      ))}
    </ScrollView>
  </ScreenWrapper>
);

export const VellsDevMenuScreen = withScreenStyle(VellsDevMenu, {
  theme: ScreenTheme.light,
  headerTitle: 'Developer Tools',
  headerHideDismissOrPop: true,
  leftHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
});

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 20 },
  button: {
    width: '90%',
    minHeight: 48,
    marginBottom: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.black,
  },
});
