import { useEffect, useEffectEvent } from 'react';
import { formatShipDate } from '@/commerce/deliveryDates';
import {
  isInStockInStore,
  isLowStockInStore,
  isOutOfStockInStore,
  showOnlineInventoryAvailability,
  trackInStockInStore,
} from '@/commerce/inventory';
import { RADIO_KEY } from '@/commerce/variantStock';
import { backOrderEnabled, preOrderEnabled } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { StoreInventoryList } from '@/records/product';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { trackCrossSellClick, trackCrossSellImpression } from '../analytics';
import { getStockForFulfilment, isQuantityDisabled, type Offer } from '../model/offer';
import { isOnBackOrder, isUnavailable } from '../model/product';
import type { SectionProps } from './section';

const texts = trKeys.ProductDisplay;

/** Shows shoppers in a store how many units of the selected size that store has. */
export const StoreNotes = ({ page: { offer, inStoreStock } }: SectionProps) =>
  inStoreStock ? <InStoreStockNotes offer={offer} inStoreStock={inStoreStock} /> : null;

function InStoreStockNotes({ offer, inStoreStock }: { offer: Offer; inStoreStock: StoreInventoryList }) {
  const tr = useTr();
  const code = offer.variant?.code;
  const trackStock = useEffectEvent(() => trackInStockInStore(inStoreStock, code));
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent once for each size
  useEffect(() => trackStock(), [code]);
  if (!code) return null;
  const count = inStoreStock.inventoryItems.find(({ sku }) => sku === code)?.quantityOnStock;
  return (
    <View style={styles.notes}>
      {showOnlineInventoryAvailability(isQuantityDisabled(offer), inStoreStock, code) && (
        <Text style={[styles.note, styles.good]}>{tr.string(texts.ONLINE_AVAILABLE_INVENTORY)}</Text>
      )}
      {isLowStockInStore(inStoreStock, code) && (
        <Text style={styles.note}>{tr.string(texts.IN_STORE_LOW_STOCK_INVENTORY)}</Text>
      )}
      {isInStockInStore(inStoreStock, code) && (
        <Text style={styles.note}>{tr.string(texts.IN_STORE_AVAILABLE_INVENTORY, { count })}</Text>
      )}
      {isOutOfStockInStore(inStoreStock, code) && <Text style={styles.note}>{tr.string(texts.SEE_STYLIST_COPY)}</Text>}
    </View>
  );
}

/** Below this number of units, the page shows a warning. */
const lowStockLimit = 5;

export function LowStockWarning({ page: { offer } }: SectionProps) {
  const tr = useTr();
  const left = getStockForFulfilment(offer) ?? 0;
  if (!offer.variant || left <= 0 || left >= lowStockLimit) return null;
  return <Text style={styles.warning}>{tr.string(texts.ONLY_FEW_LEFT)}</Text>;
}

export function PreOrderDate({ page: { offer } }: SectionProps) {
  const tr = useTr();
  const { product, fulfilment } = offer;
  const isOffered = useAppSelector(preOrderEnabled) && Boolean(product.preOrder) && !isUnavailable(product);
  if (!isOffered || fulfilment !== RADIO_KEY.SHIP) return null;
  return (
    <ShipDate
      testID={automation.id.ProductDisplay.PreOrderContainer}
      title={tr.string(texts.PRE_ORDER_AVAIL)}
      text={tr.string(texts.PRE_ORDER_SMALL)}
      time={product.preOrderShipDate}
    />
  );
}

export function BackOrderDate({ page: { offer } }: SectionProps) {
  const tr = useTr();
  const { product, variant, fulfilment } = offer;
  const isOffered = useAppSelector(backOrderEnabled) && isOnBackOrder(product, variant);
  if (!isOffered || fulfilment !== RADIO_KEY.SHIP) return null;
  return (
    <ShipDate
      testID={automation.id.ProductDisplay.BackOrderContainer}
      title={tr.string(texts.BACK_ORDER_AVAIL, { size: variant?.displaySizeDescription })}
      text={tr.string(texts.BACK_ORDER_SMALL)}
      time={variant?.stock.asnDate}
    />
  );
}

/** The shipping date of a product that is not in the warehouse yet. */
function ShipDate({ testID, title, text, time }: { testID: string; title: string; text: string; time?: string }) {
  const tr = useTr();
  const date = formatShipDate(tr, time);
  return (
    <Text style={styles.ahead} testID={testID}>
      {title}
      <Text style={styles.strong}>{text}</Text>
      {date && tr.string(texts.ESTIMATED_SHIP_DATE, { date })}
    </Text>
  );
}

/** Links to the same garment in another size range, which the shop sells as a separate product. */
export function CrossSell({ page: { product }, componentId }: SectionProps) {
  const tr = useTr();
  const { crossSellProductUrl, crossSellSizeGroup } = product;
  const productId = crossSellProductUrl?.split('/').at(-1);
  const trackImpression = useEffectEvent(() => trackCrossSellImpression(productId, crossSellSizeGroup));
  useEffect(() => trackImpression(), []);
  if (!productId) return null;
  const open = () => {
    trackCrossSellClick(productId, crossSellSizeGroup);
    navPush(componentId, { name: 'ProductDisplayScreen', passProps: { productId } }).catch(() => {});
  };
  return (
    <View style={styles.crossSell}>
      <Text style={typography.meta}>{tr.withColon(tr.string(texts.CROSS_SELL_PREFIX))} </Text>
      <Touchable role="link" hitSlop={14} onPress={open}>
        <Text style={styles.link}>{crossSellSizeGroup}</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  notes: { gap: 8, marginTop: 20 },
  note: { ...typography.meta, color: palette.darkBlue },
  good: { color: palette.darkGreen },
  warning: { ...typography.meta, color: palette.darkRed, marginTop: 16 },
  ahead: {
    ...typography.meta,
    color: palette.denim,
    padding: 24,
    marginTop: 20,
    borderWidth: 1,
    borderColor: palette.skeletonGrey,
    borderRadius: 2,
    backgroundColor: palette.lightGrey,
  },
  strong: { fontFamily: fontFamily.arialBold },
  crossSell: { flexDirection: 'row', alignItems: 'center', marginTop: 20 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});
