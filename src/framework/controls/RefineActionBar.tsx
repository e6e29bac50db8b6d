import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { TextButton } from '../TextButton';

type Props = {
  onFilterPress: () => void;
  onSortPress: () => void;
  style?: StyleProp<ViewStyle>;
  filterButtonStyle?: StyleProp<ViewStyle>;
  filterButtonTextStyle?: StyleProp<TextStyle>;
  sortButtonStyle?: StyleProp<ViewStyle>;
  sortButtonTextStyle?: StyleProp<TextStyle>;
};

/** Two buttons that open the filters and the sort options of a list. */
export function RefineActionBar({ onFilterPress, onSortPress, ...looks }: Props) {
  const tr = useTr();
  const { filter, sort } = translationKeys.keel.sort.actions;
  return (
    <View style={[styles.row, looks.style]}>
      <TextButton
        label={tr.string(filter.actionBtn)}
        onPress={onFilterPress}
        style={[styles.button, looks.filterButtonStyle]}
        textStyle={[styles.text, looks.filterButtonTextStyle]}
      />
      <TextButton
        label={tr.string(sort.actionBtn)}
        onPress={onSortPress}
        style={[styles.button, styles.second, looks.sortButtonStyle]}
        textStyle={[styles.text, looks.sortButtonTextStyle]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  button: { flex: 1, height: 40, alignItems: 'center', justifyContent: 'center', backgroundColor: 'white' },
  second: { marginLeft: 10 },
  text: { fontSize: 16 },
});
