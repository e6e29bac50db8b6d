import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { formatMoney, type Money } from '../products/money';

export type CartItemDetailsProps = {
  itemText?: string;
  productId?: string;
  price?: Money;
  totalPrice?: Money;
  style?: StyleProp<ViewStyle>;
  detailTextStyle?: StyleProp<TextStyle>;
};

export function CartItemDetails({ itemText, productId, style, detailTextStyle, ...props }: CartItemDetailsProps) {
  const tr = useTr();
  const { unitPrice, totalPrice } = translationKeys.keel.cart.item;
  const price = formatMoney(tr, props.price);
  const total = formatMoney(tr, props.totalPrice);
  const lines = [itemText, productId && `#${productId}`, price && `${tr.string(unitPrice)}:${price}`];
  return (
    <View style={style}>
      {lines.map(
        (line, at) =>
          line && (
            // biome-ignore lint/suspicious/noArrayIndexKey: the lines have no other id
            <Text key={at} style={[styles.line, detailTextStyle]}>
              {line}
            </Text>
          ),
      )}
      {total && <Text style={detailTextStyle}>{`${tr.string(totalPrice)}:${total}`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({ line: { paddingBottom: 5 } });
