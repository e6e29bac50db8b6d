import { formatMeasuredDistance, formatStoreDistance } from '@/commerce/stores/labels';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { automation } from '@/ui/automation';
import { getStockLevel, type StockLevel } from '../model/stock';
import { StoreStatusLabel } from '../parts/StoreStatusLabel';

const testIds = automation.id.StoreDetails;
const texts = trKeys.StoreDetails;

/** `stockData` is missing if the store has never had the product in this size. */
type Stock = { productCode?: string; stockData?: { quantity: number } };
type Props = { store: Partial<FoundStore>; measuredDistance?: number; stockData?: Stock; isRecommended: boolean };

export function BasicStoreDetails({ store, measuredDistance, stockData, isRecommended }: Props) {
  const tr = useTr();
  const distance =
    measuredDistance === undefined
      ? formatStoreDistance(tr, store.distance || undefined)
      : formatMeasuredDistance(tr, measuredDistance);
  return (
    <View style={styles.section} testID={testIds.BaseStoreDetails}>
      {stockData?.productCode && <StoreStockLabel quantity={stockData.stockData?.quantity} />}
      {/*
       * If the position of the phone is unknown, the store's distance is 0. A distance of 0 is not shown, because it
       * would be wrong.
       */}
      {Boolean(distance) && (
        <Text style={typography.info} testID={testIds.Distance}>
          {distance}
        </Text>
      )}
      {isRecommended && (
        <Text style={styles.recommended} testID={testIds.RecommendedStore}>
          {tr.string(texts.RECOMMENDED)}
        </Text>
      )}
      <Text role="heading" style={typography.header2} testID={testIds.RecommendedStoreName}>
        {store.storeName}
      </Text>
      {store.hrsOfOperation && (
        <StoreStatusLabel store={store} ids={{ hours: testIds.StoreStatusTxt, opensAt: testIds.StoreStatusTxt }} />
      )}
    </View>
  );
}

const stockLabels: Record<StockLevel, [text: TextKey, color: string]> = {
  none: [texts.OUT_OF_STOCK, palette.red],
  few: [texts.FEWER_THAN_FIVE, palette.denim],
  enough: [texts.IN_STOCK, palette.darkGreen],
};

function StoreStockLabel({ quantity }: { quantity?: number }) {
  const tr = useTr();
  const level = getStockLevel(quantity);
  if (!level) return null;
  const [text, color] = stockLabels[level];
  return (
    <Text style={[typography.metaBold, { color }]} testID={testIds.StockStatus}>
      {tr.string(text)}
    </Text>
  );
}

const styles = StyleSheet.create({
  section: { gap: 6 },
  recommended: { ...typography.metaBold, fontSize: 16, lineHeight: 20, color: palette.recommendedBlue },
});
