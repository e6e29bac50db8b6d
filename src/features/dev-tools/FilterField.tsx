import { palette, typography } from '@/design/theme';
import { StyleSheet, TextInput } from '@/platform/ui';

type Props = { placeholder: string; value: string; onChangeText: (text: string) => void };

export const FilterField = (props: Props) => (
  <TextInput
    {...props}
    aria-label={props.placeholder}
    autoCapitalize="none"
    autoCorrect={false}
    placeholderTextColor={palette.grey}
    style={styles.field}
  />
);

const styles = StyleSheet.create({
  field: {
    ...typography.paragraph,
    minHeight: 44,
    flexShrink: 0,
    marginHorizontal: 15,
    marginVertical: 12,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: palette.borderGrey,
  },
});
