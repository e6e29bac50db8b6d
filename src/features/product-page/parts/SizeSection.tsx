import { extractSizeFromPC13, parseLetterSizes } from '@/commerce/sizes';
import { trKeys, useTr } from '@/i18n';
import { View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { ProductSizeSelector } from '@/ui/products';
import { trackSizeTile } from '../analytics';
import { getUnavailableText } from '../model/offer';
import { isGiftCard, isUnavailable } from '../model/product';
import { Remark } from './Remark';
import type { SectionProps } from './section';

export function SizeSection({ page, edition }: SectionProps) {
  const tr = useTr();
  const hasShippingLine = useAppSelector(edition.canPickUp);
  const letters = useAppSelector(({ baseStore }) => baseStore.data.sitePreferencesforAMAmarket?.c_alphaSizeArray);
  const { product, offer, store, storeInventory, remark } = page;
  const { variant, fulfilment, shipStock } = offer;
  if (isUnavailable(product)) return null;

  const storeStockOptions = storeInventory?.storeStockData
    .filter(({ stockData }) => stockData.stockData.quantity > 0)
    .map(({ stockData }) => extractSizeFromPC13(stockData.productCode));
  const unavailableText = shipStock === 0 && !hasShippingLine ? tr.string(getUnavailableText(offer)) : undefined;
  const message = (!remark.place && remark.text) || unavailableText;
  const { options, ...measures } = edition.arrangeSizes(product, parseLetterSizes(letters));
  return (
    <View>
      <ProductSizeSelector
        product={measures}
        options={options}
        currentOption={variant}
        inventory={page.inventory}
        fulfilmentType={fulfilment}
        storeStockOptions={storeStockOptions}
        isSelectionMissing={remark.isSizeWanted}
        title={isGiftCard(product) ? tr.string(trKeys.GIFT_CARD.SELECT_CARD_VALUE) : undefined}
        onChange={(size, tapped) => {
          trackSizeTile(product, tapped, store, variant?.stock?.stockLevel);
          page.choose(size);
        }}
      />
      <Remark text={message} />
    </View>
  );
}
