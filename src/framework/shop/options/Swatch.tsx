import { memo, type ReactNode } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  selectedProps,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';

const viewStyleNames = [
  'colorContainerStyle',
  'selectedColorContainerStyle',
  'disabledColorContainerStyle',
  'colorStyle',
  'selectedColorStyle',
  'disabledColorStyle',
  'textContainerStyle',
  'selectedTextContainerStyle',
  'disabledTextContainerStyle',
  'imageContainerStyle',
  'selectedImageContainerStyle',
  'disabledImageContainerStyle',
] as const;
const textStyleNames = ['textStyle', 'selectedTextStyle', 'disabledTextStyle'] as const;
const imageStyleNames = ['imageStyle', 'selectedImageStyle', 'disabledImageStyle'] as const;

/** The names of the styles that `Swatches` passes to each `Swatch`. */
export const swatchStyleNames = [...viewStyleNames, ...textStyleNames, ...imageStyleNames];

export type SwatchStyles = { [name in (typeof viewStyleNames)[number]]?: StyleProp<ViewStyle> } & {
  [name in (typeof textStyleNames)[number]]?: StyleProp<TextStyle>;
} & { [name in (typeof imageStyleNames)[number]]?: StyleProp<ImageStyle> };

export type SwatchProps = SwatchStyles & {
  value?: string;
  /** Shown instead of the value. */
  name?: string;
  /** A colour, or the picture of a pattern. */
  swatch?: string | ImageSourcePropType;
  /** `color` and `image` are deprecated: use `swatch` instead. */
  color?: string;
  image?: ImageSourcePropType;
  available?: boolean;
  index?: number;
  selected?: boolean;
  disabled?: boolean;
  onSelect?: (swatch: SwatchProps) => void;
  render?: (swatch: SwatchProps) => ReactNode;
};

/** One value of a product option. It is memoized, so that a selection does not redraw the whole row. */
export const Swatch = memo(function Swatch(props: SwatchProps) {
  const { render, color, image, swatch, value } = props;
  if (render) return render(props);
  if (color) return <ColorSwatch swatch={props} color={color} />;
  const picture = image ?? (typeof swatch === 'string' ? undefined : swatch);
  if (picture) return <PictureSwatch swatch={props} picture={picture} />;
  if (typeof swatch === 'string' && swatch) return <ColorSwatch swatch={props} color={swatch} />;
  return value ? <TextSwatch swatch={props} /> : null;
});

type SwatchButtonProps = { swatch: SwatchProps; style: StyleProp<ViewStyle>; children: ReactNode };

const SwatchButton = ({ swatch, style, children }: SwatchButtonProps) => (
  <TouchableOpacity
    accessibilityLabel={swatch.name ?? swatch.value}
    accessibilityRole="button"
    {...selectedProps(swatch.selected === true)}
    disabled={swatch.disabled}
    hitSlop={5}
    onPress={() => swatch.onSelect?.(swatch)}
    style={style}
  >
    {children}
  </TouchableOpacity>
);

const ColorSwatch = ({ swatch: props, color }: { swatch: SwatchProps; color: string }) => (
  <SwatchButton
    swatch={props}
    style={[
      style.colorContainerItem,
      props.colorContainerStyle,
      props.selected && [style.selectedColorContainerItem, props.selectedColorContainerStyle],
      props.disabled && props.disabledColorContainerStyle,
    ]}
  >
    <View
      style={[
        style.colorItem,
        props.colorStyle,
        props.selected && props.selectedColorStyle,
        props.disabled && props.disabledColorStyle,
        { backgroundColor: color },
      ]}
    />
  </SwatchButton>
);

const PictureSwatch = ({ swatch: props, picture }: { swatch: SwatchProps; picture: ImageSourcePropType }) => (
  <SwatchButton
    swatch={props}
    style={[
      style.imageContainerItem,
      props.imageContainerStyle,
      props.selected && [style.selectedImageContainerItem, props.selectedImageContainerStyle],
      props.disabled && props.disabledImageContainerStyle,
    ]}
  >
    <Image
      source={picture}
      style={[
        style.imageItem,
        props.selected && style.selectedImageItem,
        props.imageStyle,
        props.selected && props.selectedImageStyle,
        props.disabled && props.disabledImageStyle,
      ]}
    />
  </SwatchButton>
);

const TextSwatch = ({ swatch: props }: { swatch: SwatchProps }) => (
  <SwatchButton
    swatch={props}
    style={[
      style.textContainerItem,
      props.textContainerStyle,
      props.selected && [style.selectedTextContainerItem, props.selectedTextContainerStyle],
      props.disabled && props.disabledTextContainerStyle,
    ]}
  >
    <Text
      style={[
        style.textItem,
        props.textStyle,
        props.selected && props.selectedTextStyle,
        props.disabled && props.disabledTextStyle,
      ]}
    >
      {props.name ?? props.value}
    </Text>
  </SwatchButton>
);

/** A selected swatch has a thicker border but less space inside, so that its size does not change. */
export const style = StyleSheet.create({
  container: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  labelContainer: { flexDirection: 'row', marginBottom: 6 },
  labelTitle: { fontWeight: 'bold' },
  textItem: { textAlign: 'center' },
  textContainerItem: {
    borderWidth: 1,
    borderColor: '#666666',
    paddingVertical: 5,
    paddingHorizontal: 8,
    margin: 3,
  },
  selectedTextContainerItem: { borderWidth: 2, borderColor: 'black', paddingVertical: 4, paddingHorizontal: 7 },
  colorContainerItem: { width: 25, height: 25, margin: 5, borderRadius: 25 },
  selectedColorContainerItem: { borderWidth: 2, borderColor: 'black', padding: 1 },
  colorItem: { flex: 1, borderRadius: 25 },
  imageContainerItem: { margin: 3 },
  selectedImageContainerItem: { borderWidth: 2, borderColor: 'black', padding: 1 },
  imageItem: { width: 25, height: 25 },
  selectedImageItem: { width: 19, height: 19 },
});
