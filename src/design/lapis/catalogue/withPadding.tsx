import type { ComponentType } from 'react';
import { View } from '@/platform/ui';

export const withPadding = (Story: ComponentType) => () => (
  <View style={{ padding: 20 }}>
    <Story />
  </View>
);
