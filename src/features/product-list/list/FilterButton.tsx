import { fontFamily } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import type { Facet } from '@/records/search';
import { Touchable } from '@/ui/controls';
import { getSelectedFacets, isValueChip } from '../model/facets';

type Props = { facets?: Facet[]; onPress: () => unknown; automationId?: string };

export function FilterButton({ facets, onPress, automationId }: Props) {
  const tr = useTr();
  const count = getSelectedFacets(facets, tr).filter(isValueChip).length;
  return (
    <Touchable
      role="button"
      aria-label={tr.string(trKeys.ImageAltText.FILTER_PRODUCTS)}
      testID={automationId}
      style={SortFilterButtonStyles.button}
      onPress={onPress}
    >
      <Text style={SortFilterButtonStyles.label}>
        {tr.string(trKeys.ProductListSortFilterModal.FILTER_LABEL)}
        {count > 0 && ` (${count})`}
      </Text>
    </Touchable>
  );
}

export const SortFilterButtonStyles = StyleSheet.create({
  button: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' },
  label: {
    fontFamily: fontFamily.arial,
    fontWeight: '400',
    fontSize: 12,
    lineHeight: 16,
    letterSpacing: 1,
    marginLeft: 4,
  },
});
