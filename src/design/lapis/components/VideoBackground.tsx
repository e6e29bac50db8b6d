import type { ComponentProps } from 'react';
import { View, type ViewProps } from '@/platform/ui';
import { Video } from '@/platform/video';
import { generateBackgroundStyles } from '../styles/generators';
import { useTheme } from '../theme/ThemeProvider';
import { hasChildren } from '../utilities/values';
import { Box } from './Box';
import { type SurfaceStyle, videoBackgroundStyle } from './cardStyle';

type VideoProps = ComponentProps<typeof Video>;
type Props = SurfaceStyle &
  Pick<ViewProps, 'children' | 'onLayout' | 'testID'> &
  Partial<Pick<VideoProps, 'muted' | 'paused' | 'repeat'>> & { source: VideoProps['source'] };

/** A silent film that runs again and again behind the children. */
export function VideoBackground({ children, muted = true, paused = false, repeat = true, source, ...props }: Props) {
  const { theme } = useTheme();
  const styles = videoBackgroundStyle(theme, props);
  const { source: picture, resizeMode: mode = 'cover' } = generateBackgroundStyles(props);
  // A film is never repeated or left as small as it is.
  const resizeMode = mode === 'center' || mode === 'repeat' ? 'cover' : mode;
  const poster = picture && typeof picture === 'object' && 'uri' in picture ? picture.uri : undefined;
  const isPlayable = typeof source === 'number' || Boolean(source?.uri);
  return (
    <View onLayout={props.onLayout} testID={props.testID} style={styles.container}>
      {isPlayable && <Video {...{ muted, paused, repeat, source, poster, resizeMode }} style={styles.video} />}
      {hasChildren(children) && (
        <Box fill align="stretch" zIndex={1} w={props.w} h={props.h} flex={props.flex}>
          {children}
        </Box>
      )}
    </View>
  );
}
