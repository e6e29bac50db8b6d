import { CART_TYPE, getCartType } from '@/commerce/entries';
import { getStoreAddress } from '@/commerce/stores/labels';
import { checkForRecommendedStore } from '@/commerce/stores/nearby';
import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { trackSetting } from '@/features/account';
import { savePreferredStore } from '@/features/stores';
import { tr, trKeys } from '@/i18n';
import type { Props } from '@/platform/navigation';
import type { FoundStore } from '@/records/store';
import { chainActionCreators, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { waitHere } from './handlers';

/**
 * The store in which a member likes to pick things up: seeing, choosing, changing and removing it. Every screen on the
 * way gets the next steps handed over.
 */

type Picked = Partial<FoundStore>;

const { SelectStoreList, Settings, StoreDetails } = trKeys;

const open = (name: string, passProps: Props) => navShowModal({ name, passProps }).catch(ignore);
const flows = () => chainActionCreators().shopTheStore;
const storedStore = () => getState().shopTheStore?.data.preferredStore;

const showNoStore = () => open('NoSavedStoreScreen', { onSelectStore: handleOnStoreChange });

const showStore = (storeRef: string, more: Props) =>
  open('StoreDetailsScreen', { storeRef, headerTitle: tr.string(StoreDetails.MY_PREFERRED_STORE), ...more });

const showSavedStore = (storeRef: string) =>
  showStore(storeRef, { onChangeStore: () => openStoreListScreen(), onRemoveStore: handleRemoveStore });

export async function showPreferredStore(): Promise<void> {
  trackSetting(Settings.PREFERRED_PICKUP_STORE);
  const isWaiting = waitHere();
  const store = await flows().fetchPreferredStore(runtime.dispatch);
  if (!isWaiting()) return;
  if (store?.storeId) await showSavedStore(store.storeId);
  else await showRecommendedStore(isWaiting).catch(ignore);
}

/** The first one near the member, or near the member's home. */
async function showRecommendedStore(isWaiting: () => boolean) {
  const store = await checkForRecommendedStore(getState().addresses?.data.addresses, {}, 50, (place) =>
    chainActionCreators().storeInfo.fetchNearByStores(runtime.dispatch, place),
  );
  if (!isWaiting()) return;
  if (!store.storeId) return showNoStore();
  return showStore(store.storeId, {
    showRecommendedStore: true,
    changeButtonTitle: tr.string(StoreDetails.CHANGE),
    onChangeStore: () => openStoreListScreen(store, true),
    onSaveStore: () => handleSaveStore(store),
  });
}

function openStoreListScreen(store?: Picked, showRecommended?: boolean) {
  const preferred = storedStore();
  const place = preferred?.geoPoint ?? getState().storeInfo?.data.storeDetails?.geoPoint;
  return open('SelectStoreListScreen', {
    headerTitle: tr.string(SelectStoreList.CHANGE_YOUR_STORE),
    address: getStoreAddress(preferred, store),
    latitude: place?.latitude ?? Number.NaN,
    longitude: place?.longitude ?? Number.NaN,
    radius: 25,
    selectedStoreId: preferred?.storeId ?? '',
    onSelectStore: (picked: Picked, isWaiting: () => boolean) =>
      handleOnChangeStore(picked, isWaiting, showRecommended, store),
  });
}

const save = ({ storeId }: Picked) => savePreferredStore(runtime.dispatch, storeId);

async function closeAll() {
  await navDismissAll();
  await delayNavigation();
}

/** Things in the bag that wait in the old store move with it, which the member is asked about. */
async function handleOnChangeStore(picked: Picked, isWaiting: () => boolean, showRecommended?: boolean, from?: Picked) {
  if (getCartType(getState().cart.data.entries) === CART_TYPE.SHIP_ONLY) return handleOnStoreChange(picked, isWaiting);
  return open('ChangeStoreInfoScreen', {
    storeName: picked.storeName || picked.displayName,
    storeId: picked.storeId,
    storeData: picked,
    storeRef: from,
    showRecommendedStore: showRecommended,
    onChangeStore: () => openStoreListScreen(picked),
    onRemoveStore: handleRemoveStore,
    onSaveStore: () => handleSaveStore(picked),
  });
}

/** Whoever has gone elsewhere while the store was saved stays there. */
async function handleOnStoreChange(store: Picked, isWaiting: () => boolean) {
  await save(store);
  if (!isWaiting()) return;
  await closeAll();
  await showPreferredStore().catch(ignore);
}

async function handleSaveStore(store: Picked) {
  const saved = await save(store);
  await showSavedStore(saved?.storeId ?? '');
}

const handleRemoveStore = () =>
  open('RemoveSavedStoreScreen', { onRemoveStore: removeStore, preferredStore: storedStore() });

async function removeStore() {
  await closeAll();
  try {
    await flows().deletePreferredStore(runtime.dispatch, { storeId: storedStore()?.storeId ?? '' });
  } catch (error) {
    await showErrorPopup(error).catch(ignore);
    return;
  }
  await flows().fetchPreferredStore(runtime.dispatch).then(showNoStore).catch(ignore);
}
