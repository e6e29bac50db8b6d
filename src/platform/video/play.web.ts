import type { VideoPlayer } from 'expo-video';

/**
 * The browser refuses to play when the film is missing, paused again at once, or loud before anybody has touched the
 * page. The player leaves that unhandled; its events tell what came of it.
 */
export function play(player: VideoPlayer): void {
  const { _mountedVideos: films } = player as VideoPlayer & { _mountedVideos: Set<HTMLVideoElement> };
  for (const film of films) film.play().catch(() => {});
}
