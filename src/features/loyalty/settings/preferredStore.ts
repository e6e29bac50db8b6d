import { getStoreAddress } from '@/commerce/stores/labels';
import { checkForRecommendedStore } from '@/commerce/stores/nearby';
import { ignore } from '@/core/ignore';
import { delayNavigation, navDismissAll, navShowModal, rememberScreen } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { trackSettingOpened } from '@/features/account';
import { choosePreferredStore, savePreferredStore } from '@/features/stores';
import { tr, trKeys } from '@/i18n';
import type { Props } from '@/platform/navigation';
import type { FoundStore } from '@/records/store';
import { chainActionCreators, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';

/**
 * Shows, selects, changes and removes the store where a member prefers to pick up orders. Each screen receives the
 * functions for the next steps as props.
 */

type PickedStore = Partial<FoundStore>;

const { SelectStoreList, Settings, StoreDetails } = trKeys;

const openModal = (name: string, passProps: Props) => navShowModal({ name, passProps }).catch(ignore);
const getStoreFlows = () => chainActionCreators().shopTheStore;
const getSavedStore = () => getState().shopTheStore?.data.preferredStore;

const openNoSavedStoreScreen = () => openModal('NoSavedStoreScreen', { onSelectStore: changeStore });

const showStore = (storeRef: string, more: Props) =>
  openModal('StoreDetailsScreen', { storeRef, headerTitle: tr.string(StoreDetails.MY_PREFERRED_STORE), ...more });

const showSavedStore = (storeRef: string) =>
  showStore(storeRef, { onChangeStore: () => openStoreListScreen(), onRemoveStore: handleRemoveStore });

export async function showPreferredStore(): Promise<void> {
  trackSettingOpened(Settings.PREFERRED_PICKUP_STORE);
  const isSameScreen = rememberScreen();
  try {
    const store = await getStoreFlows().fetchPreferredStore(runtime.dispatch);
    if (!isSameScreen()) return;
    if (store?.storeId) await showSavedStore(store.storeId);
    else await showRecommendedStore(isSameScreen);
  } catch (error) {
    if (isSameScreen()) await showErrorPopup(error);
  }
}

/**
 * Shows the first store near the member, or near the member's home. If there is none, the member can search for one.
 */
async function showRecommendedStore(isSameScreen: () => boolean) {
  const store = await checkForRecommendedStore(getState().addresses?.data.addresses, {}, 50, (place) =>
    chainActionCreators().storeInfo.fetchNearByStores(runtime.dispatch, place),
  ).catch((): PickedStore => ({}));
  if (!isSameScreen()) return;
  if (!store.storeId) return openNoSavedStoreScreen();
  return showStore(store.storeId, {
    showRecommendedStore: true,
    changeButtonTitle: tr.string(StoreDetails.CHANGE),
    onChangeStore: () => openStoreListScreen(store),
    onSaveStore: () => handleSaveStore(store),
  });
}

function openStoreListScreen(store?: PickedStore) {
  const preferred = getSavedStore();
  const place = preferred?.geoPoint ?? getState().storeInfo?.data.storeDetails?.geoPoint;
  return openModal('SelectStoreListScreen', {
    headerTitle: tr.string(SelectStoreList.CHANGE_YOUR_STORE),
    address: getStoreAddress(preferred, store),
    latitude: place?.latitude ?? Number.NaN,
    longitude: place?.longitude ?? Number.NaN,
    radius: 25,
    selectedStoreId: preferred?.storeId ?? '',
    onSelectStore: changeStore,
  });
}

async function closeAllModals() {
  await navDismissAll();
  await delayNavigation();
}

/**
 * Sets the preferred store, unless the member declines the change. In both cases, resolves to a function that shows the
 * preferred store.
 */
async function changeStore(picked: PickedStore) {
  await choosePreferredStore(runtime.dispatch, picked);
  return () => delayNavigation().then(showPreferredStore);
}

async function handleSaveStore({ storeId }: PickedStore) {
  const isSameScreen = rememberScreen();
  const saved = await savePreferredStore(runtime.dispatch, storeId);
  if (isSameScreen()) await showSavedStore(saved?.storeId ?? '');
}

const handleRemoveStore = () =>
  openModal('RemoveSavedStoreScreen', { onRemoveStore: removeStore, preferredStore: getSavedStore() });

async function removeStore() {
  await closeAllModals();
  const isSameScreen = rememberScreen();
  try {
    await getStoreFlows().deletePreferredStore(runtime.dispatch, { storeId: getSavedStore()?.storeId ?? '' });
  } catch (error) {
    await showErrorPopup(error);
    return;
  }
  await getStoreFlows().fetchPreferredStore(runtime.dispatch).catch(ignore);
  if (isSameScreen()) await openNoSavedStoreScreen();
}
