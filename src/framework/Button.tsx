import upperFirst from 'lodash/upperFirst';
import { useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type Insets,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Loading } from './Loading';
import { border, type Palette, type PaletteKey, padding, palette as standard } from './palette';
import { darken } from './shades';

type Size = 'small' | 'medium' | 'large';

export type ButtonProps = {
  title?: string;
  dynamicTitleStates?: string[];
  selectedTitleState?: number;
  color?: PaletteKey;
  /** Only the initial value is used; later changes are ignored. */
  palette?: Palette;
  size?: Size;
  /** Draws an outline instead of a filled background. */
  light?: boolean;
  /** Shows only the label, without a background or an outline. */
  link?: boolean;
  full?: boolean;
  loading?: boolean;
  icon?: ImageSourcePropType;
  iconStyle?: StyleProp<ImageStyle>;
  titleStyle?: StyleProp<TextStyle>;
  viewStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  underlayColor?: string;
  disabled?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  hitSlop?: Insets | number;
  accessibilityLabel?: string;
};

export function Button(props: ButtonProps) {
  const { title, dynamicTitleStates, selectedTitleState, color = 'primary', size = 'medium', light, link } = props;
  const [palette] = useState(props.palette ?? standard);
  const ink = palette[color];
  const isBare = light || link;
  const pressedFace = { backgroundColor: props.underlayColor ?? darken(ink, 15) };
  const label =
    dynamicTitleStates && selectedTitleState !== undefined && selectedTitleState < dynamicTitleStates.length
      ? dynamicTitleStates[selectedTitleState]
      : title;
  const textColor = isBare ? ink : palette[`on${upperFirst(color) as Capitalize<PaletteKey>}`];
  return (
    <Pressable
      accessibilityLabel={props.accessibilityLabel ?? title}
      accessibilityRole="button"
      disabled={props.disabled}
      hitSlop={props.hitSlop}
      onLongPress={props.onLongPress}
      onPress={props.onPress}
      style={({ pressed }) => [
        styles.container,
        // A minimum height would win over a smaller height of the caller.
        StyleSheet.flatten(props.style)?.height === undefined && stylesSize[size],
        {
          backgroundColor: isBare ? 'transparent' : ink,
          borderColor: light ? ink : undefined,
          borderWidth: light ? border.width : 0,
        },
        props.full && styles.full,
        props.style,
        pressed && pressedFace,
      ]}
    >
      <View style={styles.buttonInner}>
        {props.loading ? (
          <Loading />
        ) : (
          <View style={[styles.buttonView, props.viewStyle]}>
            {props.icon && <Image source={props.icon} style={[styles.icon, props.iconStyle]} />}
            <Text style={[styles.text, stylesTextSize[size], { color: textColor }, props.titleStyle]}>{label}</Text>
          </View>
        )}
      </View>
    </Pressable>
  );
}

const row = { flexGrow: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' } as const;
const styles = StyleSheet.create({
  container: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: padding.base,
    borderRadius: border.radius,
  },
  buttonInner: row,
  buttonView: row,
  text: { textAlign: 'center' },
  icon: { marginRight: 5 },
  full: { width: '100%' },
});
// Minimum heights, so that the button grows with the phone's text size.
const stylesSize = StyleSheet.create({
  large: { minHeight: 48 },
  medium: { minHeight: 38 },
  small: { minHeight: 28 },
});
const stylesTextSize = StyleSheet.create({
  large: { fontSize: 18 },
  medium: { fontSize: 14 },
  small: { fontSize: 12 },
});
