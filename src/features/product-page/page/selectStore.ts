import { CART_TYPE, getCartType } from '@/commerce/entries';
import { navDismissAll, navShowModal } from '@/core/navigation';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';

const ignore = () => {};

type Chosen = { storeId?: string; storeName?: string; displayName?: string };

/** A bag with things to be picked up moves to the new store as a whole, which the shopper is asked about. */
export async function selectStore(dispatch: Dispatch, chosen: Chosen, current: object = {}): Promise<void> {
  const { storeId = '', storeName, displayName } = chosen;
  if (getCartType(getState().cart.data.entries) !== CART_TYPE.SHIP_ONLY) {
    const passProps = {
      storeName: storeName || displayName,
      storeId,
      storeData: current,
      storeRef: current,
      dismissModal: true,
    };
    await navShowModal({ name: 'ChangeStoreInfoScreen', passProps }).catch(ignore);
    return;
  }
  const { shopTheStore } = chainActionCreators();
  await shopTheStore.updatePreferredStore(dispatch, { storeId }).catch(ignore);
  actionCreators.category.setOutOfStockStoreSelected(dispatch, false);
  await shopTheStore.fetchPreferredStore(dispatch).catch(ignore);
  await navDismissAll().catch(ignore);
}
