import { type ImageSourcePropType, View, type ViewProps } from '@/platform/ui';
import { omitStyleProps } from '../styles/generators';
import { resolveColorFromProps } from '../theme/state';
import { useTheme } from '../theme/ThemeProvider';
import type { IconName } from './glyphs';
import { IconBase } from './IconBase';
import { getStyle, type IconStyleProps } from './iconStyle';

/** Default props that callers can pass to `Icon`. The component does not apply them by itself. */
export const defaultIconProps = {
  color: 'default',
  direction: 'column',
  wrap: 'nowrap',
  position: 'relative',
  pointerEvents: 'auto',
  size: 'default',
} as const;

type Props = Omit<ViewProps, 'style'> &
  IconStyleProps & {
    accent?: boolean;
    muted?: boolean;
    name?: IconName;
    /** A picture that replaces the icon. */
    source?: ImageSourcePropType;
  };

const ownPropNames = [
  'accent',
  'block',
  'borderless',
  'disabled',
  'iconSize',
  'inline',
  'mode',
  'muted',
  'size',
  'variant',
] as const;

/** An icon or a small picture in a box that accepts style props. */
export function Icon({ accessibilityLabel, name, source, ...props }: Props) {
  const { theme } = useTheme();
  const styles = getStyle(theme, props);
  return (
    <View {...omitStyleProps(props, ownPropNames)} style={styles.container}>
      <IconBase
        accessibilityLabel={accessibilityLabel}
        aria-hidden={props['aria-hidden']}
        color={resolveColorFromProps(props, theme)}
        name={name}
        size={props.size}
        source={source}
        styles={styles}
      />
    </View>
  );
}
