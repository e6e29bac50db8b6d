import { type ComponentProps, use } from 'react';
import { ScrollView as BaseScrollView, type ScrollViewProps } from 'react-native';
import { InFrontContext } from './inFront';

/**
 * Props for a scroll view or a list. After a tap on the status bar, an iPhone scrolls to the top only if a single
 * scroll view allows it. So covered screens, rows that scroll sideways, and lists that scroll with the page around them
 * must not allow it.
 */
export const useScrollProps = ({
  horizontal,
  scrollEnabled = true,
}: Pick<ScrollViewProps, 'horizontal' | 'scrollEnabled'>): ScrollViewProps => ({
  scrollsToTop: use(InFrontContext) && !horizontal && scrollEnabled,
});

export const ScrollView = (props: ComponentProps<typeof BaseScrollView>) => (
  <BaseScrollView {...useScrollProps(props)} {...props} />
);
