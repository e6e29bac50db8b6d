import { createContext, type Dispatch, type ReactNode, useContext, useReducer } from 'react';
import { reduceVideoState, type VideoAction, type VideoState } from './videoState';

/** The context is empty outside a `VideoProvider`. */
export const VideoContext = createContext({} as { state: VideoState; dispatch: Dispatch<VideoAction> });

/** Keeps the state of one video. The props only set the initial state. */
export function VideoProvider({ children, ...initial }: VideoState & { children?: ReactNode }) {
  const [state, dispatch] = useReducer(reduceVideoState, initial);
  return <VideoContext value={{ state, dispatch }}>{children}</VideoContext>;
}

export const useVideoContext = () => useContext(VideoContext);
