import { StyleSheet } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { ErrorLabel, ErrorLabelStyles, TextWithVellsUnderline, TextWithVellsUnderlineSize } from '@/ui/controls';
import { getFormError } from '../form/getFormError';

/** Shows the server's error above the title, where the page begins. */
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
