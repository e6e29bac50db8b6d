import type { VellsException } from '@/core/errors';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

type Props = { error: unknown; retry: () => unknown; style?: StyleProp<ViewStyle> };

/** Stands where the products would, and gets them with a press. */
export function LoadFailure({ error, retry, style }: Props) {
  const tr = useTr();
  const label = tr.string(trKeys.Common.TRY_AGAIN);
  return (
    <View role="alert" style={[styles.box, style]}>
      <Text style={styles.message}>
        {(error as Partial<VellsException>).uiMessage ?? tr.string(trKeys.Error.UNEXPECTED)}
      </Text>
      <CTAButton
        preset={CTAButtonPreset.outlineLight}
        title={label.toUpperCase()}
        accessibilityLabel={label}
        style={styles.button}
        onDebouncedPress={retry}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', gap: 16, padding: 24 },
  message: { ...typography.meta, textAlign: 'center' },
  button: { paddingHorizontal: 32 },
});
