import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

const header = { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 } as const;

/** What promotions, coins and gifts in the bag have in common. */
export const offerStyles = StyleSheet.create({
  section: { paddingHorizontal: 24, paddingVertical: 15, borderBottomWidth: 1, borderColor: palette.rulerGrey },
  header,
  /** Its sign stands in a box for the finger, and ends with the other lines. */
  opener: { ...header, marginRight: -12 },
  title: { ...typography.header4, flex: 1 },
  text: typography.meta,
  link: { ...typography.meta, textDecorationLine: 'underline' },
  code: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
