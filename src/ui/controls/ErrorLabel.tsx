import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { alert, clipboard } from '@/platform/dialogs';
import { type StyleProp, StyleSheet, Text, type TextStyle } from '@/platform/ui';
import { requestResult, useAppSelector } from '@/store';

export const ErrorLabelStyles = StyleSheet.create({
  error: { ...typography.meta, color: palette.red, marginBottom: 10 },
});

let isDebugging = false;

/** Whether errors carry a mark behind which their whole text stands. */
export const isDevDebugMode = () => isDebugging;

export const switchDevDebugMode = () => {
  isDebugging = !isDebugging;
};

/** Gives a press handler, so that a mark in a text can take it as it is. */
export const showDevErrorAlert = (error?: unknown) => () => {
  const text = error === undefined || error === null ? '' : String(error);
  alert('Dev Only Debug Info', text, [
    { text: 'Copy to Clipboard', style: 'destructive', onPress: () => void clipboard.set(text) },
    { text: 'Close' },
  ]);
};

type Look = { style?: StyleProp<TextStyle> };
export type ShownError = { uiMessage?: string };

/** One line under what has failed. The style replaces the red one altogether. */
export function ErrorLabel({ error, style = ErrorLabelStyles.error }: Look & { error?: ShownError | null }) {
  const tr = useTr();
  if (!error) return null;
  return (
    <Text role="alert" aria-live="polite" style={style}>
      {error.uiMessage || tr.string(trKeys.Error.UNEXPECTED)}
      {isDevDebugMode() && <Text onPress={showDevErrorAlert(error)}>💬</Text>}
    </Text>
  );
}

type StoreKey = Parameters<typeof requestResult>[1];
type Source<Key extends StoreKey> = { storeKey: Key; request: Parameters<typeof requestResult<Key>>[2] };

/** The last failure of a request, by the name of its slice and its own. */
export function ErrorLabelRedux<Key extends StoreKey>({ storeKey, request, style }: Look & Source<Key>) {
  const error = useAppSelector((state) => requestResult(state, storeKey, request)?.error);
  return <ErrorLabel error={error as ShownError | undefined} style={style} />;
}
