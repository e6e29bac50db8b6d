import { useEffect } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { imgRes } from '@/design/resources/pictures';
import { palette, typography } from '@/design/theme';
import { env } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { links } from '@/platform/links';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import type { UpgradeSlotData } from './maintenance';

type Props = StyledScreenProps & { upgradeSlotData?: UpgradeSlotData; forceUpgrade: boolean };

function openAppStorePage() {
  const { appStore, playStore } = env.app.storeLinks;
  links.open(device.os === 'android' ? playStore : appStore).catch((error) => {
    createAndLogVellsError({ devNote: 'upgrade error', error });
  });
}

function Upgrade({ upgradeSlotData, forceUpgrade, updateScreenStyle }: Props) {
  const tr = useTr();
  useEffect(() => {
    if (forceUpgrade) updateScreenStyle({ headerHideDismissOrPop: true, skipBackhandler: true });
  }, [forceUpgrade, updateScreenStyle]);
  return (
    <View style={styles.page}>
      <View aria-hidden style={styles.picture}>
        <Image source={imgRes.interstitial} style={styles.whole} resizeMode="cover" />
        <View style={[StyleSheet.absoluteFill, styles.shade]} />
      </View>
      <Text role="heading" style={styles.title}>
        {upgradeSlotData?.Title}
      </Text>
      <Text style={[styles.text, forceUpgrade && styles.strong]}>
        {upgradeSlotData?.[forceUpgrade ? 'Text-1' : 'Text-2']}
      </Text>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(trKeys.Common.OKAY)}
        style={styles.button}
        onDebouncedPress={openAppStorePage}
      />
    </View>
  );
}

/** Asks the shopper to update the app. The shopper can close this screen, unless the version is too old to be used. */
export const UpgradeScreen = withScreenStyle(Upgrade, {
  theme: ScreenTheme.light,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.UpgradeScreen,
});

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'space-evenly', marginBottom: 48, marginHorizontal: 24 },
  picture: { position: 'absolute', top: -100, left: -24, right: -24, bottom: -48 },
  whole: { width: '100%', height: '100%' },
  shade: { backgroundColor: palette.black80 },
  title: { ...typography.header1, color: palette.white, textAlign: 'center' },
  text: { ...typography.header3, color: palette.white, textAlign: 'center' },
  strong: { ...typography.metaBold, ...typography.header3, color: palette.white },
  button: { width: '100%' },
});
