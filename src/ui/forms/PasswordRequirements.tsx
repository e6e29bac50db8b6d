import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';

const texts = trKeys.PasswordRequirements;

const rules = [
  { key: 'one-uppercase', text: texts.UPPERCASE, pattern: /[A-Z]/ },
  { key: 'one-lowercase', text: texts.LOWERCASE, pattern: /[a-z]/ },
  { key: 'one-number', text: texts.NUMBER, pattern: /\d/ },
  { key: 'one-special-character', text: texts.SPECIAL, pattern: /\W/ },
  { key: 'eight-character-minimum', text: texts.CHARACTER_COUNT, pattern: /^.{8,}$/s },
];
/** Few people would ever hit on it, so it is only said to whom it stops. */
const noUnderscore = { key: 'no-underscore', text: texts.NO_UNDERSCORE, pattern: /^[^_]*$/ };

type Props = { password?: string; fieldTouched?: boolean; fieldFocused?: boolean; errorMode?: boolean };

/** Says while a new password is typed what it still lacks. */
export function PasswordRequirements({ password = '', fieldTouched, fieldFocused, errorMode }: Props) {
  const tr = useTr();
  if (!fieldFocused && !errorMode) return null;
  const shown = noUnderscore.pattern.test(password) ? rules : [...rules, noUnderscore];
  return (
    <View>
      <Text style={styles.title}>{tr.string(texts.PASSWORDS_MUST_HAVE)}</Text>
      {shown.map(({ key, text, pattern }) => {
        const isMet = pattern.test(password);
        return (
          <Text key={key} style={[styles.rule, isMet ? styles.met : fieldTouched && styles.missed]}>
            {` ${isMet ? '✓' : '•'} ${tr.string(text)}`}
          </Text>
        );
      })}
    </View>
  );
}

const line = { ...typography.meta, color: palette.grey };
const styles = StyleSheet.create({
  title: { ...line, marginVertical: 5 },
  rule: { ...line, marginBottom: 5 },
  met: { color: palette.darkGreen },
  missed: { color: palette.darkRed },
});
