import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

export function TopSearches({ topSearches, onSelect }: { topSearches: string[]; onSelect: (text: string) => unknown }) {
  const tr = useTr();
  if (topSearches.length === 0) return null;
  return (
    <View style={styles.list}>
      <Text role="heading" style={styles.title}>
        {tr.string(trKeys.Search.TOP_SEARCHES)}
      </Text>
      {topSearches.map((text) => (
        <Touchable key={text} role="link" onPress={() => onSelect(text)}>
          <Text style={typography.paragraph}>{text}</Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: 16, paddingHorizontal: 35, paddingTop: 24 },
  title: { ...typography.header2, textTransform: 'uppercase' },
});
