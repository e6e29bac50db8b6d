import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { typography } from '@/design/theme';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import type { ProductPrice as Price } from '@/records/product';
import { automation, format } from '@/ui/automation';

type PriceStyles = {
  priceStyle?: StyleProp<TextStyle>;
  originalPriceStyle?: StyleProp<TextStyle>;
  priceContainerStyle?: StyleProp<ViewStyle>;
};

type FormattedPrice = Partial<
  Pick<Price, 'regularPriceFormattedValue' | 'softPriceFormattedValue' | 'hardPriceFormattedValue'>
>;

/** Returns the current price first, then the previous ones. Returns an empty list if there is no regular price. */
export function getPrices(price: FormattedPrice = {}) {
  const { regularPriceFormattedValue: regular, softPriceFormattedValue, hardPriceFormattedValue } = price;
  return regular ? [hardPriceFormattedValue, softPriceFormattedValue, regular].flatMap((value) => value || []) : [];
}

export function ProductPrice({ price, index, ...looks }: PriceStyles & { price?: FormattedPrice; index?: number }) {
  const id = format(automation.id.PriceContainer.ProductPrice, index === undefined ? {} : { index });
  return <Prices {...looks} prices={getPrices(price)} containerId={id} priceId={id} />;
}

type NumericPrice = Partial<Pick<Price, 'regularPrice' | 'softPrice'>>;

/** India's shop sends prices as numbers, so the app formats them. */
export function ProductPriceMERAK({
  price: { regularPrice, softPrice } = {},
  automationID = automation.id.ProductDisplay.ProductPriceContainer,
  ...looks
}: PriceStyles & { price?: NumericPrice; automationID?: string }) {
  const prices = regularPrice ? [softPrice, regularPrice].flatMap((amount) => amount || []) : [];
  return <Prices {...looks} prices={prices.map(formatPriceWithCurrencyIcon)} containerId={automationID} />;
}

type PricesProps = PriceStyles & { prices: string[]; containerId: string; priceId?: string };

function Prices({ prices: [now, ...before], containerId, priceId, ...looks }: PricesProps) {
  const { priceStyle = styles.productPrice, originalPriceStyle } = looks;
  return (
    <View style={looks.priceContainerStyle ?? styles.productPriceContainer} testID={containerId}>
      {now !== undefined && (
        <Text style={priceStyle} testID={priceId}>
          {now}
        </Text>
      )}
      {before.map((price, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two prices may be equal, and prices never change places
        <Text key={at} style={originalPriceStyle}>
          {price}
        </Text>
      ))}
    </View>
  );
}

export const ProductPriceStyles = StyleSheet.create({
  productPrice: { ...typography.productPrice, padding: 3 },
  oldPrice: { ...typography.productOldPrice, padding: 3, textDecorationLine: 'line-through' },
  productPriceContainer: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-start',
    paddingLeft: 13,
    paddingRight: 10,
    paddingTop: 0,
  },
});

const styles = ProductPriceStyles;
