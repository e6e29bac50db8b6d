import { useRef, useState } from 'react';
import { navDismissOrPop } from '@/core/navigation';
import { bazaarvoice } from '@/data/reviews';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { Checkbox, CTAButton, CTAButtonPreset, Touchable, useRowButtonStyle } from '@/ui/controls';
import { trackReviewPageFiltersApplied } from '@/ui/reviews';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import {
  countSelectedFilters,
  type FilterKind,
  filterKinds,
  filterSections,
  getAvailableValues,
  getReviewQuery,
  noFilters,
  REVIEW_LIMIT_V2,
  type ReviewFilters,
  serializeFilters,
  toggleFilter,
} from '../model/filters';
import type { FilterProps } from './FilterSortMenu';

type Props = StyledScreenProps & FilterProps;

const texts = trKeys.Reviews;

/**
 * The sections that are open at first: those with selected filters, or the section for stars if no filter is selected.
 */
const getOpenSections = (filters: ReviewFilters) =>
  countSelectedFilters(filters) ? filterKinds.filter((kind) => filters[kind].length > 0) : ['FILTER_RATING'];

/** The filters for the reviews. The list only changes when the shopper presses the button to apply them. */
function Screen(props: Props) {
  const { componentId, navTransitionType, pc9, contentLocale, filtersActive, applyFilter } = props;
  const tr = useTr();
  const sideBySide = useRowButtonStyle();
  const [filters, setFilters] = useState(filtersActive);
  const [counts, setCounts] = useState(props.counts);
  const [open, setOpen] = useState<readonly string[]>(() => getOpenSections(filtersActive));
  /** False if the counts for the selected filters could not be loaded. */
  const [isCounted, setIsCounted] = useState(true);
  const [isUpdating, setIsUpdating] = useState(false);
  const latestRequest = useRef(0);

  /** Selects filters, and requests how many reviews match them and which other filters are possible. */
  async function choose(next: ReviewFilters) {
    latestRequest.current += 1;
    const thisRequest = latestRequest.current;
    setFilters(next);
    setIsUpdating(true);
    const query = {
      ...getReviewQuery(pc9, contentLocale, next),
      limit: REVIEW_LIMIT_V2,
      filteredStats: 'Reviews' as const,
    };
    const [newCounts] = await bazaarvoice.fetchReviewDetails(query).catch(() => []);
    if (thisRequest !== latestRequest.current) return;
    if (newCounts) setCounts(newCounts);
    setIsCounted(newCounts !== undefined);
    setIsUpdating(false);
  }
  const close = () => navDismissOrPop({ componentId, navTransitionType }).catch(() => {});
  const show = () => {
    trackReviewPageFiltersApplied(serializeFilters(filters), pc9);
    applyFilter(filters);
    return close();
  };

  // If the counts have not loaded, all filters can be selected.
  const available = counts && getAvailableValues(filters, counts);
  const count = isCounted && countSelectedFilters(filters) ? (counts?.filteredStatistics?.reviewCount ?? 0) : 0;
  return (
    <ScreenWrapper>
      <ScrollView style={styles.sections}>
        {filterKinds.map((kind) => (
          <Section
            key={kind}
            kind={kind}
            filters={filters}
            isOpen={open.includes(kind)}
            toggle={() => setOpen(open.includes(kind) ? open.filter((section) => section !== kind) : [...open, kind])}
            canChoose={(value) => !isUpdating && available?.[kind].has(value) !== false}
            choose={choose}
          />
        ))}
      </ScrollView>
      <View style={styles.buttons}>
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(texts.FILTER_CLEAR_CTA)}
          disabled={isUpdating}
          style={sideBySide}
          onDebouncedPress={() => choose(noFilters)}
        />
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={
            count
              ? tr.string(texts.FILTER_APPLY_FILTERS_CTA_WITH_COUNT, { count })
              : tr.string(texts.FILTER_APPLY_FILTERS_CTA)
          }
          disabled={isUpdating}
          style={sideBySide}
          onDebouncedPress={show}
        />
      </View>
    </ScreenWrapper>
  );
}

type SectionProps = {
  kind: FilterKind;
  filters: ReviewFilters;
  isOpen: boolean;
  toggle: () => void;
  canChoose: (value: ReviewFilters[FilterKind][number]) => boolean;
  choose: (filters: ReviewFilters) => unknown;
};

function Section({ kind, filters, isOpen, toggle, canChoose, choose }: SectionProps) {
  const tr = useTr();
  const { title, values } = filterSections[kind];
  const Sign = isOpen ? SvgRes.Dash : SvgRes.Add;
  return (
    <View style={styles.section}>
      <Touchable role="button" aria-expanded={isOpen} style={styles.header} onPress={toggle}>
        <Text style={typography.header4}>{tr.string(title)}</Text>
        <Sign aria-hidden />
      </Touchable>
      {isOpen &&
        values.map(([value, label]) => (
          <Checkbox
            key={value}
            label={tr.string(label)}
            isSelected={filters[kind].includes(value)}
            disabled={!canChoose(value)}
            onDebouncedSelect={() => choose(toggleFilter(filters, kind, value))}
          />
        ))}
    </View>
  );
}

export const ProductReviewFilterScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.REVIEWS_TITLE,
});

const styles = StyleSheet.create({
  sections: { flex: 1 },
  section: { paddingHorizontal: 12, borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  header: {
    minHeight: 56,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, padding: 24 },
});
