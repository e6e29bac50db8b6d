import { type ComponentProps, createContext, use, useEffect, useImperativeHandle, useState } from 'react';
import {
  type LayoutRectangle,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type ScrollViewInstance,
} from '@/platform/ui';
import { getVisibleFraction } from './visibleFraction';

type Viewport = {
  contentOffset?: { x: number; y: number };
  layoutMeasurement?: { width: number; height: number };
  scrollViewNode?: ScrollViewInstance;
};

const ViewportContext = createContext<Viewport>({});

/**
 * A scroll view whose children can find out with `useViewport` how much of them is visible. They are updated when the
 * scrolling ends.
 */
export function ScrollViewport({ ref, children, ...props }: ComponentProps<typeof ScrollView>) {
  const [node, setNode] = useState<ScrollViewInstance | null>(null);
  const [visibleArea, setVisibleArea] = useState<Pick<Viewport, 'contentOffset' | 'layoutMeasurement'>>({});
  useImperativeHandle(ref, () => node as ScrollViewInstance, [node]);

  function handleScrollEnd(event: NativeSyntheticEvent<NativeScrollEvent>) {
    const { contentOffset } = event.nativeEvent;
    setVisibleArea(({ layoutMeasurement }) => ({ contentOffset, layoutMeasurement }));
    props.onMomentumScrollEnd?.(event);
    props.onScrollEndDrag?.(event);
  }

  return (
    <ScrollView
      {...props}
      ref={setNode}
      onMomentumScrollEnd={handleScrollEnd}
      onScrollEndDrag={handleScrollEnd}
      onLayout={(event) => {
        const { width, height } = event.nativeEvent.layout;
        setVisibleArea({ contentOffset: { x: 0, y: 0 }, layoutMeasurement: { width, height } });
        props.onLayout?.(event);
      }}
    >
      <ViewportContext value={{ ...visibleArea, scrollViewNode: node ?? undefined }}>{children}</ViewportContext>
    </ScrollView>
  );
}

type Measurable = {
  measureLayout: (
    relativeTo: ScrollViewInstance,
    onSuccess: (x: number, y: number, width: number, height: number) => void,
    onFailure?: () => void,
  ) => void;
};

/**
 * Returns how much of an element is visible, as a fraction from 0 to 1. The element is measured only once. Returns an
 * empty object before that, and outside a `ScrollViewport`.
 */
export function useViewport(getElement: () => Measurable | null | undefined): { percentVisible?: { y: number } } {
  const { contentOffset, layoutMeasurement, scrollViewNode } = use(ViewportContext);
  const [frame, setFrame] = useState<LayoutRectangle>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: tries to measure again whenever the viewport changes
  useEffect(() => {
    if (frame || !scrollViewNode || !layoutMeasurement) return;
    const timer = setTimeout(() => {
      getElement()?.measureLayout(
        scrollViewNode,
        (x, y, width, height) => setFrame({ x, y, width, height }),
        () => {},
      );
    });
    return () => clearTimeout(timer);
  }, [frame, scrollViewNode, layoutMeasurement, contentOffset]);

  if (!frame || !contentOffset || !layoutMeasurement) return {};
  const view = { y: contentOffset.y, height: layoutMeasurement.height };
  return { percentVisible: { y: getVisibleFraction(frame, view) } };
}
