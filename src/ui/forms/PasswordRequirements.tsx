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
/** Shown only if the password breaks this rule, because few people use an underscore. */
const underscoreRule = { key: 'no-underscore', text: texts.NO_UNDERSCORE, pattern: /^[^_]*$/ };

type Props = { password?: string; fieldTouched?: boolean; fieldFocused?: boolean; errorMode?: boolean };

/** Shows which rules a new password still breaks while it is typed. */
export function PasswordRequirements({ password = '', fieldTouched, fieldFocused, errorMode }: Props) {
  const tr = useTr();
  if (!fieldFocused && !errorMode) return null;
  const shownRules = underscoreRule.pattern.test(password) ? rules : [...rules, underscoreRule];
  return (
    <View>
      <Text style={styles.title}>{tr.string(texts.PASSWORDS_MUST_HAVE)}</Text>
      {shownRules.map(({ key, text, pattern }) => {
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

const lineStyle = { ...typography.meta, color: palette.grey };
const styles = StyleSheet.create({
  title: { ...lineStyle, marginVertical: 5 },
  rule: { ...lineStyle, marginBottom: 5 },
  met: { color: palette.darkGreen },
  missed: { color: palette.darkRed },
});
