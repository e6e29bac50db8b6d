import { palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Facet, FacetValue } from '@/records/search';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset } from '@/ui/controls';
import { getFormattedFacetTitle, isSortFacet } from '../model/facets';

const testIds = automation.id.Filter;

type Props = { facet: Facet; choose: (facet: Facet, value: FacetValue) => void };

export function FacetSection({ facet, choose }: Props) {
  const tr = useTr();
  const { name, values } = facet;
  const isOrder = isSortFacet(facet);
  const title = getFormattedFacetTitle(facet, tr);
  const count = values.filter(({ selected }) => selected).length;
  return (
    <Accordion
      accessibilityLabel={title}
      style={styles.section}
      paddingHorizontal={24}
      title={
        <View style={styles.titleRow}>
          <Text style={styles.title} testID={format(testIds.FilterByCategoryTitle, { index: name })}>
            {title}
          </Text>
          {!isOrder && count > 0 && (
            <Text style={typography.meta} testID={format(testIds.FilterByCount, { index: name })}>
              ({count})
            </Text>
          )}
        </View>
      }
    >
      {values.map((value) => (
        <Checkbox
          key={value.name}
          preset={isOrder ? CheckboxPreset.circle : CheckboxPreset.square}
          label={value.name}
          isSelected={value.selected}
          style={styles.value}
          automationId={format(value.selected ? testIds.FilterByItemCheckbox_Selected : testIds.FilterByItemCheckbox, {
            index: value.name,
          })}
          automationIdTitle={format(testIds.FilterByItemTitle, { index: value.name })}
          onDebouncedSelect={() => choose(facet, value)}
        />
      ))}
    </Accordion>
  );
}

const styles = StyleSheet.create({
  section: { borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  titleRow: { flexDirection: 'row', justifyContent: 'space-between', paddingRight: 18 },
  title: { ...typography.header4, textTransform: 'uppercase' },
  value: { minHeight: 44, marginVertical: 6 },
});
