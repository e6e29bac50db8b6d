import type { ReactNode } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { Icon } from './Icon';
import { Touchable } from './Touchable';

const row = { flexDirection: 'row', alignItems: 'center' } as const;

export const SettingsStyles = StyleSheet.create({
  container: { flexGrow: 1, borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  rowContainer: {
    ...row,
    width: '100%',
    minHeight: 72,
    paddingVertical: 12,
    paddingLeft: 24,
    paddingRight: 12,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  label: { ...typography.header4, flexShrink: 1 },
  selectionContainer: { ...row, marginLeft: 'auto' },
  selection: { ...typography.meta },
  disabled: { opacity: 0.4 },
  countryContainer: { ...row, gap: 8 },
  imageInRow: { width: 34, height: 22, borderWidth: 1, borderColor: palette.rulerGrey },
  languageWithFlag: { ...row, gap: 8 },
  headerContainer: { paddingHorizontal: 24, paddingVertical: 16 },
  headerText: { ...typography.meta, fontSize: 12, lineHeight: 16 },
  headerLink: { ...typography.meta, fontSize: 12, lineHeight: 16, textDecorationLine: 'underline' },
  languageContainer: { paddingHorizontal: 24, paddingVertical: 16 },
  rowBottomMargin: { marginBottom: 24 },
  button: { marginHorizontal: 24, marginVertical: 24 },
  content: { flexGrow: 1, paddingHorizontal: 24 },
  addNewAddressButton: { marginTop: 'auto' },
  versionText: { ...typography.info, textAlign: 'center' },
});

const styles = SettingsStyles;

type Props = {
  label: string;
  onPress: () => unknown;
  disabled?: boolean;
  /** Shown on the right, before the arrow. */
  optionalElement?: ReactNode;
  automationId?: string;
  style?: StyleProp<ViewStyle>;
};

export function SettingsRow({ label, onPress, disabled = false, optionalElement, automationId, style }: Props) {
  const tr = useTr();
  return (
    <Touchable
      role="link"
      aria-disabled={disabled}
      testID={automationId}
      disabled={disabled}
      style={[styles.rowContainer, style, disabled && styles.disabled]}
      onPress={onPress}
    >
      <Text style={styles.label}>{label}</Text>
      <View style={styles.selectionContainer}>
        {optionalElement}
        <Icon SvgIcon={SvgRes.Arrow} accessibilityLabel={tr.string(trKeys.ImageAltText.GO_TO)} />
      </View>
    </Touchable>
  );
}
