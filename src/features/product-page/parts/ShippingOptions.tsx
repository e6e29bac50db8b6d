import { getStoreAddress } from '@/commerce/stores/labels';
import { getStoreDistanceFromCurrentLocation } from '@/commerce/stores/nearby';
import { type Fulfilment, RADIO_KEY } from '@/commerce/variantStock';
import { navPush, navShowModal } from '@/core/navigation';
import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { tr, trKeys } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import type { VariantOption } from '@/records/product';
import type { StoreInventory } from '@/records/store';
import { trackEvent } from '../analytics';
import type { ShippingOptionItem } from '../model/shippingOptions';
import { ShippingRadioGroup } from './ShippingRadioGroup';
import { type PageStore, StoreSelectionLink } from './StoreSelectionLink';

export type StoreChoice = {
  componentId: string;
  variantOption?: VariantOption;
  userUid?: string;
  handleSelectStore: (store: { storeId?: string }) => unknown;
};

type Props = StoreChoice & {
  shippingOptions: ShippingOptionItem[];
  value: Fulfilment;
  onChange?: (value: Fulfilment) => void;
  /** A store can only be chosen for a size. */
  onValidate?: () => void;
  hideRadio?: boolean;
  preferredStore?: PageStore;
  storeInventory?: StoreInventory;
  cartStore?: object;
};

const ignore = () => {};
const radius = 25;

/** Guests sign in first, since the store is kept with the member. */
export function searchStore({ variantOption, userUid, handleSelectStore }: StoreChoice) {
  const search = () => {
    const passProps = { variantOption, onSelectStore: handleSelectStore };
    const tell = () => trackEvent('BOPIS Select Your Store Click');
    return navShowModal({ name: 'SelectStoreScreen', passProps }).then(tell, tell);
  };
  return userUid ? search() : showLoginPopoverModal(true, 'pdp', true, search).catch(ignore);
}

/** What the store has of the size; unknown where it does not say. */
function stockDataOf(variant?: VariantOption, inventory?: StoreInventory) {
  const productCode = variant?.code;
  const found = inventory?.storeStockData?.find(({ stockData }) => stockData?.productCode === productCode);
  return found?.stockData ?? { productCode, stockData: { itemId: productCode, quantity: Number.NaN } };
}

/** How the product reaches the shopper, and where. */
export function ShippingOptions({ shippingOptions, value, onChange, hideRadio, preferredStore, ...props }: Props) {
  const { componentId, variantOption, onValidate } = props;
  const group = <ShippingRadioGroup items={shippingOptions} value={value} onChange={onChange} hideRadio={hideRadio} />;
  if (isMerak) return group;

  const select = () => (variantOption ? searchStore(props) : onValidate?.());

  async function view() {
    const { latitude, longitude } = preferredStore?.geoPoint ?? {};
    const distance = Number(await getStoreDistanceFromCurrentLocation(latitude, longitude)) || Number.NaN;
    const passProps = {
      storeRef: preferredStore?.storeId ?? '',
      storeDistanceFallback: () => distance,
      storeStockDataFallback: () => stockDataOf(variantOption, props.storeInventory),
      cartStore: props.cartStore,
    };
    await navPush(componentId, { name: 'StoreDetailsScreen', passProps });
  }

  function change() {
    trackEvent('BOPIS Change Store');
    if (!variantOption) return value === RADIO_KEY.BOPIS ? onValidate?.() : undefined;
    const { latitude, longitude = Number.NaN } = preferredStore?.geoPoint ?? {};
    if (!latitude) return searchStore(props);
    const passProps = {
      headerTitle: tr.string(trKeys.SelectStoreList.CHANGE_YOUR_STORE),
      variantOption,
      address: getStoreAddress(preferredStore),
      latitude,
      longitude,
      radius,
      onSelectStore: props.handleSelectStore,
      selectedStoreId: preferredStore?.storeId ?? '',
    };
    return navShowModal({ name: 'SelectStoreListScreen', passProps }).catch(ignore);
  }

  return (
    <View style={styles.options}>
      {group}
      <StoreSelectionLink
        preferredStore={preferredStore}
        changeStoreEnabled={variantOption !== undefined}
        style={styles.store}
        onSelectStore={select}
        onViewStore={() => view().catch(ignore)}
        onChangeStore={change}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  options: { marginBottom: 24 },
  store: { marginStart: 24, marginTop: -12 },
});
