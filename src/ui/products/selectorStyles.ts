import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

/** Shared styles of the size selectors. */
export const QtySelectorStyles = StyleSheet.create({
  // Reaches both edges of the screen, where a size that is cut off shows that there are more.
  picker: { marginHorizontal: -24 },
  qtyText: { ...typography.header4, marginVertical: 20 },
  waistErrorMessage: { ...typography.meta, color: palette.darkRed, marginTop: 18, marginBottom: 13 },
  lengthErrorMessage: { ...typography.meta, color: palette.darkRed, marginTop: 18, marginBottom: 0 },
});
