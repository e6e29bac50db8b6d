import { getStoreAddress } from '@/commerce/stores/labels';
import { RADIO_KEY } from '@/commerce/variantStock';
import { ignore } from '@/core/ignore';
import { navPush, navShowModal } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { useAppSelector } from '@/store';
import { useStoreDistance } from '@/ui/products';
import { trackProductPageEvent } from '../analytics';
import { getShippingOptions } from '../model/shippingOptions';
import { ShippingRadioGroup } from './ShippingRadioGroup';
import { StoreSelectionLink } from './StoreSelectionLink';
import type { SectionProps } from './section';

const searchRadius = 25;

/** The store's stock of the size. The quantity is `NaN` if the stock is unknown. */
function findStoreStock(variant?: VariantOption, inventory?: StoreInventory) {
  const productCode = variant?.code;
  const storeStock = inventory?.storeStockData.find(({ stockData }) => stockData.productCode === productCode);
  return storeStock?.stockData ?? { productCode, stockData: { itemId: productCode, quantity: Number.NaN } };
}

/** Lets the shopper choose between shipping and pickup, and choose the pickup store. */
export function ShippingOptions({ page, componentId, cartStore }: SectionProps) {
  const tr = useTr();
  const orderThreshold = useAppSelector(({ baseStore }) => baseStore.data.orderThreshold);
  const { offer, store: preferredStore } = page;
  const { variant } = offer;
  const kilometres = useStoreDistance(preferredStore?.geoPoint);
  const pickupState = {
    isChecking: page.isCheckingStore,
    weekOpeningHours: preferredStore?.weekOpeningHours,
    orderThreshold,
    isSizeWanted: page.remark.isSizeWanted === true,
  };

  // The store search needs a size, because it shows the stock of each store.
  const select = () => (variant ? page.searchStore() : page.askForSize(undefined, 'shipping'));

  function view() {
    const passProps = {
      storeRef: preferredStore?.storeId ?? '',
      storeDistanceFallback: () => kilometres ?? Number.NaN,
      storeStockDataFallback: () => findStoreStock(variant, page.storeInventory),
      cartStore,
    };
    return navPush(componentId, { name: 'StoreDetailsScreen', passProps }).catch(ignore);
  }

  function change() {
    trackProductPageEvent('BOPIS Change Store');
    if (!variant) return offer.fulfilment === RADIO_KEY.BOPIS ? page.askForSize(undefined, 'shipping') : undefined;
    const { latitude, longitude = Number.NaN } = preferredStore?.geoPoint ?? {};
    if (!latitude) return page.searchStore();
    const passProps = {
      headerTitle: tr.string(trKeys.SelectStoreList.CHANGE_YOUR_STORE),
      variantOption: variant,
      address: getStoreAddress(preferredStore),
      latitude,
      longitude,
      radius: searchRadius,
      onSelectStore: page.handleSelectStore,
      selectedStoreId: preferredStore?.storeId ?? '',
      dismissModal: true,
    };
    return navShowModal({ name: 'SelectStoreListScreen', passProps }).catch(ignore);
  }

  return (
    <View style={styles.options}>
      <ShippingRadioGroup
        items={getShippingOptions(offer, pickupState, tr)}
        value={offer.fulfilment}
        onChange={page.chooseFulfilment}
      />
      <StoreSelectionLink
        preferredStore={preferredStore}
        kilometres={kilometres}
        changeStoreEnabled={variant !== undefined}
        style={styles.store}
        onSelectStore={select}
        onViewStore={view}
        onChangeStore={change}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  options: { marginTop: 24, marginBottom: 24 },
  store: { marginStart: 24, marginTop: -12 },
});
