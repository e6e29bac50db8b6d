import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, useRowButtonStyle } from '@/ui/controls';

type Props = { onLoginPress: () => unknown; onJoinNowPress: () => unknown };

const testIds = automation.id.Cart;
const texts = trKeys.PreLogin;

/** Tells guests that an order needs an account, before they press a payment button. */
export function FloatingLoginSignInContainer({ onLoginPress, onJoinNowPress }: Props) {
  const tr = useTr();
  const sideBySide = useRowButtonStyle();
  return (
    <View style={styles.banner}>
      <Text style={styles.message} testID={testIds.GatedLoginMessage}>
        {tr.string(texts.GATED_LOGIN_MESSSAGE)}
      </Text>
      <View style={styles.buttons}>
        <CTAButton
          preset={CTAButtonPreset.borderButtonLight}
          title={tr.string(texts.JOIN_NOW)}
          automationId={testIds.JoinNowCTA}
          style={sideBySide}
          onDebouncedPress={onJoinNowPress}
        />
        <CTAButton
          preset={CTAButtonPreset.outlineDark}
          title={tr.string(texts.LOG_IN)}
          automationId={testIds.LogInCTA}
          style={sideBySide}
          onDebouncedPress={onLoginPress}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { gap: 16, paddingHorizontal: 24, paddingVertical: 16, backgroundColor: palette.blue },
  message: { ...typography.light, textAlign: 'center' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
});
