import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { FlatList, StyleSheet, Text, View } from '@/platform/ui';
import type { Facet } from '@/records/search';
import { useAppSelector } from '@/store';
import { Touchable } from '@/ui/controls';
import {
  type Chip,
  capitaliseFirstLetter,
  getChipTitle,
  getSelectedFacets,
  isValueChip,
  type ValueChip,
} from '../model/facets';

type Props = {
  facets?: Facet[];
  remove: (chip: ValueChip) => unknown;
  clear: () => unknown;
};

/** One chip for each selected filter, with a button that removes the filter. The last chip removes all filters. */
export function FilterFacets({ facets, remove, clear }: Props) {
  const tr = useTr();
  const chips = getSelectedFacets(facets, tr);
  if (chips.length === 0) return null;
  return (
    <FlatList<Chip>
      horizontal
      showsHorizontalScrollIndicator={false}
      data={chips}
      keyExtractor={(chip) => `${chip.facetCode} ${chip.name}`}
      style={FilterFacetStyles.row}
      renderItem={({ item }) =>
        isValueChip(item) ? (
          <FilterChip chip={item} remove={() => remove(item)} />
        ) : (
          <Touchable role="button" style={FilterFacetStyles.clearAll} onPress={clear}>
            <SvgRes.CloseSmallDark aria-hidden />
            <Text style={[FilterFacetStyles.value, FilterFacetStyles.underlined]}>
              {capitaliseFirstLetter(item.name)}
            </Text>
          </Touchable>
        )
      }
    />
  );
}

function FilterChip({ chip, remove }: { chip: ValueChip; remove: () => unknown }) {
  const tr = useTr();
  const country = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode);
  return (
    <View style={FilterFacetStyles.pill}>
      <Touchable
        role="button"
        aria-label={`${tr.string(trKeys.Common.REMOVE)} ${chip.name}`}
        hitSlop={4}
        onPress={remove}
      >
        <SvgRes.CloseSmallDark aria-hidden />
      </Touchable>
      <View style={FilterFacetStyles.texts}>
        <Text style={FilterFacetStyles.title}>{getChipTitle(chip, country)}</Text>
        <Text style={FilterFacetStyles.value}>{chip.name}</Text>
      </View>
    </View>
  );
}

const chipStyle = { minHeight: 40, flexDirection: 'row', alignItems: 'center', marginRight: 15 } as const;

export const FilterFacetStyles = StyleSheet.create({
  row: { flexGrow: 0, marginLeft: 10, marginBottom: 10 },
  pill: { ...chipStyle, borderWidth: 1, borderColor: palette.borderGrey },
  clearAll: chipStyle,
  texts: { paddingRight: 10 },
  title: { ...typography.info, fontSize: 10, fontWeight: '400', lineHeight: 15 },
  value: { ...typography.meta, fontSize: 14, fontWeight: '400', textAlign: 'left' },
  underlined: { textDecorationLine: 'underline' },
});
