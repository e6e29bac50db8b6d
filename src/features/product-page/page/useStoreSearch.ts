import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { showLoginPopoverModal } from '@/data/loginModal';
import { choosePreferredStore } from '@/features/stores';
import type { VariantOption } from '@/records/product';
import { useAppDispatch, useAppSelector } from '@/store';
import { trackProductPageEvent } from '../analytics';
import type { SectionScroller } from './sectionScroller';

/** Lets the shopper choose another pickup store. */
export function useStoreSearch(
  componentId: string,
  variantOption: VariantOption | undefined,
  show: SectionScroller['show'],
) {
  const dispatch = useAppDispatch();
  const uid = useAppSelector(({ user }) => user.data.uid);

  async function handleSelectStore(store: { storeId?: string }) {
    await choosePreferredStore(dispatch, store);
    return () => show('shipping');
  }

  function search() {
    // With `dismissModal`, only the store search closes after the choice. Otherwise all modals would close, and the
    // product page may itself be in one, for example if it was opened from an order.
    const passProps = { variantOption, onSelectStore: handleSelectStore, dismissModal: true };
    const trackSearch = () => trackProductPageEvent('BOPIS Select Your Store Click');
    return navShowModal({ name: 'SelectStoreScreen', passProps }).then(trackSearch, trackSearch);
  }

  // Guests must sign in first, because the store is saved in the member's account.
  const searchStore = () => (uid ? search() : showLoginPopoverModal(true, componentId, true, search).catch(ignore));
  return { handleSelectStore, searchStore };
}
