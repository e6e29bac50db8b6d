// Must be imported first: in browsers, it creates the classes that expo-video extends while it loads.
import 'expo-modules-core';
import { useVideoPlayer, type VideoPlayer, VideoView } from 'expo-video';
import { type ComponentProps, type Ref, use, useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';
import { Image, StyleSheet, View, type ViewProps } from 'react-native';
import { appState } from '@/platform/device';
import { toPhoneUrl } from '@/platform/device/phoneUrls';
import { InFrontContext } from '@/platform/ui/inFront';
import { play } from './play';

export type VideoHandle = { seek(seconds: number): void };

export type VideoProps = ViewProps & {
  /** The URL of a film, or a film that is part of the app. */
  source: { uri: string } | number;
  /** The URL of an image that is shown until the film starts, and if the film cannot be played. */
  poster?: string;
  paused?: boolean;
  muted?: boolean;
  repeat?: boolean;
  controls?: boolean;
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'none';
  volume?: number;
  rate?: number;
  onLoad?: (film: { duration: number }) => void;
  onProgress?: (progress: { currentTime: number; playableDuration: number }) => void;
  /** The rate is 0 while the film is paused. */
  onPlaybackRateChange?: (event: { playbackRate: number }) => void;
  onEnd?: () => void;
  onError?: (error: { message: string }) => void;
  ref?: Ref<VideoHandle>;
};

/** A film that does not stop the sound of other apps. */
export function Video(props: VideoProps) {
  const { source, poster, muted = false, repeat = false, controls = false } = props;
  const { resizeMode = 'contain', volume = 1, rate = 1, ref, style, testID, accessibilityLabel } = props;
  // A film that repeats without sound is only decoration. It must not use mobile data while another screen covers it.
  const isDecoration = repeat && muted;
  const isInFront = use(InFrontContext);
  const paused = props.paused || (isDecoration && !isInFront);
  // A film that is part of the app is a number on phones and a string in browsers.
  const film = typeof source === 'object' && source.uri ? { uri: toPhoneUrl(source.uri) } : source;
  const player = useVideoPlayer(film, (created) => {
    created.audioMixingMode = 'mixWithOthers';
    created.timeUpdateEventInterval = 0.25;
    // A decoration must not keep the phone's screen on without end.
    if (isDecoration) created.keepScreenOnWhilePlaying = false;
  });
  // The player whose first frame is visible. Until then the poster is shown. Each film has its own player, so a new
  // film starts with its poster.
  const [startedPlayer, setStartedPlayer] = useState<VideoPlayer>();
  const callHandler = useEffectEvent(
    <Name extends VideoEventName>(name: Name, event: Parameters<NonNullable<VideoProps[Name]>>[0]) => {
      // The shopper has not paused a film that another screen covers, so it must continue afterwards.
      if (name === 'onPlaybackRateChange' && paused && !props.paused) return;
      (props[name] as ((event: unknown) => void) | undefined)?.(event);
    },
  );

  useImperativeHandle(ref, () => ({ seek: (seconds) => changePlayer(player, { currentTime: seconds || 0 }) }));
  useEffect(() => {
    changePlayer(player, { muted, loop: repeat, volume, playbackRate: rate });
  }, [player, muted, repeat, volume, rate]);
  useEffect(() => {
    if (paused) player.pause();
    else play(player);
  }, [player, paused]);
  useEffect(() => {
    let isLoaded = false;
    const subs = [
      player.addListener('timeUpdate', ({ currentTime, bufferedPosition }) => {
        if (currentTime > 0) setStartedPlayer(player);
        // A live stream has no duration, so the length of the loaded part is reported instead.
        const length = Number.isFinite(player.duration) && player.duration > 0 ? player.duration : bufferedPosition;
        callHandler('onProgress', { currentTime, playableDuration: length });
      }),
      player.addListener('playingChange', ({ isPlaying }) =>
        callHandler('onPlaybackRateChange', { playbackRate: isPlaying ? player.playbackRate : 0 }),
      ),
      player.addListener('playToEnd', () => callHandler('onEnd', undefined)),
      player.addListener('statusChange', ({ status, error }) => {
        // "readyToPlay" is reported again each time the film had to wait for more data, but `onLoad` is called only
        // once.
        if (status === 'readyToPlay' && !isLoaded) {
          isLoaded = true;
          callHandler('onLoad', { duration: player.duration });
        }
        if (status !== 'error') return;
        setStartedPlayer(undefined);
        callHandler('onError', { message: error?.message ?? 'The film cannot be played.' });
      }),
    ];
    return () => {
      for (const sub of subs) sub.remove();
    };
  }, [player]);

  const resumeIfMuted = useEffectEvent(() => {
    // A film with sound stays paused, because the shopper does not expect sound when returning to the app. `paused` does
    // not matter here, because the page may have set it when the phone stopped the film.
    if (muted && isInFront) play(player);
  });
  // Phones stop a film when the app goes to the background, and do not start it again when the shopper returns. This
  // effect starts it again.
  useEffect(() => {
    let stoppedAt = 0;
    let wasPlaying = false;
    const subs = [
      player.addListener('playingChange', ({ isPlaying }) => {
        stoppedAt = isPlaying ? Number.POSITIVE_INFINITY : Date.now();
      }),
      appState.onChange((status) => {
        if (status === 'active' && wasPlaying) resumeIfMuted();
        // Some phones stop the film shortly before they report that the app is in the background. So a film that
        // stopped less than 500 ms before this report continues when the shopper returns.
        wasPlaying = status === 'background' && Date.now() - stoppedAt < 500;
      }),
    ];
    return () => {
      for (const sub of subs) sub.remove();
    };
  }, [player]);

  return (
    <View style={[styles.frame, style]} testID={testID} accessibilityLabel={accessibilityLabel}>
      <VideoView
        player={player as ComponentProps<typeof VideoView>['player']}
        style={styles.film}
        nativeControls={controls}
        contentFit={contentFits[resizeMode]}
      />
      {poster && startedPlayer !== player && (
        <Image source={{ uri: poster }} style={[StyleSheet.absoluteFill, styles.poster]} resizeMode={resizeMode} />
      )}
    </View>
  );
}

type VideoEventName = 'onLoad' | 'onProgress' | 'onPlaybackRateChange' | 'onEnd' | 'onError';

const changePlayer = (player: VideoPlayer, settings: Partial<VideoPlayer>) => Object.assign(player, settings);
const contentFits = { cover: 'cover', contain: 'contain', stretch: 'fill', none: 'contain' } as const;
const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  // Without this size, browsers would show a film in its original size.
  film: { position: 'absolute', width: '100%', height: '100%' },
  poster: { pointerEvents: 'none' },
});
