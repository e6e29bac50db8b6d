import { palette } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

export const ProfileStyles = StyleSheet.create({
  page: { flexGrow: 1, backgroundColor: palette.lightGrey },
});
