import { useState } from 'react';
import { addLocalDevToolsFeatureFlagOverride, removeLocalDevToolsFeatureFlagOverride } from '@/core/flagOverrides';
import { navDismissAll } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys } from '@/i18n';
import { reload } from '@/platform/device';
import { FlatList, StyleSheet, Text, View } from '@/platform/ui';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { FilterField } from './FilterField';
import { type FlagRow, getSortedFeatureFlags } from './flags';

const close = () => navDismissAll().catch(() => {});

function FeatureFlagOverrides() {
  const dispatch = useAppDispatch();
  const flags = useAppSelector(({ baseStore }) => baseStore.data.features);
  const overrides = useAppSelector(({ devTools }) => devTools.featureFlagOverrides);
  const [searchTerm, setSearchTerm] = useState('');

  function toggle({ isOverride, ...flag }: FlagRow) {
    if (isOverride) {
      actionCreators.devTools.removeFeatureFlagOverride(dispatch, flag.feature);
      removeLocalDevToolsFeatureFlagOverride(flag.feature, overrides);
    } else {
      const override = { ...flag, enabled: !flag.enabled };
      actionCreators.devTools.addFeatureFlagOverride(dispatch, override);
      addLocalDevToolsFeatureFlagOverride(override, overrides);
    }
  }

  const button = (title: string, onPress: () => unknown) => (
    <CTAButton preset={CTAButtonPreset.primary} title={title} style={styles.button} onDebouncedPress={onPress} />
  );
  return (
    <ScreenWrapper>
      <View style={styles.buttons}>
        {button('Reload', () => close().then(reload))}
        {button('Close', close)}
      </View>
      <FilterField placeholder="Filter" value={searchTerm} onChangeText={setSearchTerm} />
      <FlatList
        style={styles.list}
        data={getSortedFeatureFlags(flags ?? [], overrides, searchTerm)}
        keyExtractor={({ feature = '' }, position) => `${feature}-${position}`}
        renderItem={({ item }) => <Row flag={item} onToggle={() => toggle(item)} />}
      />
    </ScreenWrapper>
  );
}

function Row({ flag, onToggle }: { flag: FlagRow; onToggle: () => void }) {
  const action = flag.isOverride ? 'REMOVE OVERRIDE' : 'ADD OVERRIDE';
  return (
    <View style={styles.row}>
      <Text style={[styles.name, flag.isOverride && styles.overridden]}>
        {`${flag.feature ?? ''} - ${flag.enabled ?? ''}`}
      </Text>
      <Touchable role="button" aria-label={`${action} ${flag.feature}`} style={styles.action} onPress={onToggle}>
        <Text style={styles.actionText}>{action}</Text>
      </Touchable>
    </View>
  );
}

export const FeatureFlagOverridesScreen = withScreenStyle(FeatureFlagOverrides, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.DevTools.FEATURE_FLAG_OVERRIDES,
});

const styles = StyleSheet.create({
  list: { flex: 1 },
  buttons: { flexDirection: 'row', justifyContent: 'space-evenly' },
  button: { width: '30%' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingHorizontal: 15,
    gap: 12,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  name: { ...typography.meta, flex: 1 },
  overridden: { color: palette.red },
  action: { minHeight: 44, paddingHorizontal: 12, justifyContent: 'center', backgroundColor: palette.denim },
  actionText: { ...typography.metaBold, color: palette.white },
});
