import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import type { VideoProps as PlayerProps, VideoHandle } from '@/platform/video';
import { useVideoControls } from './CustomControls';
import { useFlatList } from './ExtendedFlatList';
import { NativeVideo, type VideoSettings } from './NativeVideo';

export type VideoProps = Pick<PlayerProps, 'source' | 'poster' | 'repeat' | 'resizeMode' | 'onProgress' | 'testID'> & {
  componentId: string;
  /** Index of the video in the surrounding list. */
  videoIndex?: number;
  paused?: boolean;
  muted?: boolean;
  /** In seconds. */
  startingTime?: number;
  controls?: boolean;
  /** Hides the controls until the shopper taps the video, and leaves out the full-screen button. */
  hideNativeControls?: boolean;
  hideCustomControls?: boolean;
  enableAudioControls?: boolean;
  isFullScreenVideo?: boolean;
  videoStyle?: StyleProp<ViewStyle>;
  onPlay?: () => void;
  onPause?: () => void;
  onVideoMount?: () => void;
  /** `shownAt` is the time at which the video was mounted. */
  onVideoUnmount?: (shownAt: number) => void;
  onFullScreenPress?: () => void;
  onFullScreenClose?: (position: number, isMuted: boolean, isPaused: boolean) => void;
};

/**
 * A video that plays only while the surrounding list allows it: one video at a time, and only while it is visible.
 * Outside a list, it plays only in full screen.
 */
export function Video(props: VideoProps) {
  const { videoIndex = 0, startingTime = 0, hideNativeControls = false } = props;
  const list = useFlatList();
  const player = useRef<VideoHandle>(null);
  const position = useRef(startingTime);
  const [startsPaused] = useState(props.paused ?? true);
  const [isPauseWanted, setIsPauseWanted] = useState(startingTime > 0 || startsPaused);
  const [isMuted, setIsMuted] = useState(props.muted ?? true);
  const { isShowingControls, showControls } = useVideoControls(hideNativeControls ? 4500 : 2500, !hideNativeControls);

  const isActiveInList = list.activeVideoIndex === videoIndex && list.viewableVideos?.includes(videoIndex);
  const isActive = list.setActiveVideoIndex
    ? Boolean(isActiveInList && list.componentInView)
    : (props.isFullScreenVideo ?? false);
  const isPaused = !isActive || isPauseWanted;

  const mounted = useEffectEvent(() => props.onVideoMount?.());
  const unmounted = useEffectEvent((shownAt: number) => props.onVideoUnmount?.(shownAt));
  useEffect(() => {
    const shownAt = Date.now();
    mounted();
    return () => unmounted(shownAt);
  }, []);

  /**
   * Changes the settings even while the video may not play, because the full-screen player reports its position before
   * this screen is visible again.
   */
  function setVideoSettings({ paused = isPauseWanted, muted = isMuted, position: place }: VideoSettings) {
    setIsPauseWanted(paused);
    setIsMuted(muted);
    if (!place) return;
    position.current = place;
    player.current?.seek(place);
  }

  function loaded() {
    if (position.current <= 0) return;
    player.current?.seek(position.current);
    setIsPauseWanted(startsPaused);
  }

  /** Keeps the play button correct if the player stops or continues by itself, for example at the end of the video. */
  function rateChanged({ playbackRate }: { playbackRate: number }) {
    const isStopped = playbackRate === 0;
    if (!isActive || isStopped === isPauseWanted) return;
    setIsPauseWanted(isStopped);
    if (isStopped) props.onPause?.();
    else props.onPlay?.();
  }

  const makeActive = () => {
    if (!isActive) list.setActiveVideoIndex?.(videoIndex);
  };

  return (
    <NativeVideo
      ref={player}
      video={props}
      isMuted={isMuted}
      isPaused={isPaused}
      isShowingControls={isShowingControls}
      position={position}
      setVideoSettings={setVideoSettings}
      togglePlay={() => {
        makeActive();
        setIsPauseWanted(!isPaused);
      }}
      onPress={() => {
        makeActive();
        showControls(!isShowingControls);
      }}
      onLoad={loaded}
      onPlaybackRateChange={rateChanged}
      onProgress={(progress) => {
        position.current = progress.currentTime;
        props.onProgress?.(progress);
      }}
      onEnd={() => {
        if (!hideNativeControls) showControls(true);
      }}
    />
  );
}
