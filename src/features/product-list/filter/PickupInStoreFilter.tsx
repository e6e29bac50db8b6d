import { useEffect, useState } from 'react';
import { CART_TYPE, getCartType } from '@/commerce/entries';
import { isStoreSelected } from '@/commerce/productList';
import { formatStoreAddress, getStoreAddress } from '@/commerce/stores/labels';
import {
  choosePickupStore,
  getRecommendedStore,
  type PartialStore,
  toStoreFinderData,
} from '@/commerce/stores/records';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { ScreenName, showLoginPopoverModal } from '@/data/loginModal';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { choosePreferredStore, StoreStatusLabel } from '@/features/stores';
import { Accordion } from '@/framework/Accordion';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { ProductList } from '@/records/search';
import type { FoundStore } from '@/records/store';
import {
  actionCreators,
  chainActionCreators,
  type Dispatch,
  getState,
  isSpecificRequestPending,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, Touchable } from '@/ui/controls';
import { trackFacetChange } from '../analytics';
import { usePickupStores } from '../list/usePickupStores';
import { hasProductsInStore } from '../model/storeFilter';

const testIds = automation.id.SortFilter;
const { SelectStoreList, SHOP_THE_STORE, ShippingOptions } = trKeys;

type Props = {
  list: Partial<ProductList>;
  recommendedStore?: Partial<FoundStore>;
  /** Filters the list by the stock of this store. Without `storeId`, removes the store filter. */
  narrow: (storeId?: string) => Promise<unknown>;
};

/**
 * If the cart has no pickup items, `choosePreferredStore` only changes the member's preferred store, so the store of
 * the cart must be updated separately.
 */
async function changePickupStore(dispatch: Dispatch, store: Partial<FoundStore>) {
  const isShipped = getCartType(getState().cart.data.entries) === CART_TYPE.SHIP_ONLY;
  const isSaved = await choosePreferredStore(dispatch, store);
  const { updateCartShopTheStore } = chainActionCreators().shopTheStore;
  if (isSaved && isShipped) await updateCartShopTheStore(dispatch, { storeId: store.storeId ?? '' }).catch(ignore);
  return isSaved;
}

/**
 * The pickup filter of a product list: shows only products that the chosen store has in stock. The shopper can also
 * change the store.
 */
export function PickupInStoreFilter({ list, narrow, ...props }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { preferredStore, cartStore, recommendedStore, isSearching } = usePickupStores(props.recommendedStore);
  const store = choosePickupStore<PartialStore>(preferredStore, cartStore, getRecommendedStore(recommendedStore));
  const isAsking = useAppSelector((state) => isSpecificRequestPending(state, 'shopTheStore', 'fetchPreferredStore'));
  const wantsPickup = useAppSelector(({ category }) => category.selectedOutOfStockStoreSelected === true);
  const [willBeOn, setWillBeOn] = useState<boolean>();
  useEffect(() => {
    chainActionCreators().shopTheStore.fetchPreferredStore(dispatch).catch(ignore);
  }, [dispatch]);

  const isNarrowed = isStoreSelected(preferredStore, recommendedStore, cartStore, list.breadcrumbs);
  const hasNothing = wantsPickup && !isNarrowed && !hasProductsInStore(list.facets, store?.storeId);

  const applyStoreFilter = async (storeId?: string) => {
    setWillBeOn(storeId !== undefined);
    await narrow(storeId);
    setWillBeOn(undefined);
  };
  const toggle = () => {
    const isOn = willBeOn ?? (isNarrowed || hasNothing);
    trackFacetChange('pickup-in-store', '', isOn);
    if (hasNothing) actionCreators.category.setOutOfStockStoreSelected(dispatch, false);
    else void applyStoreFilter(isOn ? undefined : store?.storeId);
  };

  const title = tr.string(ShippingOptions.PICK_UP_IN_STORE);
  const isBusy = (isAsking || isSearching) && !store;
  return (
    <Accordion
      // `Accordion` reads `state` only when it mounts. With this key, it mounts again when the store changes.
      key={store?.storeId}
      state={store ? 'open' : 'closed'}
      accessibilityLabel={title}
      style={styles.section}
      paddingHorizontal={24}
      title={<Text style={styles.title}>{title}</Text>}
    >
      <View style={styles.content} testID={testIds.PickUpInStoreContainer}>
        {isBusy && (
          <Text style={typography.meta} testID={testIds.SearchingText}>
            {tr.string(SHOP_THE_STORE.SEARCHING)}
          </Text>
        )}
        {store && (
          <PreferredStoreView
            store={store}
            cartStore={cartStore}
            isTicked={willBeOn ?? (isNarrowed || hasNothing)}
            count={hasNothing ? 0 : isNarrowed ? list.pagination?.totalResults : undefined}
            onToggle={toggle}
            onChange={async (newStore) => {
              const isSaved = await changePickupStore(dispatch, newStore);
              if (isSaved && (isNarrowed || hasNothing)) void applyStoreFilter(newStore.storeId);
            }}
          />
        )}
        {!store && !isBusy && <NoPreferredStoreView />}
      </View>
    </Accordion>
  );
}

