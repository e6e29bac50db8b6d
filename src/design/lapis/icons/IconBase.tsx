import pick from 'lodash/pick';
import { Image, type ImageProps, type ImageSourcePropType, type ImageStyle, type ViewStyle } from '@/platform/ui';
import type { DrawingProps } from '../../resources/drawing';
import { imageProps, svgProps } from '../styles/props';
import { getColor } from '../theme/getColor';
import { useTheme } from '../theme/ThemeProvider';
import { type IconName, icons } from './glyphs';
import { getIconDimensions, type IconStyleProps } from './iconStyle';

type NameProps = { name?: IconName };

/** A picture that replaces an icon. */
export const ImageIcon = ({ name, ...props }: ImageProps & NameProps) => (
  <Image resizeMode="contain" {...props} accessibilityLabel={props.accessibilityLabel ?? name} />
);

/** Draws nothing if there is no icon with this name. */
export function SvgIcon({ name, ...props }: DrawingProps & NameProps) {
  const Glyph = name && icons[name];
  return Glyph ? <Glyph {...props} accessibilityLabel={props.accessibilityLabel ?? name} /> : null;
}

type Props = NameProps &
  Pick<IconStyleProps, 'color' | 'w' | 'h' | 'size'> & {
    'aria-hidden'?: boolean;
    accessibilityLabel?: string;
    source?: ImageSourcePropType;
    style?: ViewStyle & ImageStyle;
    styles?: { icon: ViewStyle; image: ImageStyle };
  };

export function IconBase({ name, source, styles, color = 'default', style, ...props }: Props) {
  const { theme } = useTheme();
  const size = getIconDimensions(props, theme);
  if (source)
    return (
      <ImageIcon {...pick(props, imageProps)} name={name} source={source} style={[size, styles?.image ?? style]} />
    );
  const resolvedColor = getColor(color);
  return (
    <SvgIcon
      {...pick(props, svgProps)}
      {...size}
      name={name}
      style={styles?.icon ?? style}
      color={resolvedColor}
      stroke={resolvedColor}
    />
  );
}
