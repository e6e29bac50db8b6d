import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import { type TextKey, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';

type Props = { title: TextKey; titleId?: string; testID?: string; children: ReactNode };

export function Section({ title, titleId, testID, children }: Props) {
  const tr = useTr();
  return (
    <View style={styles.section} testID={testID}>
      <Text role="heading" style={typography.header4} testID={titleId}>
        {tr.string(title)}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: 12 } });
