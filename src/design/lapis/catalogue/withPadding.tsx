import type { ComponentType } from 'react';
import { View } from '@/platform/ui';

/** Keeps what a page of the catalogue shows away from its edges. */
export const withPadding = (Story: ComponentType) => () => (
  <View style={{ padding: 20 }}>
    <Story />
  </View>
);
