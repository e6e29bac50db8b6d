import { palette, typography } from '@/design/theme';
import { type TextKey, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { goToLink, Links } from '@/ui/links';

type Props = {
  texts: { privacyPolicyPrefix: TextKey; privacyPolicyText: TextKey };
  automationId: string;
  hideCountrySelector?: boolean;
};

/** A line of text that opens the privacy policy. */
export function PrivacyLine({ texts, automationId, hideCountrySelector }: Props) {
  const tr = useTr();
  return (
    <Touchable
      role="link"
      testID={automationId}
      style={styles.touch}
      onPress={goToLink(Links.PRIVACY, undefined, hideCountrySelector)}
    >
      <Text style={styles.text}>
        {`${tr.string(texts.privacyPolicyPrefix).trim()} `}
        <Text style={styles.link}>{tr.string(texts.privacyPolicyText)}</Text>
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  touch: { minHeight: 44, justifyContent: 'center', alignSelf: 'center' },
  text: { ...typography.meta, color: palette.grey, textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
});