type StoreProps = {
  store: PartialStore;
  cartStore?: object;
  isTicked: boolean;
  /** The number of products in the list that the store has in stock, if known. */
  count?: number;
  onToggle: () => void;
  onChange: (store: Partial<FoundStore>) => Promise<void>;
};

function PreferredStoreView({ store, cartStore, isTicked, count, onToggle, onChange }: StoreProps) {
  const tr = useTr();
  const storeDetails: Partial<FoundStore> = toStoreFinderData(store) ?? {};
  const { storeId = '', displayName = '' } = store;
  const address = formatStoreAddress(storeDetails);

  const change = () => {
    const passProps = {
      headerTitle: tr.string(SelectStoreList.CHANGE_YOUR_STORE),
      address: getStoreAddress(store),
      latitude: store.geoPoint?.latitude ?? Number.NaN,
      longitude: store.geoPoint?.longitude ?? Number.NaN,
      radius: 25,
      onSelectStore: onChange,
      selectedStoreId: storeId,
      dismissModal: true,
    };
    navShowModal({ name: 'SelectStoreListScreen', passProps }).catch(ignore);
  };
  const showDetails = () => {
    const passProps = { storeRef: storeId, onChangeStore: change, dismissModal: true, cartStore };
    navShowModal({ name: 'StoreDetailsScreen', passProps }).catch(ignore);
  };
  return (
    <>
      {count === 0 && (
        <Text style={styles.note} testID={testIds.NoItemAvailableInSelectedStore}>
          {tr.string(SHOP_THE_STORE.NO_ITEM_AVAILABLE_IN_SELECTED_STORE)}
        </Text>
      )}
      <View style={styles.row}>
        <Checkbox
          preset={CheckboxPreset.square}
          isSelected={isTicked}
          accessibilityLabel={`${displayName} ${address}`}
          automationId={testIds.PickUpStoreCheckBox}
          onDebouncedSelect={onToggle}
        />
        <View style={styles.store}>
          <Text style={typography.header5}>
            <Text role="link" style={styles.link} onPress={showDetails}>
              {displayName}
            </Text>
            {count !== undefined && ` (${count})`}
          </Text>
          <Text style={typography.meta}>{address}</Text>
          <View style={styles.status}>
            <StoreStatusLabel store={storeDetails} withDay />
            <Touchable role="link" hitSlop={12} testID={testIds.ChangePickUpStorLink} onPress={change}>
              <Text style={[typography.meta, styles.link]}>{tr.string(ShippingOptions.CHANGE)}</Text>
            </Touchable>
          </View>
        </View>
      </View>
    </>
  );
}

/** Offers to search for a store. Guests must sign in first, because the store is saved in the member's account. */
function NoPreferredStoreView() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const search = () => {
    const onSelectStore = async (store: Partial<FoundStore>) => void (await changePickupStore(dispatch, store));
    return navShowModal({ name: 'SelectStoreScreen', passProps: { onSelectStore, dismissModal: true } }).catch(ignore);
  };
  const find = () =>
    getState().user.data.uid
      ? search()
      : showLoginPopoverModal(true, ScreenName.SORT_FILTER, true, search).catch(ignore);
  return (
    <View style={styles.row} testID={testIds.NoPreferredStore}>
      <SvgRes.LocationPinBlack aria-hidden />
      <View style={styles.store}>
        <Text style={typography.meta}>{tr.string(SHOP_THE_STORE.ITEM_NOT_AVAILABLE)}</Text>
        <Touchable role="link" hitSlop={12} onPress={find}>
          <Text style={[typography.metaBold, styles.link]}>{tr.string(SHOP_THE_STORE.FIND_NEARBY_STORE)}</Text>
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  title: { ...typography.header4, textTransform: 'uppercase' },
  content: { paddingBottom: 16 },
  note: { ...typography.meta, color: palette.lightBlue, marginBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  store: { flex: 1, gap: 4, paddingTop: 8 },
  status: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  link: { textDecorationLine: 'underline' },
});
