import omit from 'lodash/omit';
import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type ImageStyle,
  type ImageURISource,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableHighlight,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button, type ButtonProps } from '../../Button';
import { palette } from '../../palette';
import { pictures } from '../../pictures';
import { ControlledStepper, type StepperProps } from '../options/Stepper';
import { findPicture } from '../products/findPicture';
import type { Money } from '../products/money';
import { Price, type PriceProps } from '../products/Price';
import { useOptimisticQuantity } from './useOptimisticQuantity';
import { findCurrentVariant, type VariantItem, variantToSelectedOptions } from './variantDetails';

export type Item = VariantItem & {
  itemId: string;
  title?: string;
  images?: ImageURISource[];
  price?: Money;
  originalPrice?: Money;
  quantity?: number;
  inventory?: { stock?: number };
};

type Looks = Pick<PriceProps, 'originalPriceStyle' | 'priceStyle' | 'salePriceStyle'> & {
  wishlistButtonProps?: ButtonProps;
  stepperProps?: StepperProps;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  leftColumnStyle?: StyleProp<ViewStyle>;
  rightColumnStyle?: StyleProp<ViewStyle>;
  productImageStyle?: StyleProp<ImageStyle>;
  itemDetailLabelStyle?: StyleProp<TextStyle>;
  itemDetailValueStyle?: StyleProp<TextStyle>;
  outOfStockTextStyle?: StyleProp<TextStyle>;
  stepperStyle?: StyleProp<ViewStyle>;
};

type Handlers<Line> = {
  onQtyChange?: (itemId: string, quantity: number) => Promise<unknown>;
  onMoveToWishlist?: (item: Line) => void;
  onImagePress?: (item: Line) => void;
};

/** The props of the component itself. All other props describe the entry, and are passed to the handlers. */
const ownPropNames = [
  'onQtyChange',
  'onMoveToWishlist',
  'onImagePress',
  'wishlistButtonProps',
  'stepperProps',
  'style',
  'titleStyle',
  'leftColumnStyle',
  'rightColumnStyle',
  'productImageStyle',
  'originalPriceStyle',
  'priceStyle',
  'salePriceStyle',
  'itemDetailLabelStyle',
  'itemDetailValueStyle',
  'outOfStockTextStyle',
  'stepperStyle',
] as const satisfies (keyof Looks | keyof Handlers<unknown>)[];

const defaultMaxQuantity = 99;

/** An entry of the bag, for a product with variants. */
export function VariantCartItem<Line extends Item>(props: Line & Looks & Handlers<Line>) {
  const { onQtyChange, onMoveToWishlist, onImagePress, itemId } = props;
  const item = omit(props, ownPropNames) as unknown as Line;
  const [quantity, requestQuantity] = useOptimisticQuantity(props.quantity);
  const { onChange, ...stepperProps } = omit(props.stepperProps, 'count');
  const change = async (count: number) => (onChange ? onChange(count) : onQtyChange?.(itemId, count));
  return (
    <View style={[styles.container, props.style]}>
      <Text style={[styles.title, props.titleStyle]}>{props.title}</Text>
      <View style={styles.columns}>
        <View style={[styles.leftColumn, props.leftColumnStyle]}>
          <Picture {...props} onPress={onImagePress && (() => onImagePress(item))} />
          {onMoveToWishlist && <WishlistButton {...props.wishlistButtonProps} onMove={() => onMoveToWishlist(item)} />}
        </View>
        <View style={[styles.rightColumn, props.rightColumnStyle]}>
          <Details {...props} />
          <View style={styles.stepper}>
            <ControlledStepper
              count={quantity}
              countUpperLimit={props.inventory?.stock || defaultMaxQuantity}
              stepperStyle={props.stepperStyle}
              {...stepperProps}
              onChange={(count) => requestQuantity(count, change(count))}
            />
          </View>
        </View>
      </View>
    </View>
  );
}

function Picture({ images, title, ...props }: Item & Looks & { onPress?: () => void }) {
  const source = findPicture(images);
  return (
    source && (
      <TouchableHighlight
        accessibilityRole="imagebutton"
        disabled={!props.onPress}
        onPress={props.onPress}
        underlayColor="#eee"
      >
        <Image
          accessibilityLabel={title}
          resizeMode="contain"
          source={source}
          style={[styles.picture, props.productImageStyle]}
        />
      </TouchableHighlight>
    )
  );
}

function WishlistButton({ onMove, ...props }: ButtonProps & { onMove: () => void }) {
  const tr = useTr();
  return (
    <Button
      title={tr.string(translationKeys.keel.cart.moveToWishlist)}
      color="accent"
      onPress={onMove}
      {...props}
      titleStyle={[styles.wishlistTitle, props.titleStyle]}
      style={[styles.wishlistButton, props.style]}
    />
  );
}

function Details(props: Item & Looks) {
  const tr = useTr();
  const details = [['SKU#', props.productId] as const, ...variantToSelectedOptions(props)];
  return (
    <View>
      <View style={styles.price}>
        <Price
          price={props.price}
          originalPrice={props.originalPrice}
          originalPriceStyle={props.originalPriceStyle}
          priceStyle={props.priceStyle}
          salePriceStyle={props.salePriceStyle}
        />
      </View>
      {details.map(([label, value]) => (
        <Text key={label} style={styles.detail}>
          <Text style={props.itemDetailLabelStyle}>{`${label}: `}</Text>
          <Text style={[styles.value, props.itemDetailValueStyle]}>{value}</Text>
        </Text>
      ))}
      {!findCurrentVariant(props)?.available && (
        <View style={styles.outOfStock}>
          <Image source={pictures.errorImage} style={styles.errorImage} />
          <Text style={[styles.outOfStockText, props.outOfStockTextStyle]}>
            {tr.string(translationKeys.keel.cart.outOfStock)}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { paddingHorizontal: 10, marginBottom: 30 },
  title: { marginBottom: 15, fontSize: 17, lineHeight: 24, letterSpacing: 0.5, color: palette.onBackground },
  columns: { flexDirection: 'row' },
  leftColumn: { minWidth: 135, marginRight: 15 },
  rightColumn: { flex: 1, justifyContent: 'space-between', paddingBottom: 45 },
  stepper: { marginTop: 10 },
  picture: { width: 132, height: 155 },
  wishlistButton: { marginTop: 7 },
  wishlistTitle: { fontWeight: '500', fontSize: 13, lineHeight: 15, letterSpacing: 0.5, flexWrap: 'nowrap' },
  price: { marginBottom: 7 },
  detail: { marginBottom: 2, lineHeight: 20 },
  value: { fontWeight: '500' },
  outOfStock: { flexDirection: 'row', alignItems: 'center', marginTop: 5 },
  errorImage: { width: 20, height: 20 },
  outOfStockText: {
    marginLeft: 5,
    fontWeight: '500',
    fontSize: 14,
    lineHeight: 20,
    letterSpacing: 0.5,
    color: palette.error,
  },
});
