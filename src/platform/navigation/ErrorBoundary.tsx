import { Component, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { crash } from '@/platform/analytics/crash';

/**
 * Milliseconds that a retry waits for `reloadData`. After that, the page is drawn again, even if data is still loading.
 */
const retryTimeout = 5000;

type Recovery = {
  /** Loads the app's data again, because a page usually fails to draw if data is wrong or missing. */
  reloadData: () => Promise<unknown>;
  texts: () => { message: string; retry: string; goBack: string };
};

let recovery: Recovery = {
  reloadData: async () => {},
  texts: () => ({ message: '', retry: '', goBack: '' }),
};

/** Sets the texts of the error page, and the function that loads the data again before a retry. */
export const setErrorRecovery = (newRecovery: Recovery) => {
  recovery = newRecovery;
};

type Props = { children: ReactNode; isHiddenOnError?: boolean; leave?: () => unknown };

/**
 * Catches errors that components throw while they are drawn, so that the rest of the app keeps working. It is a class,
 * because React has no hook for this. Shows an error page, with a way back if `leave` is given, or nothing if
 * `isHiddenOnError` is true.
 */
export class ErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown) {
    crash.record(error);
  }

  private retry = async () => {
    await Promise.race([
      recovery.reloadData().catch(() => {}),
      new Promise((resolve) => setTimeout(resolve, retryTimeout)),
    ]);
    this.setState({ hasFailed: false });
  };

  override render() {
    const { children, isHiddenOnError, leave } = this.props;
    if (!this.state.hasFailed) return children;
    if (isHiddenOnError) return null;
    const { message, retry, goBack } = recovery.texts();
    return (
      <View style={styles.page}>
        <Text style={[styles.text, styles.message]}>{message}</Text>
        <Pressable role="button" style={styles.button} onPress={this.retry}>
          <Text style={styles.label}>{retry}</Text>
        </Pressable>
        {leave && (
          <Pressable role="button" style={styles.back} onPress={leave}>
            <Text style={styles.text}>{goBack}</Text>
          </Pressable>
        )}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#FFFFFF' },
  text: { fontSize: 17, color: '#333333' },
  message: { textAlign: 'center' },
  button: { marginTop: 16, paddingVertical: 12, paddingHorizontal: 24, borderRadius: 24, backgroundColor: '#333333' },
  label: { fontSize: 15, fontWeight: '600', color: '#FFFFFF' },
  back: { marginTop: 8, paddingVertical: 12, paddingHorizontal: 24 },
});
