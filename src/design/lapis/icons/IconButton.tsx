import { type ImageSourcePropType, Pressable, type PressableProps } from '@/platform/ui';
import { omitStyleProps } from '../styles/generators';
import { type StateProps, themeStateProps } from '../theme/lists';
import { useThemeState } from '../theme/state';
import { useTheme } from '../theme/ThemeProvider';
import type { IconName } from './glyphs';
import { IconBase } from './IconBase';
import { getStyle, type IconStyleProps } from './iconStyle';

type Props = Omit<PressableProps, 'children' | 'disabled' | 'style'> &
  IconStyleProps &
  StateProps & {
    iconHeight?: number;
    iconWidth?: number;
    name?: IconName;
    /** A picture that replaces the icon. */
    source?: ImageSourcePropType;
  };

const ownPropNames = [
  ...themeStateProps,
  ...(['block', 'borderless', 'iconHeight', 'iconSize', 'iconWidth', 'inline', 'mode', 'size', 'variant'] as const),
];

/** A button that consists of an icon. With `variant`, it has the colours of the other buttons of this variant. */
export function IconButton({ accessibilityLabel = 'Icon Button', name, onPress, source, ...props }: Props) {
  const { theme } = useTheme();
  const colors = useThemeState('button', theme, props);
  const look = props.variant ? { ...props, bg: colors?.bg, borderColor: colors?.border } : props;
  const styles = getStyle(theme, look);
  return (
    <Pressable
      accessibilityRole="button"
      {...omitStyleProps(props, ownPropNames)}
      accessibilityLabel={accessibilityLabel}
      disabled={props.disabled}
      onPress={props.disabled ? undefined : onPress}
      style={[styles.container, styles.button]}
    >
      <IconBase
        aria-hidden
        color={props.variant ? colors?.fg : props.color}
        h={props.iconHeight}
        name={name}
        size={props.iconSize}
        source={source}
        styles={styles}
        w={props.iconWidth}
      />
    </Pressable>
  );
}
