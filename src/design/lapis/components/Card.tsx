import omit from 'lodash/omit';
import type { ComponentProps } from 'react';
import { type ImageProps, type ImageStyle, View, type ViewProps } from '@/platform/ui';
import { generateBackgroundStyles, omitStyleProps } from '../styles/generators';
import { type ColorMode, type ColorVariant, type StateProps, themeStateProps } from '../theme/lists';
import { ThemeColorProvider, useChildTheme } from '../theme/ThemeProvider';
import { defaultBoxStyles } from './Box';
import { cardStyle, type SurfaceStyle } from './cardStyle';
import { PictureView } from './PictureView';

type BackgroundVideo = ComponentProps<typeof import('../video/VideoBackground').VideoBackground>;

export const defaultCardStyles = {
  ...defaultBoxStyles,
  variant: 'inherit',
  rounded: 'none',
  shadow: 'none',
  bgMode: 'cover',
  borderStyle: 'solid',
} as const;

/** Props that only videos support. They are removed if the card shows a picture. */
export const cardVideoProps = [
  'controls',
  'enableAudioControls',
  'ignoreSilentSwitch',
  'muted',
  'paused',
  'poster',
  'posterResizeMode',
  'rate',
  'repeat',
  'videoSource',
  'videoUrl',
  'volume',
];

export type CardProps = SurfaceStyle &
  StateProps &
  ViewProps & {
    mediaProps?: Partial<ImageProps> & Partial<BackgroundVideo>;
    mode?: ColorMode;
    paused?: boolean;
    variant?: ColorVariant | 'inherit';
    videoSource?: BackgroundVideo['source'];
    videoUrl?: string;
  };

/** A surface with its own colours. It is light by default, even inside a dark theme. */
export function Card({ children, mediaProps, mode = 'light', ...props }: CardProps) {
  const child = useChildTheme({ mode, variant: props.variant });
  const all = { ...defaultCardStyles, ...props };
  const style = cardStyle(child.theme, all);
  const rest = omitStyleProps(all, [...themeStateProps, 'variant', 'paused', 'videoSource', 'videoUrl']);

  const content = () => {
    const { bgImg, paused, videoSource, videoUrl } = props;
    if (bgImg && !videoUrl) {
      const { source, resizeMode } = generateBackgroundStyles(all);
      return (
        <PictureView
          {...rest}
          style={style.box}
          imageProps={{ resizeMode, ...omit(mediaProps, cardVideoProps), source }}
          imageStyle={style.image as ImageStyle}
        >
          {children}
        </PictureView>
      );
    }
    if (!videoUrl && !videoSource)
      return (
        <View {...rest} style={style.box}>
          {children}
        </View>
      );
    // Loaded only when needed, because most cards have no video.
    const { VideoBackground } = require('../video/VideoBackground') as typeof import('../video/VideoBackground');
    return (
      <VideoBackground {...all} {...mediaProps} source={videoSource ?? { uri: videoUrl ?? '' }} paused={paused}>
        {children}
      </VideoBackground>
    );
  };

  return (
    <ThemeColorProvider mode={child.mode} variant={child.variant}>
      {content()}
    </ThemeColorProvider>
  );
}
