import { typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

/** For the screens that reset or change a password. */
export const passwordStyles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  paragraph: { ...typography.paragraph, marginBottom: 16 },
  button: { marginTop: 32 },
});
