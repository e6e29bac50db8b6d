import type { VideoPlayer } from 'expo-video';

/**
 * Browsers refuse to play if the film is missing, if it is paused again at once, or if it has sound and the shopper has
 * not touched the page yet. The player does not catch these errors. They are ignored here, because the player's events
 * report the result.
 */
export function play(player: VideoPlayer): void {
  const { _mountedVideos: films } = player as VideoPlayer & { _mountedVideos: Set<HTMLVideoElement> };
  for (const film of films) film.play().catch(() => {});
}
