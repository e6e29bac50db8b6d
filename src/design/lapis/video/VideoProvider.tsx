import { createContext, type Dispatch, type ReactNode, useContext, useReducer } from 'react';
import { reduceVideo, type VideoAction, type VideoState } from './videoState';

/** Empty outside every provider. */
export const VideoContext = createContext({} as { state: VideoState; dispatch: Dispatch<VideoAction> });

/** Keeps the state of one film. The properties are only what it begins with. */
export function VideoProvider({ children, ...initial }: VideoState & { children?: ReactNode }) {
  const [state, dispatch] = useReducer(reduceVideo, initial);
  return <VideoContext value={{ state, dispatch }}>{children}</VideoContext>;
}

export const useVideoContext = () => useContext(VideoContext);
