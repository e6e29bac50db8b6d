import { StyleSheet, Text, TouchableHighlight } from '@/platform/ui';

/** A row of the developer menu. */
export const TouchableRow = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <TouchableHighlight role="button" underlayColor="#eee" style={styles.row} onPress={onPress}>
    <Text>{text}</Text>
  </TouchableHighlight>
);

const styles = StyleSheet.create({
  row: { width: '100%', paddingVertical: 15, paddingHorizontal: 10, borderBottomWidth: 1, borderBottomColor: '#eee' },
});
