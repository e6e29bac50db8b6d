import type { ComponentType, Ref } from 'react';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import type { Video, VideoProps } from '@/platform/video';

/** Times are in milliseconds. */
export type PlaybackStatus = {
  duration?: number;
  isLoaded: boolean;
  position: number;
};

export type AsyncPlayerHandle = {
  start(): Promise<unknown>;
  stop(): Promise<unknown>;
  setStatusInterval(milliseconds: number): unknown;
  onStatus(listener: (status: PlaybackStatus) => void): unknown;
};

export type AsyncPlayerProps = Pick<VideoProps, 'resizeMode' | 'source'> & {
  isLooping?: boolean;
  isMuted?: boolean;
  posterResizeMode?: VideoProps['resizeMode'];
  ref?: Ref<AsyncPlayerHandle>;
  style?: StyleProp<ViewStyle>;
  useNativeControls?: boolean;
};

/**
 * A direct player gets its state through props. An asynchronous player must be started and stopped with function calls.
 */
type Player =
  { isAsync: false; Component?: typeof Video } | { isAsync: true; Component: ComponentType<AsyncPlayerProps> };

type PlayerModule = { default?: typeof Video | Error; Video?: ComponentType<AsyncPlayerProps> | Error };

/**
 * Returns the video player. If it cannot be loaded, `Component` is missing, and the app shows still pictures instead of
 * videos.
 */
export function loadPlayer(load: () => PlayerModule): Player {
  try {
    const { default: direct, Video: asynchronous } = load();
    const component = direct ?? asynchronous;
    if (component instanceof Error) throw new Error(`Unable to import Video component. ${component}`);
    if (!direct && asynchronous) return { isAsync: true, Component: asynchronous as ComponentType<AsyncPlayerProps> };
    return { isAsync: false, Component: typeof direct === 'function' ? direct : undefined };
  } catch (error) {
    console.warn('LAPIS ERROR: Could not import Video component.', error);
    return { isAsync: false };
  }
}

export const player = loadPlayer(() => ({
  default: (require('@/platform/video') as typeof import('@/platform/video')).Video,
}));
