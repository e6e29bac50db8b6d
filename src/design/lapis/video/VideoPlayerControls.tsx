import { type ComponentProps, useState } from 'react';
import { Slider, type StyleProp, type ViewStyle } from '@/platform/ui';
import { Box } from '../components/Box';
import { Skein } from '../components/Skein';
import { Text } from '../components/text';
import { IconButton } from '../icons/IconButton';
import { withOpacity } from '../theme/colorMath';
import { getColor } from '../theme/getColor';
import { useVideoContext } from './VideoProvider';
import { VideoStateType } from './videoState';
import { formatMilliseconds, formatSeconds } from './videoTime';

type SliderProps = ComponentProps<typeof Slider>;

const defaultLabels = {
  duration: 'Video duration',
  fullscreen: { active: 'Exit fullscreen video mode', inactive: 'Enter fullscreen video mode' },
  mute: { active: 'Unmute video audio', inactive: 'Mute video audio' },
  pause: 'Pause video',
  play: 'Play video',
  progress: 'Current time of video',
  timeRemaining: 'Time remaining',
};

export type VideoControlsProps = {
  accessibilityLabels?: Partial<typeof defaultLabels>;
  buttonColor?: string;
  disabled?: boolean;
  disabledButtonColor?: string;
  /** In seconds, or in milliseconds with `isAsync`. */
  duration?: number;
  enableAudioControls?: boolean;
  enableFullscreen?: boolean;
  enableProgressBar?: boolean;
  isAsync?: boolean;
  maximumTrackTintColor?: string;
  minimumTrackTintColor?: string;
  onSeek?: (place: { seekTime: number }) => void;
  onSlideComplete?: SliderProps['onSlidingComplete'];
  onSlideStart?: SliderProps['onSlidingStart'];
  progressBarContainerStyles?: StyleProp<ViewStyle>;
  /** In the unit of `duration`. Only longer videos have a progress bar. */
  progressBarMinDuration?: number;
  style?: StyleProp<ViewStyle>;
  textColor?: string;
  thumbTintColor?: string;
};

const fadeColor = (color: string, opacity: number) => withOpacity(getColor(color) ?? color, opacity);
const getTintColor = (color: string) => getColor(color === 'vellsRed' ? 'brand' : color);

/** The buttons and the progress bar on top of a video. */
export function VideoPlayerControls({
  accessibilityLabels,
  buttonColor = 'white',
  disabled,
  disabledButtonColor = fadeColor(buttonColor, 0.7),
  duration = 0,
  enableAudioControls = true,
  enableFullscreen,
  enableProgressBar,
  isAsync,
  maximumTrackTintColor = 'inverted',
  minimumTrackTintColor = 'vellsRed',
  onSeek,
  onSlideComplete,
  onSlideStart,
  progressBarContainerStyles,
  progressBarMinDuration = 10,
  style,
  textColor = fadeColor(buttonColor, 0.8),
  thumbTintColor = 'vellsRed',
}: VideoControlsProps) {
  const { state, dispatch } = useVideoContext();
  const { currentTime = 0, isFullscreen, isMuted, isPaused } = state;
  // The icon of the button. It changes only when the button is pressed, not when the video is paused in another way.
  const [icon, setIcon] = useState<'play' | 'pause'>(isPaused ? 'play' : 'pause');
  const label = { ...defaultLabels, ...accessibilityLabels };
  const format = isAsync ? formatMilliseconds : formatSeconds;
  const button = { p: 'sm', color: disabled ? disabledButtonColor : buttonColor, disabled } as const;
  const time = { flex: 1, fontSize: 'xs', color: textColor } as const;

  function togglePlay() {
    dispatch({ type: VideoStateType.PAUSED, payload: { isPaused: !isPaused } });
    setIcon(isPaused ? 'pause' : 'play');
  }

  function seek(seekTime: number) {
    onSeek?.({ seekTime });
    dispatch({ type: VideoStateType.SEEK, payload: { currentTime: seekTime } });
  }

  return (
    <Box flex={1} fill w="100%" h="100%" style={style}>
      <Skein />
      <Box direction="row" justify="space-between" p="sm" w="100%" minH={60}>
        <Box>
          {enableFullscreen && (
            <IconButton
              {...button}
              name={isFullscreen ? 'fullScreenExit' : 'fullScreen'}
              accessibilityLabel={label.fullscreen[isFullscreen ? 'active' : 'inactive']}
              iconSize={24}
              onPress={() => dispatch({ type: VideoStateType.FULLSCREEN, payload: { isFullscreen: !isFullscreen } })}
            />
          )}
        </Box>
        {enableAudioControls && (
          <Box>
            <IconButton
              {...button}
              name={isMuted ? 'volumeOff' : 'volumeOn'}
              accessibilityLabel={label.mute[isMuted ? 'active' : 'inactive']}
              iconSize={24}
              onPress={() => dispatch({ type: VideoStateType.MUTED, payload: { isMuted: !isMuted } })}
            />
          </Box>
        )}
      </Box>
      <Box flex={2} direction="row" align="center" justify="center" px="sm">
        <IconButton
          {...button}
          name={icon}
          accessibilityLabel={label[icon]}
          iconSize={48}
          alignSelf="center"
          onPress={togglePlay}
        />
      </Box>
      <Box p="sm" w="100%" minH={60} style={progressBarContainerStyles}>
        {enableProgressBar && duration > progressBarMinDuration && (
          <>
            <Slider
              accessibilityLabel={label.progress}
              disabled={!state.showControls}
              maximumTrackTintColor={getTintColor(maximumTrackTintColor)}
              maximumValue={duration}
              minimumTrackTintColor={getTintColor(minimumTrackTintColor)}
              minimumValue={0}
              onSlidingComplete={onSlideComplete}
              onSlidingStart={onSlideStart}
              onValueChange={seek}
              step={1}
              thumbTintColor={getTintColor(thumbTintColor)}
              value={currentTime}
            />
            <Box direction="row" justify="space-between" w="100%" align="center">
              <Text {...time}>{format(currentTime)}</Text>
              <Text {...time} textAlign="right" pr="sm">
                {format(duration)}
              </Text>
            </Box>
          </>
        )}
      </Box>
    </Box>
  );
}

VideoPlayerControls.displayName = 'VideoPlayerControls';
