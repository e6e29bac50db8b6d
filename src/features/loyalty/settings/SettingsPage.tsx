import type { ReactNode } from 'react';
import { palette } from '@/design/theme';
import { type Setting, SettingsList } from '@/features/account';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import { isSpecificRequestPending, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, SettingsStyles } from '@/ui/controls';
import { handleLogout } from './handlers';
import { VersionText } from './VersionText';

type Props = {
  notice?: ReactNode;
  /** Groups of settings. There is space between the groups. */
  blocks: Record<string, Setting[]>;
  canLogOut: boolean;
};

/** The layout of the settings in all editions. */
export function SettingsPage({ notice, blocks, canLogOut }: Props) {
  const tr = useTr();
  const uid = useAppSelector(({ user }) => user.data.uid);
  const isLeaving = useAppSelector((state) => isSpecificRequestPending(state, 'user', 'logoutUser'));
  return (
    <ScrollView style={styles.page} contentContainerStyle={[SettingsStyles.container, styles.content]}>
      {notice}
      {Object.entries(blocks).map(([name, settings]) => (
        <View key={name} style={styles.block}>
          <SettingsList settings={settings} />
        </View>
      ))}
      {canLogOut && (
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={tr.string(trKeys.Common.LOG_OUT)}
          loading={isLeaving}
          automationId={automation.id.LogOutScreen.LogOutButton}
          style={SettingsStyles.button}
          onDebouncedPress={() => handleLogout(uid ?? '')}
        />
      )}
      <VersionText />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: palette.lightGrey },
  content: { paddingBottom: 24 },
  block: { marginBottom: 32, borderTopWidth: 1, borderTopColor: palette.rulerGrey, backgroundColor: palette.white },
});
