import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { alert, clipboard } from '@/platform/dialogs';
import { type StyleProp, StyleSheet, Text, type TextStyle } from '@/platform/ui';
import { requestResult, useAppSelector } from '@/store';

export const ErrorLabelStyles = StyleSheet.create({
  error: { ...typography.meta, color: palette.red, marginBottom: 10 },
});

let isDebugMode = false;

/** In this mode, each error message ends with a symbol that opens the full error. */
export const isDevDebugMode = () => isDebugMode;

export const toggleErrorDetails = () => {
  isDebugMode = !isDebugMode;
};

/** Returns a press handler that shows the full error. */
export const showDevErrorAlert = (error?: unknown) => () => {
  const text = error === undefined || error === null ? '' : String(error);
  alert('Dev Only Debug Info', text, [
    { text: 'Copy to Clipboard', style: 'destructive', onPress: () => void clipboard.set(text) },
    { text: 'Close' },
  ]);
};

type StyleProps = { style?: StyleProp<TextStyle> };
export type ShownError = { uiMessage?: string };

/** An error message below the element that has failed. `style` replaces the default style completely. */
export function ErrorLabel({ error, style = ErrorLabelStyles.error }: StyleProps & { error?: ShownError | null }) {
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
type RequestProps<Key extends StoreKey> = { storeKey: Key; request: Parameters<typeof requestResult<Key>>[2] };

/** Shows the last error of the request `request` in the store's slice `storeKey`. */
export function ErrorLabelRedux<Key extends StoreKey>({ storeKey, request, style }: StyleProps & RequestProps<Key>) {
  const error = useAppSelector((state) => requestResult(state, storeKey, request)?.error);
  return <ErrorLabel error={error as ShownError | undefined} style={style} />;
}
