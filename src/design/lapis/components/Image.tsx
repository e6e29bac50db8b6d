import get from 'lodash/get';
import isPlainObject from 'lodash/isPlainObject';
import type { ReactNode } from 'react';
import {
  type ImageProps,
  type ImageSourcePropType,
  type ImageStyle,
  Image as PlatformImage,
  StyleSheet,
  type ViewStyle,
} from '@/platform/ui';
import {
  generateBorderStyles,
  generateDimensionalStyles,
  generateFlexStyles,
  generatePositionStyle,
  generateRoundedStyles,
  generateShadowStyle,
  generateSpacingStyles,
  omitStyleProps,
} from '../styles/generators';
import type { StyleProps } from '../styles/props';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';
import { PictureView } from './PictureView';

type Props = Omit<StyleProps, 'bgMode'> & Partial<Omit<ImageProps, 'children'>> & { children?: ReactNode };

const imageStyle = (theme: ResolvedTheme, props: Props): ViewStyle => ({
  zIndex: props.zIndex,
  ...generateFlexStyles(props),
  ...generateDimensionalStyles(props),
  ...generatePositionStyle(props),
  ...generateShadowStyle(props, theme),
  ...generateSpacingStyles(props, theme.spacing),
  ...generateBorderStyles(props),
  ...generateRoundedStyles(props, theme.borderRadius),
  // `bg` is a colour, or a path in the theme such as "color.card.active.bg".
  ...(props.bg && { backgroundColor: get(theme, props.bg) ?? props.bg }),
  ...(StyleSheet.flatten(props.style) as ViewStyle),
  ...(props.fill && StyleSheet.absoluteFill),
});

/**
 * `bgImg` overrides `source`: a URL replaces only the `uri` of the source, and a packaged picture replaces all of it.
 */
function getSource({ bgImg, source }: Props): ImageSourcePropType | undefined {
  if (typeof bgImg !== 'string') return bgImg ?? source;
  return { ...(isPlainObject(source) && (source as object)), uri: bgImg };
}

export function Image({ children, ...props }: Props) {
  const { theme } = useTheme();
  const [source, style] = [getSource(props), imageStyle(theme, props)];
  const rest = omitStyleProps(props);
  if (!children) return <PlatformImage {...rest} source={source} style={style as ImageStyle} />;
  const { testID, onLayout, ...imageProps } = rest;
  const rounded = generateRoundedStyles(props, theme.borderRadius) as ImageStyle;
  return (
    <PictureView {...{ testID, onLayout, style }} imageProps={{ ...imageProps, source }} imageStyle={rounded}>
      {children}
    </PictureView>
  );
}
