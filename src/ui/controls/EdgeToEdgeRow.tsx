import type { ComponentProps } from 'react';
import { ScrollView, StyleSheet } from '@/platform/ui';

type Props = Pick<ComponentProps<typeof ScrollView>, 'ref' | 'children' | 'style' | 'contentContainerStyle'>;

/**
 * A row that scrolls sideways up to the edges of the screen, beyond the page's margins. An item that is cut off at the
 * edge shows that there is more.
 */
export const EdgeToEdgeRow = ({ ref, children, style, contentContainerStyle }: Props) => (
  <ScrollView
    ref={ref}
    horizontal
    showsHorizontalScrollIndicator={false}
    style={[styles.row, style]}
    contentContainerStyle={[styles.content, contentContainerStyle]}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ row: { marginHorizontal: -24 }, content: { paddingHorizontal: 24 } });
