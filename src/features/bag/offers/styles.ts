import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

const headerStyle = { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 } as const;

/** Styles that promotions, coins and gifts share. */
export const offerStyles = StyleSheet.create({
  section: { paddingHorizontal: 24, paddingVertical: 15, borderBottomWidth: 1, borderColor: palette.rulerGrey },
  header: headerStyle,
  /** The icon has a wide touch area. The negative margin aligns the icon itself with the other lines. */
  opener: { ...headerStyle, marginRight: -12 },
  title: { ...typography.header4, flex: 1 },
  text: typography.meta,
  link: { ...typography.meta, textDecorationLine: 'underline' },
  code: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
