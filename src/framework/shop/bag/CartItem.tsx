import type { ReactNode } from 'react';
import { useSingleFlight } from '@/core/waiting';
import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type ImageURISource,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { TouchableOpacityLink } from '../../TouchableOpacityLink';
import { ControlledStepper } from '../options/Stepper';
import { findPicture } from '../products/findPicture';
import { CartItemDetails, type CartItemDetailsProps } from './CartItemDetails';
import { useOptimisticQuantity } from './useOptimisticQuantity';

type UpdateQuantity<Line> = (line: Line, quantity: number) => Promise<unknown>;
type RemoveEntry<Line> = (line: Line) => Promise<unknown>;
type RenderPart<Line> = (line: Line, updateQty?: UpdateQuantity<Line>, removeItem?: RemoveEntry<Line>) => ReactNode;

type LineProps = Pick<CartItemDetailsProps, 'itemText' | 'productId' | 'price' | 'totalPrice'> & {
  images?: ImageURISource[];
  imageWidth?: number;
  imageHeight?: number;
  quantity?: number;
  style?: StyleProp<ViewStyle>;
  leftColumnStyle?: StyleProp<ViewStyle>;
  rightColumnStyle?: StyleProp<ViewStyle>;
  quantityRowStyle?: StyleProp<ViewStyle>;
  stepperStyle?: StyleProp<ViewStyle>;
  removeButtonStyle?: StyleProp<ViewStyle>;
  removeButtonTextStyle?: StyleProp<TextStyle>;
};

type Handlers<Line> = {
  updateQty?: UpdateQuantity<Line>;
  removeItem?: RemoveEntry<Line>;
  onImagePress?: (line: Line) => void;
  renderDetails?: RenderPart<Line>;
  renderStepper?: RenderPart<Line>;
  renderRemoveButton?: RenderPart<Line>;
  renderPromo?: RenderPart<Line>;
};

/**
 * An entry of the bag. Its handlers receive all its props, including additional ones of the caller, such as an entry
 * number.
 */
export function CartItem<Own extends object>(props: Own & LineProps & Handlers<Own & LineProps>) {
  const { updateQty, removeItem } = props;
  const tr = useTr();
  const [quantity, requestQuantity] = useOptimisticQuantity(props.quantity);
  const removeOnce = useSingleFlight<unknown>();
  const change = (next: number) => requestQuantity(next, updateQty?.(props, next));
  const remove = () => {
    if (removeItem) removeOnce(() => removeItem(props)).catch((error: unknown) => console.log(error));
  };

  return (
    <View style={[styles.row, props.style]}>
      <Picture {...props} onPress={props.onImagePress && (() => props.onImagePress?.(props))} />
      <View style={[styles.rightColumn, props.rightColumnStyle]}>
        {props.renderDetails?.(props, updateQty, removeItem) || (
          <CartItemDetails
            itemText={props.itemText}
            productId={props.productId}
            price={props.price}
            totalPrice={props.totalPrice}
          />
        )}
        <View style={[styles.quantityRow, props.quantityRowStyle]}>
          {props.renderStepper?.(props, updateQty, removeItem) || (
            <ControlledStepper count={quantity} stepperStyle={props.stepperStyle} onChange={change} />
          )}
          {props.renderRemoveButton ? (
            props.renderRemoveButton(props, updateQty, removeItem)
          ) : (
            <TouchableOpacity accessibilityRole="button" hitSlop={10} onPress={remove} style={props.removeButtonStyle}>
              <Text style={props.removeButtonTextStyle}>
                {tr.string(translationKeys.keel.cart.actions.remove.actionBtn)}
              </Text>
            </TouchableOpacity>
          )}
        </View>
        {props.renderPromo?.(props, updateQty, removeItem)}
      </View>
    </View>
  );
}

function Picture({ images, imageWidth = 100, imageHeight = 100, ...props }: LineProps & { onPress?: () => void }) {
  const source = findPicture(images);
  if (!source) return null;
  const image = (
    <Image accessibilityLabel={props.itemText} source={source} style={{ width: imageWidth, height: imageHeight }} />
  );
  return (
    <View style={props.leftColumnStyle}>
      {props.onPress ? (
        <TouchableOpacityLink accessibilityLabel={props.itemText} onPress={props.onPress}>
          {image}
        </TouchableOpacityLink>
      ) : (
        image
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  rightColumn: { flex: 1, paddingLeft: 10 },
  quantityRow: { flexDirection: 'row', alignItems: 'center', marginTop: 10 },
});
