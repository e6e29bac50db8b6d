import { StyleSheet } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { ErrorLabel, ErrorLabelStyles, TextWithVellsUnderline, TextWithVellsUnderlineSize } from '@/ui/controls';
import { getFormError } from '../form/getFormError';

/** The title of the form. If the registration has failed, the error is shown above it. */
export const FormHeader = ({ title, status }: { title: string; status: unknown }) => (
  <>
    <ErrorLabel error={getFormError(status)} style={styles.error} />
    <TextWithVellsUnderline
      label={title}
      size={TextWithVellsUnderlineSize.h2}
      style={styles.title}
      automationId={automation.id.CreateAccountScreen.Header}
    />
  </>
);

const styles = StyleSheet.create({
  error: { ...StyleSheet.flatten(ErrorLabelStyles.error), textAlign: 'center', marginBottom: 16 },
  title: { marginBottom: 24 },
});
