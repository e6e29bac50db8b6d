import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import type { VideoProps as PlayerProps, VideoHandle } from '@/platform/video';
import { useControls } from './CustomControls';
import { useFlatList } from './ExtendedFlatList';
import { NativeVideo, type VideoSettings } from './NativeVideo';

export type VideoProps = Pick<PlayerProps, 'source' | 'poster' | 'repeat' | 'resizeMode' | 'onProgress' | 'testID'> & {
  componentId: string;
  /** Its place in the list around it. */
  videoIndex?: number;
  paused?: boolean;
  muted?: boolean;
  /** In seconds. */
  startingTime?: number;
  /** Whether there are any. */
  controls?: boolean;
  /** Small controls that come with a tap; else there is a full screen as well. */
  hideNativeControls?: boolean;
  hideCustomControls?: boolean;
  enableAudioControls?: boolean;
  isFullScreenVideo?: boolean;
  videoStyle?: StyleProp<ViewStyle>;
  onPlay?: () => void;
  onPause?: () => void;
  onVideoMount?: () => void;
  /** With the time at which it was first shown. */
  onVideoUnmount?: (shownAt: number) => void;
  onFullScreenPress?: () => void;
  onFullScreenClose?: (position: number, isMuted: boolean, isPaused: boolean) => void;
};

/** A film that plays while the list around it lets it, which is one at a time and only in view. */
export function Video(props: VideoProps) {
  const { videoIndex = 0, startingTime = 0, hideNativeControls = false } = props;
  const list = useFlatList();
  const player = useRef<VideoHandle>(null);
  const position = useRef(startingTime);
  const [startsPaused] = useState(props.paused ?? true);
  const [isPauseWanted, setIsPauseWanted] = useState(startingTime > 0 || startsPaused);
  const [isMuted, setIsMuted] = useState(props.muted ?? true);
  const { isShowingControls, showControls } = useControls(hideNativeControls ? 4500 : 2500, !hideNativeControls);

  const isTurn = list.activeVideoIndex === videoIndex && list.viewableVideos?.includes(videoIndex);
  const isActive = list.setActiveVideoIndex
    ? Boolean(isTurn && list.componentInView)
    : (props.isFullScreenVideo ?? false);
  const isPaused = !isActive || isPauseWanted;

  const mounted = useEffectEvent(() => props.onVideoMount?.());
  const unmounted = useEffectEvent((shownAt: number) => props.onVideoUnmount?.(shownAt));
  useEffect(() => {
    const shownAt = Date.now();
    mounted();
    return () => unmounted(shownAt);
  }, []);

  /** Also while it has no turn: the full screen hands back where it stopped before this screen is in view again. */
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

  /** The player may stop or go on by itself, at the end of the film for one. */
  function rateChanged({ playbackRate }: { playbackRate: number }) {
    const isStanding = playbackRate === 0;
    if (!isActive || isStanding === isPauseWanted) return;
    setIsPauseWanted(isStanding);
    if (isStanding) props.onPause?.();
    else props.onPlay?.();
  }

  const takeTurn = () => {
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
        takeTurn();
        setIsPauseWanted(!isPaused);
      }}
      onPress={() => {
        takeTurn();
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
