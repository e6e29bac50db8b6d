import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { ApiRequestStatus, type RequestStatus } from '@/store';
import { CTAButton } from './CTAButton';
import { CTAButtonPreset } from './ctaLooks';
import type { ShownError } from './ErrorLabel';

/** For what has no shape yet that a skeleton could show. */
export function Spinner({ style }: { style?: StyleProp<ViewStyle> }) {
  const tr = useTr();
  return (
    <View role="progressbar" accessible aria-label={tr.string(trKeys.Common.LOADING)} style={[styles.room, style]}>
      <ActivityIndicator color={palette.activityIndicatorGrey} />
    </View>
  );
}

type Notice = { title?: string; text?: string; children?: ReactNode };

/** A page or a list with nothing in it: says so, and offers a way on in its children. */
export const EmptyNotice = ({ title, text, children }: Notice) => (
  <View style={styles.room}>
    {Boolean(title) && (
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
    )}
    {Boolean(text) && <Text style={styles.text}>{text}</Text>}
    {children}
  </View>
);

/** What has failed in the words of the error, with a button that tries it once more. */
export function FailureNotice({ error, onRetry }: { error?: ShownError; onRetry: () => unknown }) {
  const tr = useTr();
  const retry = tr.string(trKeys.Sweepstakes.SWEEPSTAKES_CTA_ERROR);
  return (
    <View role="alert" aria-live="polite">
      <EmptyNotice text={error?.uiMessage || tr.string(trKeys.Error.UNEXPECTED)}>
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={retry.toUpperCase()}
          accessibilityLabel={retry}
          style={styles.retry}
          onDebouncedPress={onRetry}
        />
      </EmptyNotice>
    </View>
  );
}

type Props = {
  /** How the request for the content stands. */
  request: Pick<RequestStatus, 'status' | 'error'> | undefined;
  /** What was loaded before stays in view while it is loaded anew, and when that fails. */
  isReady?: boolean;
  onRetry: () => unknown;
  /** A skeleton, where the content has a shape that one can foresee. */
  loading?: ReactNode;
  /** Shown in place of the content when there is nothing in it. */
  empty?: ReactNode;
  children: ReactNode;
};

/** The one way to wait for content: it is loading, it has failed and can be tried again, or it is there. */
export function Loadable({ request, isReady, onRetry, loading, empty, children }: Props) {
  const status = request?.status ?? ApiRequestStatus.Initial;
  if (!isReady && status !== ApiRequestStatus.Success) {
    if (status !== ApiRequestStatus.Error) return loading ?? <Spinner />;
    return <FailureNotice error={request?.error as ShownError | undefined} onRetry={onRetry} />;
  }
  return empty || children;
}

const styles = StyleSheet.create({
  room: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    minHeight: 160,
    paddingHorizontal: 24,
    paddingVertical: 32,
  },
  title: { ...typography.header3, textAlign: 'center' },
  text: { ...typography.paragraph, textAlign: 'center' },
  retry: { alignSelf: 'center', minWidth: 200, paddingHorizontal: 24, marginTop: 8 },
});
