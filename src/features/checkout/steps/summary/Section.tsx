import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CheckoutStyles } from '@/ui/styles';

type SectionProps = { label: string; labelId?: string; automationId?: string; children: ReactNode };

/** A part of the summary with its heading. */
export const Section = ({ label, labelId, automationId, children }: SectionProps) => (
  <View testID={automationId} style={styles.section}>
    <Text role="heading" testID={labelId} style={CheckoutStyles.textPrimary}>
      {label}
    </Text>
    {children}
  </View>
);

type TextLine = readonly [text: string | undefined, automationId?: string];

export const TextLines = ({ lines }: { lines: readonly TextLine[] }) =>
  lines.map(([text, automationId]) =>
    text ? (
      <Text key={text} testID={automationId} style={CheckoutStyles.textSecondary}>
        {text}
      </Text>
    ) : null,
  );

const styles = StyleSheet.create({ section: { gap: 4, paddingHorizontal: 24, paddingVertical: 12 } });
