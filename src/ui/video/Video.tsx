import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { navShowModal } from '@/core/navigation';
import { palette } from '@/design/theme';
import { back } from '@/platform/events';
import { navigation, type Options } from '@/platform/navigation';
import { Pressable, type StyleProp, StyleSheet, useWindowDimensions, type ViewStyle } from '@/platform/ui';
import { type VideoProps as PlatformProps, Video as PlatformVideo, type VideoHandle } from '@/platform/video';
import { CustomControls, useControls } from './CustomControls';
import { useFlatList } from './ExtendedFlatList';

export type VideoProps = Pick<
  PlatformProps,
  'source' | 'poster' | 'repeat' | 'resizeMode' | 'onProgress' | 'testID'
> & {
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

const ignore = () => {};

const fullScreenOptions: Options = {
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: palette.black, orientation: ['portrait', 'landscape'] },
  overlay: { interceptTouchOutside: true },
};

/** A film that plays while the list around it lets it, which is one at a time and only in view. */
export function Video(props: VideoProps) {
  const { componentId, videoIndex = 0, startingTime = 0, controls = false, hideNativeControls = false } = props;
  const { isFullScreenVideo = false, resizeMode } = props;
  const list = useFlatList();
  const window = useWindowDimensions();
  const player = useRef<VideoHandle>(null);
  const position = useRef(startingTime);
  const [startsPaused] = useState(props.paused ?? true);
  const [isPauseWanted, setIsPauseWanted] = useState(startingTime > 0 || startsPaused);
  const [isMuted, setIsMuted] = useState(props.muted ?? true);
  const { isShowingControls, showControls } = useControls(hideNativeControls ? 4500 : 2500, !hideNativeControls);

  const isTurn = list.activeVideoIndex === videoIndex && list.viewableVideos?.includes(videoIndex);
  const isActive = list.setActiveVideoIndex ? Boolean(isTurn && list.componentInView) : isFullScreenVideo;
  const isPaused = !isActive || isPauseWanted;

  const mounted = useEffectEvent(() => props.onVideoMount?.());
  const unmounted = useEffectEvent((shownAt: number) => props.onVideoUnmount?.(shownAt));
  useEffect(() => {
    const shownAt = Date.now();
    mounted();
    return () => unmounted(shownAt);
  }, []);

  function expand() {
    const passProps = {
      ...props,
      paused: isPaused,
      muted: isMuted,
      startingTime: position.current,
      isFullScreenVideo: true,
      videoIndex: undefined,
      onFullScreenClose: returned,
    };
    setIsPauseWanted(true);
    navigation.mergeOptions(componentId, { bottomTabs: { visible: false } });
    navShowModal({ name: 'FullScreenVideoPlayerScreen', passProps, options: fullScreenOptions }).catch(ignore);
    props.onFullScreenPress?.();
  }

  /** The full screen hands back where it stopped. */
  function returned(stoppedAt: number, wasMuted: boolean) {
    navigation.mergeOptions(componentId, { bottomTabs: { visible: true }, layout: { orientation: 'portrait' } });
    setIsMuted(wasMuted);
    position.current = stoppedAt;
    player.current?.seek(stoppedAt);
  }

  function collapse() {
    setIsPauseWanted(true);
    props.onFullScreenClose?.(position.current, isMuted, isPaused);
    navigation.dismissModal(componentId).catch(ignore);
  }

  const pressBack = useEffectEvent(() => {
    collapse();
    return true;
  });
  useEffect(() => {
    if (!isFullScreenVideo) return;
    const sub = back.on(() => pressBack());
    return () => sub.remove();
  }, [isFullScreenVideo]);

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
  const fullScreenFit = window.height > window.width ? 'contain' : 'cover';

  return (
    <Pressable
      accessible={false}
      style={[styles.frame, props.videoStyle, isFullScreenVideo && window]}
      onPress={() => {
        takeTurn();
        if (controls && !props.hideCustomControls) showControls(!isShowingControls);
      }}
    >
      <PlatformVideo
        ref={player}
        source={props.source}
        poster={props.poster}
        repeat={props.repeat}
        testID={props.testID}
        resizeMode={isFullScreenVideo ? fullScreenFit : (resizeMode ?? 'none')}
        style={StyleSheet.absoluteFill}
        paused={isPaused}
        muted={isMuted}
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
      {controls && (
        <CustomControls
          enableAudioControls={props.enableAudioControls}
          hideCustomControls={props.hideCustomControls}
          isShowingControls={isShowingControls}
          isMuted={isMuted}
          isPaused={isPaused}
          toggleAudio={() => setIsMuted(!isMuted)}
          togglePlay={() => {
            takeTurn();
            setIsPauseWanted(!isPaused);
          }}
          fullScreen={
            hideNativeControls
              ? undefined
              : { isOpen: isFullScreenVideo, toggle: isFullScreenVideo ? collapse : expand }
          }
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
