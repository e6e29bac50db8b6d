import type { ReactNode } from 'react';
import { ScrollView } from '@/platform/ui';

/** Each story draws one thing by itself, in the space that the catalogue gives it. */
export type Chapter = { title: string; stories: Record<string, () => ReactNode> };

export const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>{children}</ScrollView>
);
