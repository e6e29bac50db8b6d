import type { ReactNode } from 'react';
import { ScrollView, Text, View } from '@/platform/ui';

export const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 32 }} keyboardShouldPersistTaps="handled">
    {children}
  </ScrollView>
);

/** Shows one variant of a component below a heading. */
export const StorySection = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={{ gap: 12 }}>
    <Text role="heading" style={{ fontSize: 14, fontWeight: 'bold' }}>
      {title}
    </Text>
    {children}
  </View>
);
