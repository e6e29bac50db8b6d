import { type ComponentProps, type ReactElement, useLayoutEffect, useState } from 'react';
import { ScrollView as BaseScrollView, type ScrollViewInstance, type ScrollViewProps } from 'react-native';
import InteractionManager from 'react-native-web/dist/exports/InteractionManager';
import { device } from '@/platform/device';
import { addScrollListeners } from './addScrollListeners';
import { assignRef } from './assignRef';
import { createLatestHandlers } from './latestHandlers';
import { RefreshControl } from './RefreshControl';
import type { ScrollPhaseHandlers } from './scrollPhases';

/** Scrolls a focused element completely into view. Browsers by themselves may show only its edge. */
function scrollFullyIntoView({ target }: FocusEvent) {
  if (target instanceof Element && target.matches(':focus-visible'))
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

function createScrollFollower() {
  const latestHandlers = createLatestHandlers<ScrollViewProps>();
  let stop: (() => void) | undefined;
  return {
    set: latestHandlers.set,
    /** React calls this with the element when it is mounted, and with null when it is removed. */
    attach(node: ScrollViewInstance | null) {
      stop?.();
      stop = undefined;
      if (!node) return;
      const element = node as unknown as HTMLElement;
      const { contentOffset, horizontal } = latestHandlers.get();
      if (contentOffset) element.scroll(contentOffset.x ?? 0, contentOffset.y ?? 0);
      const unfollow = addScrollListeners(element, () => ({
        ...(latestHandlers.get() as Partial<ScrollPhaseHandlers>),
        hasFingerVelocity: device.os === 'android',
      }));
      if (horizontal) element.addEventListener('focusin', scrollFullyIntoView);
      stop = () => {
        unfollow();
        element.removeEventListener('focusin', scrollFullyIntoView);
      };
    },
  };
}

/** Adds what the browser's scroll view lacks: events for dragging and momentum, and snapping. */
export function ScrollView({ ref, ...props }: ComponentProps<typeof BaseScrollView>) {
  const [follower] = useState(createScrollFollower);
  useLayoutEffect(() => follower.set(props));
  return (
    <BaseScrollView
      scrollEventThrottle={16}
      {...props}
      ref={(node) => {
        follower.attach(node);
        assignRef(ref, node);
      }}
    />
  );
}

// Lists draw more rows when `InteractionManager` calls them. Without a deadline, it waits until the browser reports
// that it is idle, and this may never happen while nothing moves on the page.
InteractionManager.setDeadline(16);

type ListScrollProps = ScrollViewProps & { onRefresh?: (() => void) | null; refreshing?: boolean | null };

/** Props that make lists scroll with this `ScrollView`. */
const listScrollProps = {
  renderScrollComponent: ({ onRefresh, refreshing, ...props }: ListScrollProps): ReactElement => (
    <ScrollView
      {...props}
      refreshControl={
        onRefresh ? <RefreshControl refreshing={Boolean(refreshing)} onRefresh={onRefresh} /> : props.refreshControl
      }
    />
  ),
};

export const useScrollProps = (_props: object) => listScrollProps;
