export type VideoState = {
  /** In seconds. `VideoAsync` sets a share of the duration instead, from 0 to 1. */
  currentTime?: number;
  isFullscreen?: boolean;
  isLooping?: boolean;
  isMuted?: boolean;
  isPaused?: boolean;
  showControls?: boolean;
  isLoading?: boolean;
  isLoaded?: boolean;
  isEnd?: boolean;
};

export const VideoStateType = {
  FULLSCREEN: 'FULLSCREEN',
  LOADING: 'LOADING',
  LOADED: 'LOADED',
  LOOPING: 'LOOPING',
  MUTED: 'MUTED',
  PAUSED: 'PAUSED',
  TOGGLE_CONTROLS: 'TOGGLE_CONTROLS',
  PROGRESS: 'PROGRESS',
  SEEK: 'SEEK',
  END: 'END',
} as const;

export type VideoAction = { type: keyof typeof VideoStateType; payload?: VideoState };

export function reduceVideoState(state: VideoState, { type, payload }: VideoAction): VideoState {
  if (!Object.hasOwn(VideoStateType, type)) throw new Error(`Unhandled action type: ${type}`);
  return { ...state, ...(type === VideoStateType.LOADED && { isLoaded: true }), ...payload };
}
