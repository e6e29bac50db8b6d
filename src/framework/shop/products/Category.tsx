import type { ReactNode } from 'react';
import {
  type AccessibilityRole,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableHighlight,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { TouchableHighlightLink } from '../../TouchableHighlightLink';

/** `Own` has additional props of the caller, such as the category's id. `onPress` receives them, too. */
type PressableProps<Own, Props> = Own & Props & { onPress?: (category: Own & Props) => void };

type CategoryProps = {
  title?: string;
  image?: ImageSourcePropType;
  showImage?: boolean;
  underlayColor?: string;
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  titleStyle?: StyleProp<TextStyle>;
};

const pressedColor = '#eee';

/** A category as a tile, with its picture above its name. */
export function CategoryBox<Own extends object>(props: PressableProps<Own, CategoryProps>) {
  const { title, image, showImage = true, onPress } = props;
  return (
    <TouchableHighlight
      accessibilityRole="imagebutton"
      onPress={() => onPress?.(props)}
      style={[styles.box, props.style]}
      underlayColor={props.underlayColor ?? pressedColor}
    >
      <View style={styles.column}>
        {image && showImage && <Image source={image} style={props.imageStyle} />}
        <Text style={[styles.title, props.titleStyle]}>{title}</Text>
      </View>
    </TouchableHighlight>
  );
}

type CategoryLineProps = CategoryProps & {
  accessorySrc?: ImageSourcePropType;
  showAccessory?: boolean;
  accessoryStyle?: StyleProp<ImageStyle>;
  renderAccessory?: () => ReactNode;
  href?: string;
  accessibilityLabel?: string;
  accessibilityRole?: AccessibilityRole;
};

/** A category as a row of a list. */
export function CategoryLine<Own extends object>(props: PressableProps<Own, CategoryLineProps>) {
  const { title, image, showImage = true, accessorySrc, showAccessory = true, onPress } = props;
  return (
    <TouchableHighlightLink
      accessibilityLabel={props.accessibilityLabel ?? title}
      accessibilityRole={props.accessibilityRole ?? 'link'}
      href={props.href}
      onPress={() => onPress?.(props)}
      style={[styles.box, styles.line, props.style]}
      underlayColor={props.underlayColor ?? pressedColor}
    >
      <View style={styles.row}>
        {image && showImage && <Image source={image} style={props.imageStyle} />}
        <Text style={[styles.title, styles.lineTitle, props.titleStyle]}>{title}</Text>
        {accessorySrc && showAccessory && (
          <Image resizeMode="contain" source={accessorySrc} style={props.accessoryStyle} />
        )}
        {props.renderAccessory?.()}
      </View>
    </TouchableHighlightLink>
  );
}

const styles = StyleSheet.create({
  box: { padding: 10, backgroundColor: 'white' },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: '#cdcdcd' },
  column: { alignItems: 'center' },
  row: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: 15, fontWeight: '500' },
  lineTitle: { flex: 1, paddingLeft: 10 },
});
