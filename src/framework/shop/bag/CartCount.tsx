import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { palette } from '../../palette';
import { pictures } from '../../pictures';

type Props = {
  count?: number;
  textPosition?: keyof typeof positions;
  cartImage?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  cartImageStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
};

/** A bag icon for headers, with the number of items in the bag. */
export function CartCount({ count = 0, textPosition = 'center', cartImage = pictures.bagImage, ...looks }: Props) {
  const tr = useTr();
  const label = `${tr.number(count)} ${tr.string(translationKeys.keel.cart.itemsInCart)}`;
  return (
    <View accessible accessibilityLabel={label} accessibilityRole="image" style={[styles.container, looks.style]}>
      <Image
        accessibilityLabel={label}
        accessibilityRole="image"
        resizeMode="contain"
        source={cartImage}
        style={[styles.image, looks.cartImageStyle]}
      />
      {count !== 0 && <Text style={[styles.badge, positions[textPosition], looks.textStyle]}>{count}</Text>}
    </View>
  );
}

const positions = StyleSheet.create({
  topLeft: { top: 0, left: 0 },
  topRight: { top: 0, right: 0 },
  bottomLeft: { bottom: 0, left: 0 },
  bottomRight: { bottom: 0, right: 0 },
  center: { alignSelf: 'center', marginTop: 8 },
});

const styles = StyleSheet.create({
  container: { width: 33, height: 33, padding: 4 },
  image: { width: 25, height: 25 },
  badge: {
    position: 'absolute',
    // A minimum, so that the badge grows with the number of digits.
    minWidth: 14,
    height: 14,
    padding: 1,
    borderRadius: 7,
    overflow: 'hidden',
    backgroundColor: palette.error,
    color: 'white',
    fontSize: 10,
    lineHeight: 12,
    textAlign: 'center',
  },
});
