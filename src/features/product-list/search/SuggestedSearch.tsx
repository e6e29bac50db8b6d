import { typography } from '@/design/theme';
import { ScrollView, StyleSheet, Text } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = { suggestions: string[]; onSelect: (suggestion: string) => unknown };

export const SuggestedSearch = ({ suggestions, onSelect }: Props) => (
  <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.list}>
    <Text role="heading" style={typography.header2}>
      SUGGESTED
    </Text>
    {suggestions.map((suggestion) => (
      <Touchable key={suggestion} role="link" onPress={() => onSelect(suggestion)}>
        <Text style={styles.suggestion}>{suggestion}</Text>
      </Touchable>
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  list: { paddingHorizontal: 35, paddingTop: 30 },
  suggestion: { ...typography.paragraph, paddingVertical: 10 },
});
