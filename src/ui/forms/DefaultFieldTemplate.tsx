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

export type FieldFrameProps = {
  instruction?: string;
  instructionStyle?: StyleProp<TextStyle>;
  fieldStyle?: StyleProp<ViewStyle>;
};

type Props = FieldFrameProps & {
  error?: string;
  touched?: boolean;
  /** Shown in green when the field is valid. */
  validationMessage?: string;
  /** Reserves no space for the error while there is no error. */
  errorAnimation?: boolean;
  /** Hides the error and the instruction, because the list of password rules replaces them. */
  newPasswordMode?: boolean;
  children: ReactNode;
};

const MessagesIdContext = createContext<string | undefined>(undefined);

/**
 * Accessibility props that connect an input to the texts below it. Browsers then read them out with the input. Phones
 * use `accessibilityHint` instead.
 */
export const useDescriptionProps = (): object => ({ 'aria-describedby': use(MessagesIdContext) });

/** The frame of every field, with its instruction and its error or success message. */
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
      <MessagesIdContext value={messagesId}>{children}</MessagesIdContext>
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
  // Browsers give an empty line no height, so the form would jump when an error appears.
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
  // For a new password, which has no empty line for an error. This padding replaces that line, so that the distance to
  // the next field stays the same.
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
