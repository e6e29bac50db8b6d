import { Children, type ComponentType, type ReactElement, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet } from '@/platform/ui';
import { generateDimensionalStyles } from '../styles/generators';
import type { DimensionProps } from '../styles/props';
import type { AsyncPlayerHandle, AsyncPlayerProps, PlaybackStatus } from './player';
import { useVideoContext } from './VideoProvider';
import { VideoStateType } from './videoState';

type Props = Omit<AsyncPlayerProps, 'ref'> &
  DimensionProps & {
    children: ReactElement<AsyncPlayerProps, ComponentType<AsyncPlayerProps>>;
    controls?: boolean;
    muted?: boolean;
    repeat?: boolean;
  };

/** Controls a player that must be started and stopped with function calls, according to the state of the video. */
export function VideoAsync({ children, controls, muted, repeat, resizeMode, posterResizeMode, ...props }: Props) {
  const { state, dispatch } = useVideoContext();
  const handle = useRef<AsyncPlayerHandle>(null);

  const start = useEffectEvent((player: AsyncPlayerHandle) => {
    if (state.isLooping) player.start().catch(warnVideoError);
    if (!controls) return;
    player.setStatusInterval(300);
    player.onStatus(({ duration = 0, isLoaded, position }: PlaybackStatus) => {
      if (isLoaded && duration > 0 && position > 0)
        dispatch({ type: VideoStateType.PROGRESS, payload: { currentTime: position / duration } });
    });
    return () => {
      player.stop().catch(warnVideoError);
    };
  });
  useEffect(() => (handle.current ? start(handle.current) : undefined), []);

  const { type: Player, props: playerProps } = Children.only(children);
  return (
    <Player
      {...playerProps}
      {...props}
      ref={handle}
      isLooping={state.isLooping ?? repeat}
      isMuted={state.isMuted ?? muted}
      resizeMode={resizeMode ?? 'cover'}
      posterResizeMode={posterResizeMode ?? 'cover'}
      style={[StyleSheet.absoluteFill, generateDimensionalStyles(props)]}
      useNativeControls={false}
    />
  );
}

const warnVideoError = (error: unknown) => console.warn('Video Error: ', error);
