import type { VideoPlayer } from 'expo-video';

export const play = (player: VideoPlayer): void => player.play();
