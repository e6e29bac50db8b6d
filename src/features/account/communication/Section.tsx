import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';

export const titleStyle = { ...typography.metaBold, textTransform: 'uppercase' } as const;

export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Text role="heading" aria-level={2} style={titleStyle}>
      {title}
    </Text>
    <View>{children}</View>
  </View>
);

const styles = StyleSheet.create({ section: { gap: 8 } });
