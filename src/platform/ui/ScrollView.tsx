import { type ComponentProps, use } from 'react';
import { ScrollView as BaseScrollView, type ScrollViewProps } from 'react-native';
import { InFrontContext } from './inFront';

/**
 * Props for a scroll view or a list. After a tap on the status bar, an iPhone scrolls to the top only if a single
 * scroll view allows it. So covered screens, and rows that scroll sideways, must not allow it.
 */
export const useScrollProps = ({ horizontal }: Pick<ScrollViewProps, 'horizontal'>): ScrollViewProps => ({
  scrollsToTop: use(InFrontContext) && !horizontal,
});

export const ScrollView = (props: ComponentProps<typeof BaseScrollView>) => (
  <BaseScrollView {...useScrollProps(props)} {...props} />
);
