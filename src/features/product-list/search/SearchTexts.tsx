import { typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = { title: string; texts: string[]; onSelect: (text: string) => unknown };

/** A list of search texts. Tapping one starts the search. */
export const SearchTexts = ({ title, texts, onSelect }: Props) => (
  <View style={styles.list}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    {texts.map((text) => (
      <Touchable key={text} role="link" onPress={() => onSelect(text)}>
        <Text style={styles.text}>{text}</Text>
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { paddingHorizontal: 35, paddingTop: 24 },
  title: { ...typography.header2, marginBottom: 6, textTransform: 'uppercase' },
  text: { ...typography.paragraph, paddingVertical: 10 },
});
