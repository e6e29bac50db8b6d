import { VideoPlayer, type VideoPlayerProps } from './VideoPlayer';
import { VideoProvider } from './VideoProvider';

type Props = VideoPlayerProps & {
  /** Despite its name, this is the initial full-screen state. If true, the button offers to leave the full screen. */
  allowFullscreen?: boolean;
  /** The start position, in seconds. */
  currentTime?: number;
};

/** A video that keeps its own state. It is muted by default. */
export function Video({ allowFullscreen, currentTime, muted = true, paused, repeat, ...props }: Props) {
  return (
    <VideoProvider
      currentTime={currentTime}
      isFullscreen={allowFullscreen}
      isLooping={repeat}
      isMuted={muted}
      isPaused={paused}
      showControls={false}
    >
      <VideoPlayer ignoreSilentSwitch="obey" rate={1} {...props} />
    </VideoProvider>
  );
}

Video.displayName = 'LapisVideo';
