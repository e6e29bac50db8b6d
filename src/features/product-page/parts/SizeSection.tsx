import { extractSizeFromPC13, lettersIn } from '@/commerce/sizes';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { ProductSizeSelector } from '@/ui/products';
import { trackSizeTile } from '../analytics';
import { unavailableText } from '../model/offer';
import { isGiftCard, isUnavailable } from '../model/product';
import { Remark } from './Remark';
import type { SectionProps } from './section';

/** Fewer than these are worth a warning. */
const few = 5;

export function SizeSection({ page, edition }: SectionProps) {
  const tr = useTr();
  const hasShippingLine = useAppSelector(edition.canPickUp);
  const letters = useAppSelector(({ baseStore }) => baseStore.data.sitePreferencesforAMAmarket?.c_alphaSizeArray);
  const { product, offer, store, storeInventory, remark } = page;
  const { variant, fulfilment, shipStock, storeStock } = offer;
  if (isUnavailable(product)) return null;

  const left = (fulfilment === 'ship' ? shipStock : storeStock) ?? 0;
  const storeStockOptions = storeInventory?.storeStockData
    .filter(({ stockData }) => stockData.stockData.quantity > 0)
    .map(({ stockData }) => extractSizeFromPC13(stockData.productCode));
  const whyNone = shipStock === 0 && !hasShippingLine ? tr.string(unavailableText(offer)) : undefined;
  const message = (!remark.place && remark.text) || whyNone;
  const { options, ...measures } = edition.arrangeSizes(product, lettersIn(letters));
  return (
    <View>
      <ProductSizeSelector
        product={measures}
        options={options}
        currentOption={variant}
        inventory={page.inventory}
        fulfilmentType={fulfilment}
        storeStockOptions={storeStockOptions}
        isWanted={remark.isSizeWanted}
        title={isGiftCard(product) ? tr.string(trKeys.GIFT_CARD.SELECT_CARD_VALUE) : undefined}
        onChange={(size, tapped) => {
          trackSizeTile(product, tapped, store, variant?.stock?.stockLevel);
          page.choose(size);
        }}
      />
      <Remark text={message} />
      {variant && left > 0 && left < few && (
        <Text style={styles.warning}>{tr.string(trKeys.ProductDisplay.ONLY_FEW_LEFT)}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  warning: { ...typography.meta, color: palette.darkRed, marginTop: 16 },
});
