import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { showLoginPopoverModal } from '@/data/loginModal';
import { chooseStore } from '@/features/stores';
import type { VariantOption } from '@/records/product';
import { useAppDispatch, useAppSelector } from '@/store';
import { trackEvent } from '../analytics';
import type { Sections } from './sections';

/** The way to another store for what is picked up. */
export function useStoreSearch(componentId: string, variantOption: VariantOption | undefined, show: Sections['show']) {
  const dispatch = useAppDispatch();
  const uid = useAppSelector(({ user }) => user.data.uid);

  async function handleSelectStore(chosen: { storeId?: string }) {
    await chooseStore(dispatch, chosen);
    return () => show('shipping');
  }

  function search() {
    // The product may stand in a modal itself, as one from the orders does.
    const passProps = { variantOption, onSelectStore: handleSelectStore, dismissModal: true };
    const tell = () => trackEvent('BOPIS Select Your Store Click');
    return navShowModal({ name: 'SelectStoreScreen', passProps }).then(tell, tell);
  }

  // Guests sign in first, since the store is kept with the member.
  const searchStore = () => (uid ? search() : showLoginPopoverModal(true, componentId, true, search).catch(ignore));
  return { handleSelectStore, searchStore };
}
