import pick from 'lodash/pick';
import { View, type ViewProps } from '@/platform/ui';
import { Box } from '../components/Box';
import { type SurfaceStyle, videoBackgroundStyle } from '../components/cardStyle';
import { generateBackgroundStyles, omitStyleProps } from '../styles/generators';
import { flexProps, paddingProps, rnViewProps } from '../styles/props';
import { useTheme } from '../theme/ThemeProvider';
import { hasChildren } from '../utilities/values';
import { Video } from './Video';
import type { VideoPlayerProps } from './VideoPlayer';

type Props = SurfaceStyle &
  Omit<VideoPlayerProps, keyof SurfaceStyle | 'children' | 'resizeMode' | 'poster' | 'source'> &
  Pick<ViewProps, 'children'> & { source?: VideoPlayerProps['source'] };

/** A video behind the children. By default, it is muted and repeats. */
export function VideoBackground({ children, controls = true, paused, source, ...props }: Props) {
  const { theme } = useTheme();
  const styles = videoBackgroundStyle(theme, props);
  const { source: picture, resizeMode: mode = 'cover' } = generateBackgroundStyles(props);
  // These two modes exist only for pictures, so videos use "cover" instead.
  const resizeMode = mode === 'center' || mode === 'repeat' ? 'cover' : mode;
  const poster = picture && typeof picture === 'object' && 'uri' in picture ? picture.uri : undefined;
  // The source of a packaged video is a number on phones, and a string in browsers.
  const isPlayable = typeof source === 'object' ? Boolean(source.uri) : Boolean(source);
  const hasContent = hasChildren(children);
  return (
    <View {...pick(props, rnViewProps)} style={styles.container}>
      {source && isPlayable && (
        <Video
          repeat
          muted
          {...omitStyleProps(props, rnViewProps)}
          {...{ paused, poster, resizeMode, source }}
          // The children cover the video, so its controls could not be pressed.
          controls={controls && !hasContent}
          style={styles.video}
        />
      )}
      {hasContent && (
        // This box is as large as the container, which already has the size and the margins from the props.
        <Box align="stretch" zIndex={1} {...pick(props, [...flexProps, ...paddingProps])} fill w="100%" h="100%">
          {children}
        </Box>
      )}
    </View>
  );
}

VideoBackground.displayName = 'VideoBackground';
