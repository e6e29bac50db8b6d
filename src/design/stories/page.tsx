import type { ReactNode } from 'react';
import { ScrollView } from '@/platform/ui';

/** Each story shows one component or one variant, and fills the page of the catalogue. */
export type StoryGroup = { title: string; stories: Record<string, () => ReactNode> };

export const Page = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>{children}</ScrollView>
);
