import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CheckboxField } from '@/ui/forms';
import { goToLink, Links } from '@/ui/links';
import type { ReviewForm } from './choices';

const testIds = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

/** A review can only be sent after the terms are accepted. */
export function TermsField({ formik }: { formik: ReviewForm }) {
  const tr = useTr();
  const link = (text: string, testID: string, onPress: () => void) => (
    <Text role="link" style={styles.link} testID={testID} onPress={onPress}>
      {text}
    </Text>
  );
  const [intro, privacy, and, terms] = [
    texts.BY_SUBMITTING_A_REVIEW,
    texts.VKCO_PRIVACY,
    texts.AND,
    texts.TERMS_OF_USE,
  ].map((key) => tr.string(key));
  return (
    <View>
      <CheckboxField
        formik={formik}
        fieldName="submitting"
        accessibilityLabel={`${intro}${privacy}${and}${terms}`}
        automationId={testIds.SubmitButtonCheckbox}
        textWithLinks={
          <Text style={styles.text} testID={testIds.BySubmitingAReviewText}>
            {intro}
            {link(privacy ?? '', testIds.VkcoPrivacy, goToLink(Links.PRIVACY))}
            {and}
            {link(terms ?? '', testIds.TermsOfUse, goToLink(Links.TERMS_OF_USE))}
          </Text>
        }
      />
      <Text style={typography.meta} testID={testIds.YouMayReceiveEmails}>
        {tr.string(texts.YOU_MAY_RECEIVE_EMAILS)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  text: { ...typography.meta, flex: 1, paddingTop: 14 },
  link: { textDecorationLine: 'underline' },
});
