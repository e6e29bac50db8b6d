import type { ReactNode } from 'react';
import { palette } from '@/design/theme';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import { ScreenWrapper } from '@/ui/screen';

type Props = { children: ReactNode; buttons: ReactNode; testID?: string };

/** A short text in large letters, with the possible answers below it. */
export const QuestionPage = ({ children, buttons, testID }: Props) => (
  <ScreenWrapper>
    <ScrollView style={styles.page} contentContainerStyle={styles.texts} testID={testID}>
      {children}
    </ScrollView>
    <View style={styles.buttons}>{buttons}</View>
  </ScreenWrapper>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  texts: { padding: 24, gap: 24 },
  buttons: { gap: 12, paddingHorizontal: 24, paddingVertical: 24 },
});
