import { ActivityIndicator, StyleSheet, View } from '@/platform/ui';
import { TextWithVellsUnderline } from '@/ui/controls';
import { type ConditionalList, type LabelledAction, withoutEmptyItems } from './conditionalList';

/** Links to other actions for a purchase. They are shown side by side if there is room. */
export function Links({ of }: { of?: ConditionalList<LabelledAction> }) {
  const links = withoutEmptyItems(of);
  if (links.length === 0) return null;
  return (
    <View style={styles.row}>
      {links.map(({ label, onPress, id, isBusy }) =>
        isBusy ? (
          <ActivityIndicator key={label} aria-label={label} style={styles.busy} />
        ) : (
          <TextWithVellsUnderline key={label} label={label} automationId={id} onDebouncedPress={onPress} />
        ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24 },
  busy: { minWidth: 80, minHeight: 44 },
});
