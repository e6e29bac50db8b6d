import { useTr } from '@/i18n';
import { type StyleProp, Text, type TextStyle } from '@/platform/ui';
import { formatMoney, isHigher, type Money } from './money';

export type PriceProps = {
  price?: Money;
  /** Shown only if it is higher than `price`. */
  originalPrice?: Money;
  priceStyle?: StyleProp<TextStyle>;
  /** Added to `priceStyle` if the original price is shown, too. */
  salePriceStyle?: StyleProp<TextStyle>;
  originalPriceStyle?: StyleProp<TextStyle>;
  originalPriceFirst?: boolean;
};

/** Shows the price and, if the product is reduced, the original price. */
export function Price({ price, originalPrice, originalPriceFirst = false, ...looks }: PriceProps) {
  const tr = useTr();
  const now = formatMoney(tr, price);
  if (!price || !now) return null;

  const before = originalPrice && isHigher(originalPrice, price) && formatMoney(tr, originalPrice);
  const current = <Text style={[looks.priceStyle, before && looks.salePriceStyle]}>{now}</Text>;
  if (!before) return <Text>{current}</Text>;
  const original = <Text style={[{ textDecorationLine: 'line-through' }, looks.originalPriceStyle]}>{before}</Text>;
  return (
    <Text>
      {originalPriceFirst ? original : current} {originalPriceFirst ? current : original}
    </Text>
  );
}
