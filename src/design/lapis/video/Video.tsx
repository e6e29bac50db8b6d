import { VideoPlayer, type VideoPlayerProps } from './VideoPlayer';
import { VideoProvider } from './VideoProvider';

type Props = VideoPlayerProps & {
  /** Begins with the button that leads out of the full screen. */
  allowFullscreen?: boolean;
  /** Where it begins, in seconds. */
  currentTime?: number;
};

/** A film that keeps its own state. It starts without sound. */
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
