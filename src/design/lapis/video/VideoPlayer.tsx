import pick from 'lodash/pick';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { device } from '@/platform/device';
import { Animated, Image, Pressable, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import type { VideoProps as PlayerProps, VideoHandle } from '@/platform/video';
import { Box } from '../components/Box';
import { generateDimensionalStyles, generateFlexStyles, generateSpacingStyles } from '../styles/generators';
import type { DimensionProps, FlexProps, SpacingProps } from '../styles/props';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';
import { useFade } from '../utilities/useFade';
import { player } from './player';
import { VideoAsync } from './VideoAsync';
import { type VideoControlsProps, VideoPlayerControls } from './VideoPlayerControls';
import { useVideoContext } from './VideoProvider';
import { VideoStateType } from './videoState';

/** The props that a video passes to its controls. */
export const videoPlayerControlsProps = [
  'accessibilityLabels',
  'allowFullscreen',
  'buttonColor',
  'disabledButtonColor',
  'enableAudioControls',
  'enableFullscreen',
  'enableProgressBar',
  'fadeOutControlsDelay',
  'fadeOutControlsTime',
  'iosNativeControls',
  'progressBarContainerStyles',
  'minimumTrackTintColor',
  'maximumTrackTintColor',
  'onSlideCapture',
  'onSlideStart',
  'onSlideComplete',
  'onSeek',
  'progressBarMinDuration',
  'progressLoader',
  'resizeMode',
  'textColor',
  'thumbTintColor',
  'videoControlContainerStyle',
] as const;

type Layout = DimensionProps & FlexProps & SpacingProps;

export type VideoPlayerProps = Omit<PlayerProps, 'ref' | 'style'> &
  Omit<VideoControlsProps, 'duration' | 'isAsync' | 'style'> &
  Layout & {
    /** The controls disappear this long after a press has shown them, in milliseconds. */
    fadeOutControlsDelay?: number;
    /** A press on visible controls disables them at once. They disappear after this time, in milliseconds. */
    fadeOutControlsTime?: number;
    ignoreSilentSwitch?: 'ignore' | 'inherit' | 'obey';
    /** Also shows the video controls of iOS. */
    iosNativeControls?: boolean;
    /** Shown until the video has loaded. */
    progressLoader?: ReactNode;
    style?: StyleProp<ViewStyle>;
    videoControlContainerStyle?: StyleProp<ViewStyle>;
  };

const boxStyle = (theme: ResolvedTheme, props: Layout & { style?: StyleProp<ViewStyle> }): ViewStyle => ({
  ...generateFlexStyles(props),
  ...generateSpacingStyles(props, theme.spacing),
  ...generateDimensionalStyles(props),
  ...StyleSheet.flatten(props.style),
});

/** Returns a function that starts a timer. Timers are only stopped when the component is unmounted. */
function useDelayedCalls() {
  const [timers] = useState(() => new Set<ReturnType<typeof setTimeout>>());
  useEffect(
    () => () => {
      for (const timer of timers) clearTimeout(timer);
    },
    [timers],
  );
  return (run: () => void, delay: number) => void timers.add(setTimeout(run, delay));
}

/** Shows a video and its controls. The state is kept by the surrounding `VideoProvider`. */
export function VideoPlayer({
  controls,
  fadeOutControlsDelay = 3000,
  fadeOutControlsTime = 2000,
  iosNativeControls = false,
  source,
  ...props
}: VideoPlayerProps) {
  const { theme } = useTheme();
  const { state, dispatch } = useVideoContext();
  const { isLoading, isLooping, isMuted, isPaused, showControls } = state;
  const { opacity, fadeIn, fadeOut } = useFade();
  const after = useDelayedCalls();
  const film = useRef<VideoHandle>(null);
  const [duration, setDuration] = useState(0);
  const start = useRef(state.currentTime);
  const { enableProgressBar, progressLoader } = props;

  const hasLoader = Boolean(progressLoader);
  useEffect(() => {
    if (hasLoader) dispatch({ type: VideoStateType.LOADING, payload: { isLoading: true } });
  }, [dispatch, hasLoader]);

  const show = (isShown: boolean) =>
    dispatch({ type: VideoStateType.TOGGLE_CONTROLS, payload: { showControls: isShown } });

  function toggleControls() {
    if (player.isAsync) return;
    show(!showControls);
    if (showControls) return after(fadeOut, fadeOutControlsTime);
    fadeIn();
    after(() => {
      show(false);
      fadeOut();
    }, fadeOutControlsDelay);
  }

  function renderFilm() {
    if (player.isAsync)
      return (
        <VideoAsync
          isLooping={isLooping}
          isMuted={isMuted}
          useNativeControls={iosNativeControls}
          controls={showControls}
          source={source}
        >
          <player.Component source={source} />
        </VideoAsync>
      );
    const { Component } = player;
    if (!Component)
      return <Image source={{ uri: props.poster }} resizeMode="cover" style={{ width: '100%', height: '100%' }} />;
    return (
      <Component
        {...props}
        ref={film}
        controls={device.os === 'ios' && Boolean(showControls) && iosNativeControls}
        muted={isMuted}
        paused={isPaused}
        repeat={isLooping}
        source={source}
        style={styles.film}
        onLoad={(loaded) => {
          setDuration(loaded.duration);
          if (start.current) film.current?.seek(start.current);
          // If another video replaces this one, the new video starts at the beginning.
          start.current = 0;
          dispatch({ type: VideoStateType.LOADED, payload: { isLoading: false } });
          props.onLoad?.(loaded);
        }}
        onProgress={(progress) => {
          const { currentTime } = progress;
          if (enableProgressBar) dispatch({ type: VideoStateType.PROGRESS, payload: { currentTime } });
          props.onProgress?.(progress);
        }}
        onError={(error) => {
          dispatch({ type: VideoStateType.LOADING, payload: { isLoading: false } });
          props.onError?.(error);
        }}
      />
    );
  }

  return (
    <Box flex={1} style={boxStyle(theme, props)}>
      {isLoading && progressLoader}
      {renderFilm()}
      {controls && (
        <Pressable accessible={false} testID="video-controls" style={styles.controls} onPress={toggleControls}>
          <Animated.View aria-hidden={!showControls} style={[styles.controls, { opacity }]}>
            <VideoPlayerControls
              {...pick(props, videoPlayerControlsProps)}
              disabled={!showControls || props.disabled}
              duration={duration}
              onSeek={({ seekTime }) => film.current?.seek(seekTime)}
              style={props.videoControlContainerStyle}
            />
          </Animated.View>
        </Pressable>
      )}
      {controls && !showControls && (
        // Keyboards and screen readers cannot reach the hidden controls, so they need this button to show them.
        <Pressable
          role="button"
          accessibilityLabel="Show video controls"
          style={styles.controls}
          onPress={toggleControls}
        />
      )}
    </Box>
  );
}

VideoPlayer.displayName = 'VideoPlayer';

const styles = StyleSheet.create({
  controls: { flex: 1, position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  film: { width: '100%', height: '100%' },
});
