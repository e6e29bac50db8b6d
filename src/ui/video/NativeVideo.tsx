import { type Ref, type RefObject, useEffect, useEffectEvent } from 'react';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { palette } from '@/design/theme';
import { backKey } from '@/platform/events';
import { navigation, type Options } from '@/platform/navigation';
import { Pressable, StyleSheet, useWindowDimensions } from '@/platform/ui';
import { Video as Player, type VideoProps as PlayerProps, type VideoHandle } from '@/platform/video';
import { CustomControls } from './CustomControls';
import type { VideoProps } from './Video';

/** Settings that are left out stay as they are. */
export type VideoSettings = { paused?: boolean; muted?: boolean; position?: number };

type Props = Pick<PlayerProps, 'onEnd' | 'onLoad' | 'onPlaybackRateChange' | 'onProgress'> & {
  video: VideoProps;
  isMuted: boolean;
  isPaused: boolean;
  isShowingControls: boolean;
  /** In seconds. */
  position: RefObject<number>;
  setVideoSettings: (settings: VideoSettings) => void;
  togglePlay: () => void;
  onPress: () => void;
  ref: Ref<VideoHandle>;
};

const fullScreenOptions: Options = {
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: palette.black, orientation: ['portrait', 'landscape'] },
  overlay: { interceptTouchOutside: true },
};

/** A video with its controls, which can change to the full screen and back. */
export function NativeVideo({ ref, position, ...props }: Props) {
  const { video, isMuted, isPaused, setVideoSettings } = props;
  const { componentId, controls, hideNativeControls = false, isFullScreenVideo = false, resizeMode = 'none' } = video;
  const { width, height } = useWindowDimensions();

  function handleExpandPress() {
    const passProps: Partial<VideoProps> = {
      ...video,
      paused: isPaused,
      muted: isMuted,
      startingTime: position.current,
      isFullScreenVideo: true,
      videoIndex: undefined,
      onFullScreenClose: handleFullScreenClose,
    };
    setVideoSettings({ paused: true });
    navigation.mergeOptions(componentId, { bottomTabs: { visible: false } });
    navShowModal({ name: 'FullScreenVideoPlayerScreen', passProps, options: fullScreenOptions }).catch(ignore);
    video.onFullScreenPress?.();
  }

  function handleFullScreenClose(stoppedAt: number, wasMuted: boolean) {
    navigation.mergeOptions(componentId, { bottomTabs: { visible: true }, layout: { orientation: 'portrait' } });
    setVideoSettings({ paused: true, muted: wasMuted, position: stoppedAt });
  }

  function handleCollapsePress() {
    setVideoSettings({ paused: true });
    video.onFullScreenClose?.(position.current, isMuted, isPaused);
    navigation.dismissModal(componentId).catch(ignore);
  }

  const pressBack = useEffectEvent(() => {
    handleCollapsePress();
    return true;
  });
  useEffect(() => {
    if (!isFullScreenVideo) return;
    const sub = backKey.on(() => pressBack());
    return () => sub.remove();
  }, [isFullScreenVideo]);

  const fullScreen = { isOpen: isFullScreenVideo, toggle: isFullScreenVideo ? handleCollapsePress : handleExpandPress };
  return (
    <Pressable
      accessible={false}
      style={[styles.frame, video.videoStyle, isFullScreenVideo && styles.whole]}
      onPress={props.onPress}
    >
      <Player
        ref={ref}
        source={video.source}
        poster={video.poster}
        repeat={video.repeat}
        testID={video.testID}
        resizeMode={isFullScreenVideo ? (height > width ? 'contain' : 'cover') : resizeMode}
        style={StyleSheet.absoluteFill}
        paused={isPaused}
        muted={isMuted}
        onLoad={props.onLoad}
        onPlaybackRateChange={props.onPlaybackRateChange}
        onProgress={props.onProgress}
        onEnd={props.onEnd}
      />
      {controls && (
        <CustomControls
          enableAudioControls={video.enableAudioControls}
          hideCustomControls={hideNativeControls && video.hideCustomControls}
          isShowingControls={props.isShowingControls}
          isMuted={isMuted}
          isPaused={isPaused}
          toggleAudio={() => setVideoSettings({ muted: !isMuted })}
          togglePlay={props.togglePlay}
          fullScreen={hideNativeControls ? undefined : fullScreen}
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' }, whole: { width: '100%', height: '100%' } });
