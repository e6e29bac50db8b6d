import { palette, typography } from '@/design/theme';
import { StyleSheet, Text } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { goToLink, Links } from '@/ui/links';

type Props = { prefix: string; linkText: string; automationId: string; hideCountrySelector?: boolean };

/** "Our Privacy Policy", which opens it. */
export function PrivacyLine({ prefix, linkText, automationId, hideCountrySelector }: Props) {
  return (
    <Touchable
      role="link"
      testID={automationId}
      style={styles.touch}
      onPress={goToLink(Links.PRIVACY, undefined, hideCountrySelector)}
    >
      <Text style={styles.text}>
        {`${prefix.trim()} `}
        <Text style={styles.link}>{linkText}</Text>
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  touch: { minHeight: 44, justifyContent: 'center', alignSelf: 'center' },
  text: { ...typography.meta, color: palette.grey, textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
});
