import { Modal } from '@/platform/ui';
import { SearchScreen, type SearchScreenProps } from './SearchScreen';
import type { SearchItem } from './searchHistory';

type Props<Item extends SearchItem> = SearchScreenProps<Item> & { visible: boolean };

/** The modal does not close by itself: the caller must set `visible` to false in `onClose`. */
export const SearchModal = <Item extends SearchItem>({ visible, ...screen }: Props<Item>) => (
  <Modal visible={visible} aria-label="Search" animationType="fade" onRequestClose={screen.onClose}>
    <SearchScreen {...screen} />
  </Modal>
);
