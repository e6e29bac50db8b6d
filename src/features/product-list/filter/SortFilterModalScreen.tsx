import { useEffect } from 'react';
import { trKeys } from '@/i18n';
import type { FoundStore } from '@/records/store';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { trackFilterInteraction } from '../analytics';
import { SortFilter } from './SortFilter';

export type SortFilterProps = StyledScreenProps & {
  /** The component id of the list to filter. The list reloads after each tap on a filter. */
  productListComponentId: string;
  /** A store near the shopper, if one is already known. */
  recommendedStore?: Partial<FoundStore>;
};

function Screen(props: SortFilterProps) {
  useEffect(() => {
    trackFilterInteraction('expanded');
    return () => trackFilterInteraction('collapsed');
  }, []);
  return (
    <ScreenWrapper>
      <SortFilter {...props} />
    </ScreenWrapper>
  );
}

export const SortFilterModalScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductListSortFilterModal.FILTER_LABEL,
});
