import { palette } from '@/design/theme';
import { StyleSheet, View } from '@/platform/ui';
import type { ProductList } from '@/records/search';
import { automation } from '@/ui/automation';
import type { ValueChip } from '../model/facets';
import { DropDownMenu, type MenuPosition } from './DropDownMenu';
import { FilterButton } from './FilterButton';
import { FilterFacets } from './FilterFacets';

type Props = Partial<Pick<ProductList, 'facets' | 'sorts'>> & {
  openFilter: () => unknown;
  isMenuOpen: boolean;
  openMenu: (place: MenuPosition) => void;
  remove: (chip: ValueChip) => unknown;
  clear: () => unknown;
};

/** Shows the filters and the sort order of a list, with the controls to change them. */
export function FilterBar({ facets, sorts, openFilter, isMenuOpen, openMenu, remove, clear }: Props) {
  return (
    <View style={styles.bar}>
      <View style={styles.row}>
        <View style={styles.filter}>
          <FilterButton facets={facets} onPress={openFilter} automationId={automation.id.Search.FilterButton} />
        </View>
        <DropDownMenu sorts={sorts} isOpen={isMenuOpen} open={openMenu} />
      </View>
      <FilterFacets facets={facets} remove={remove} clear={clear} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: palette.white },
  row: { flexDirection: 'row', minHeight: 40, marginHorizontal: 10, marginBottom: 8 },
  filter: { flex: 1, marginRight: 5, borderWidth: 1, borderColor: palette.borderGrey },
});
