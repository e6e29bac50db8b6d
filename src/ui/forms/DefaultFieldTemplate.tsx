import { createContext, type ReactNode, use, useEffect, useId } from 'react';
import { getGlobalProperties, trackWithEvent } from '@/core/analytics';
import { palette, typography } from '@/design/theme';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';

export async function trackFormikError(errorMessage: string) {
  try {
    await trackWithEvent('Error Message', { ...getGlobalProperties(), error_message: errorMessage });
  } catch (error) {
    console.log('Analytics profile failed to track: ', error);
  }
}

export type FieldFrame = {
  instruction?: string;
  instructionStyle?: StyleProp<TextStyle>;
  fieldStyle?: StyleProp<ViewStyle>;
};

type Props = FieldFrame & {
  error?: string;
  touched?: boolean;
  /** Said in green once the field is right. */
  validationMessage?: string;
  /** Gives the error its room only when there is one. */
  errorAnimation?: boolean;
  /** The list of rules says everything then. */
  newPasswordMode?: boolean;
  children: ReactNode;
};

const MessagesContext = createContext<string | undefined>(undefined);

/** Ties an input to the lines below it, which browsers read out with it. Phones get them as a hint. */
export const useMessages = (): object => ({ 'aria-describedby': use(MessagesContext) });

/** What stands around every field: its instruction, and what is right or wrong with it. */
export function DefaultFieldTemplate({
  error,
  touched = false,
  instruction,
  instructionStyle,
  fieldStyle,
  validationMessage,
  errorAnimation = false,
  newPasswordMode = false,
  children,
}: Props) {
  const shownError = touched ? error : undefined;
  const messagesId = useId();
  useEffect(() => {
    if (shownError) void trackFormikError(shownError);
  }, [shownError]);
  return (
    <View style={[styles.field, newPasswordMode && styles.withoutError, fieldStyle]}>
      <MessagesContext value={messagesId}>{children}</MessagesContext>
      <View id={messagesId}>
        {Boolean(instruction) && !shownError && !newPasswordMode && (
          <Text style={[styles.instruction, instructionStyle]}>{instruction}</Text>
        )}
        {Boolean(validationMessage) && touched && !shownError && (
          <Text style={styles.validationMessage}>{validationMessage}</Text>
        )}
        {!newPasswordMode && (shownError || !errorAnimation) && (
          <Text role="alert" aria-live="polite" accessible={Boolean(shownError)} style={FormikFieldStyles.errorMessage}>
            {shownError}
          </Text>
        )}
      </View>
    </View>
  );
}

export const FormikFieldStyles = StyleSheet.create({
  // Browsers give an empty line no height, and the form would jump when something is wrong.
  errorMessage: {
    ...typography.meta,
    minHeight: typography.meta.lineHeight,
    color: palette.red,
    marginTop: 4,
    marginBottom: 3,
  },
});

const styles = StyleSheet.create({
  field: { paddingVertical: 5 },
  // As far from the next field as those that keep a line free for their error.
  withoutError: { paddingBottom: 28 },
  instruction: {
    ...typography.instruction,
    letterSpacing: 0.75,
    color: palette.grey,
    marginTop: 7,
    fontSize: 12,
  },
  validationMessage: { ...typography.meta, color: palette.darkGreen, marginTop: 4 },
});
