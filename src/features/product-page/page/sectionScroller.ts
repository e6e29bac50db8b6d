import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollViewInstance } from '@/platform/ui';

type SectionName = 'sizes' | 'shipping';

export type SectionLayoutHandlers = Record<SectionName, (event: LayoutChangeEvent) => void>;

/** Remembers where the sections of the page are. `show` scrolls to a section unless all of it is visible. */
export function createSectionScroller() {
  const scroller: { current: ScrollViewInstance | null } = { current: null };
  let offset = 0;
  let height = 0;
  const layouts: Partial<Record<SectionName, { y: number; height: number }>> = {};
  const createLayoutHandler =
    (name: SectionName) =>
    ({ nativeEvent }: LayoutChangeEvent): void => {
      layouts[name] = nativeEvent.layout;
    };
  return {
    scroller,
    attach: (node: ScrollViewInstance | null): void => {
      scroller.current = node;
    },
    onLayout: ({ nativeEvent }: LayoutChangeEvent): void => {
      height = nativeEvent.layout.height;
    },
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void => {
      offset = nativeEvent.contentOffset.y;
    },
    /**
     * `onLayout` handlers for the sections. The sections must be direct children of the scroll view, because `onLayout`
     * gives the position within the parent.
     */
    places: { sizes: createLayoutHandler('sizes'), shipping: createLayoutHandler('shipping') },
    show(name: SectionName): void {
      const layout = layouts[name];
      if (!layout || (layout.y > offset && layout.y + layout.height < offset + height)) return;
      scroller.current?.scrollTo({ x: 0, y: layout.y, animated: true });
    },
  };
}

export type SectionScroller = ReturnType<typeof createSectionScroller>;
