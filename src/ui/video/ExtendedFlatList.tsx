import { type ComponentProps, createContext, use, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { didAppearListener } from '@/core/navigation';
import { navigation } from '@/platform/navigation';
import { FlatList, type FlatListInstance, type FlatListProps } from '@/platform/ui';
import { useViewport } from './ScrollViewport';

type VideoListState = {
  viewableVideos: number[];
  activeVideoIndex?: number;
  componentInView: boolean;
  setActiveVideoIndex: (index: number) => void;
};

const ListContext = createContext<Partial<VideoListState>>({});

/** Returns which video of the surrounding `ExtendedFlatList` may play. Returns an empty object outside such a list. */
export const useFlatList = () => use(ListContext);

/** The fields by which a list recognises videos. Other items don't have them. */
type MaybeVideo = { media?: { videoUrl?: string } | null; format?: string };

const isVideoItem = (item: unknown) => {
  const { media, format } = (item ?? {}) as MaybeVideo;
  return Boolean(media?.videoUrl) || format === 'Video';
};

/** Returns the video to play: the current one while it is visible, otherwise the first visible one. */
export const findActiveVideo = (visibleVideos: number[], activeVideo?: number) =>
  activeVideo !== undefined && visibleVideos.includes(activeVideo) ? activeVideo : visibleVideos[0];

const halfVisibleConfig = { itemVisiblePercentThreshold: 51, waitForInteraction: false };

type Props<Item> = FlatListProps<Item> & { componentId: string; ref?: ComponentProps<typeof FlatList<Item>>['ref'] };

/** A list that plays one video at a time, and only while that video is visible. */
export function ExtendedFlatList<Item>({ componentId, ref, onViewableItemsChanged, ...props }: Props<Item>) {
  const list = useRef<FlatListInstance>(null);
  const [viewableVideos, setViewableVideos] = useState<number[]>([]);
  const [activeVideoIndex, setActiveVideoIndex] = useState<number>();
  const [isScreenInView, setIsScreenInView] = useState(true);
  const { percentVisible } = useViewport(() => list.current?.getNativeScrollRef());
  useImperativeHandle(ref, () => list.current as FlatListInstance);

  useEffect(() => {
    const subs = [
      didAppearListener((screen) => setIsScreenInView(screen.componentId === componentId)),
      // A screen below a popup stays visible and gets no `didAppear` event when the popup closes, so this uses
      // `modalDismissed`.
      navigation.on('modalDismissed', ({ uncoveredId }) => {
        if (uncoveredId === componentId) setIsScreenInView(true);
      }),
    ];
    return () => {
      for (const sub of subs) sub.remove();
    };
  }, [componentId]);

  const componentInView = isScreenInView && (!percentVisible || percentVisible.y > 0.5);
  return (
    <ListContext value={{ viewableVideos, activeVideoIndex, componentInView, setActiveVideoIndex }}>
      <FlatList
        viewabilityConfig={halfVisibleConfig}
        {...props}
        ref={list}
        onViewableItemsChanged={(change) => {
          const viewable = change.viewableItems.filter(({ item }) => isVideoItem(item)).map(({ index }) => index ?? 0);
          setViewableVideos(viewable);
          setActiveVideoIndex((active) => findActiveVideo(viewable, active));
          onViewableItemsChanged?.(change);
        }}
      />
    </ListContext>
  );
}
