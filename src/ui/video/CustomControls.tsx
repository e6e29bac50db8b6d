import { useEffect, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { SvgMarkup } from '@/platform/drawing';
import { StyleSheet, View } from '@/platform/ui';
import { Touchable, useIsScreenReaderOn } from '@/ui/controls';

/** Hides the controls after `hideAfter` milliseconds. Each call of `showControls` starts this time again. */
export function useVideoControls(hideAfter: number, startsShown: boolean) {
  const [visibility, setVisibility] = useState({ isShown: startsShown });
  useEffect(() => {
    if (!visibility.isShown) return;
    const timer = setTimeout(() => setVisibility({ isShown: false }), hideAfter);
    return () => clearTimeout(timer);
  }, [visibility, hideAfter]);
  return { isShowingControls: visibility.isShown, showControls: (isShown: boolean) => setVisibility({ isShown }) };
}

type Props = {
  enableAudioControls?: boolean;
  hideCustomControls?: boolean;
  isShowingControls: boolean;
  isMuted: boolean;
  isPaused: boolean;
  toggleAudio: () => void;
  togglePlay: () => void;
  /** Opens or closes the full screen. Without it, the video has no full-screen button. */
  fullScreen?: { isOpen: boolean; toggle: () => void };
};

export function CustomControls({ enableAudioControls = true, isMuted, isPaused, fullScreen, ...props }: Props) {
  const tr = useTr();
  // Screen reader users cannot bring the controls back with a tap on the video, so the controls stay.
  const isScreenReaderOn = useIsScreenReaderOn();
  if (!(props.isShowingControls || isScreenReaderOn) || props.hideCustomControls) return null;
  const PlayIcon = isPaused ? SvgRes.Play : SvgRes.Pause;
  const { CLOSE_BUTTON, FULL_SCREEN } = trKeys.ImageAltText;
  const SoundIcon = isMuted ? SvgRes.VolumeOff : SvgRes.VolumeOn;
  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      <View style={styles.play}>
        <Touchable role="button" aria-label={tr.string(trKeys.SvgRes.Play)} hitSlop={10} onPress={props.togglePlay}>
          <PlayIcon aria-hidden />
        </Touchable>
      </View>
      {enableAudioControls && (
        <Touchable
          role="button"
          aria-label={tr.string(trKeys.SvgRes.VolumeOn)}
          style={[styles.corner, styles.top]}
          onPress={props.toggleAudio}
        >
          <SoundIcon aria-hidden />
        </Touchable>
      )}
      {fullScreen && (
        <Touchable
          role="button"
          aria-label={tr.string(fullScreen.isOpen ? CLOSE_BUTTON : FULL_SCREEN)}
          style={[styles.corner, styles.bottom]}
          onPress={fullScreen.toggle}
        >
          <SvgMarkup
            aria-hidden
            width={24}
            height={24}
            xml={fullScreen.isOpen ? exitFullScreenSvg : enterFullScreenSvg}
          />
        </Touchable>
      )}
    </View>
  );
}

const createCornersSvg = (path: string) =>
  `<svg viewBox="0 0 24 24"><path d="${path}" fill="none" stroke="${palette.white}" stroke-width="2"/></svg>`;
const enterFullScreenSvg = createCornersSvg('M4 9V4h5M15 4h5v5M20 15v5h-5M9 20H4v-5');
const exitFullScreenSvg = createCornersSvg('M9 4v5H4M20 9h-5V4M15 20v-5h5M4 15h5v5');

const styles = StyleSheet.create({
  layer: { backgroundColor: palette.translucentBlack, pointerEvents: 'box-none' },
  play: { position: 'absolute', top: '40%', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  corner: { position: 'absolute', right: 10, width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  top: { top: 10 },
  bottom: { bottom: 10 },
});
