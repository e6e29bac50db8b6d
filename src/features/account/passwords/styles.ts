import { typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

/** The pages on which one asks for a password or changes it. */
export const passwordStyles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  paragraph: { ...typography.paragraph, marginBottom: 16 },
  button: { marginTop: 32 },
});
