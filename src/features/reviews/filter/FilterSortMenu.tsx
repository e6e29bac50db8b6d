import capitalize from 'lodash/capitalize';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ItemPicker } from '@/ui/forms';
import { countSelectedFilters, type ReviewCounts, type ReviewFilters } from '../model/filters';
import { type ReviewSort, ReviewSortValues } from '../model/sorts';

/** What the list of reviews passes to the filter screen. */
export type FilterProps = {
  pc9?: string;
  contentLocale?: string;
  filtersActive: ReviewFilters;
  counts?: ReviewCounts;
  applyFilter: (filters: ReviewFilters) => void;
};

type Props = FilterProps & { selectedSortValue: ReviewSort; applySort: (sort: ReviewSort) => void };

const testIds = automation.id.DetailedProductReview;

/** The controls to filter and sort the reviews. They stay visible while the list scrolls. */
export function FilterSortMenu({ selectedSortValue, applySort, ...filter }: Props) {
  const tr = useTr();
  const count = countSelectedFilters(filter.filtersActive);
  const Icon = count ? SvgRes.SortFilterActive : SvgRes.SortFilterInactive;
  const { FILTER_ACTIVE_ICON, FILTER_INACTIVE_ICON } = trKeys.ImageAltText;
  const sortBy = tr.string(trKeys.ProductListSortFilterModal.SORT_BY);
  const open = () => navShowModal({ name: 'ProductReviewsFilterScreen', passProps: filter }).catch(() => {});
  return (
    <View style={styles.bar}>
      <Touchable
        role="button"
        aria-label={`${tr.string(count ? FILTER_ACTIVE_ICON : FILTER_INACTIVE_ICON)}${count ? ` (${count})` : ''}`}
        testID={testIds.FilterActiveIcon}
        style={styles.filter}
        onPress={open}
      >
        <Icon aria-hidden />
        {count > 0 && <Text style={typography.meta}>({count})</Text>}
      </Touchable>
      <View style={styles.sort}>
        <Text style={typography.meta} testID={testIds.SortBy}>
          {capitalize(sortBy)}
        </Text>
        <ItemPicker
          items={ReviewSortValues}
          selectedItem={selectedSortValue}
          keyExtractor={({ id }) => id}
          valueExtractor={({ value }) => value}
          labelExtractor={({ label }) => tr.string(label)}
          label={sortBy}
          displayLabel={false}
          optionTitle={sortBy}
          showPickerAsKeyboard
          withOptions
          mode="dialog"
          simpleDropDownPickerStyle={styles.dropDown}
          selectedItemTextStyle={styles.selected}
          pickerStyle={styles.picker}
          automationId={testIds.MostRecent}
          onItemChange={(sort) => {
            if (sort && sort.id !== selectedSortValue.id) applySort(sort);
          }}
        />
        {!isVka && (
          <View aria-hidden style={styles.arrow}>
            <SvgRes.BottomArrow testID={testIds.SortDropDownArrow} />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 56,
    paddingHorizontal: 24,
    backgroundColor: palette.white,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  filter: { minHeight: 44, minWidth: 44, flexDirection: 'row', alignItems: 'center', gap: 4 },
  sort: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, columnGap: 4 },
  picker: { borderBottomWidth: 0 },
  selected: { ...typography.metaBold, marginTop: 18, marginBottom: 18 },
  dropDown: { width: 230 },
  arrow: { pointerEvents: 'none' },
});
