import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { ApiRequestStatus, type RequestStatus } from '@/store';
import { CTAButton } from './CTAButton';
import { CTAButtonPreset } from './ctaLooks';
import type { ShownError } from './ErrorLabel';

/** A loading indicator for content whose layout is not known in advance. Otherwise use a skeleton. */
export function Spinner({ style }: { style?: StyleProp<ViewStyle> }) {
  const tr = useTr();
  return (
    <View role="progressbar" accessible aria-label={tr.string(trKeys.Common.LOADING)} style={[styles.room, style]}>
      <ActivityIndicator color={palette.activityIndicatorGrey} />
    </View>
  );
}

type NoticeProps = { title?: string; text?: string; children?: ReactNode };

/** Says that a page or list is empty. `children` can offer the next step. */
export const EmptyNotice = ({ title, text, children }: NoticeProps) => (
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

/** Shows the message of an error, with a button to try again. */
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
  /** State of the request that loads the content. */
  request: Pick<RequestStatus, 'status' | 'error'> | undefined;
  /** True if earlier content exists. That content stays visible during a reload, and if the reload fails. */
  hasContent?: boolean;
  onRetry: () => unknown;
  /** A skeleton, if the layout of the content is known in advance. Defaults to a spinner. */
  loading?: ReactNode;
  /** Shown instead of `children`. Pass it only if the loaded content is empty. */
  empty?: ReactNode;
  children: ReactNode;
};

/**
 * Shows a loading state, an error with a button to try again, or the content. Use it wherever a screen waits for
 * content.
 */
export function Loadable({ request, hasContent, onRetry, loading, empty, children }: Props) {
  const status = request?.status ?? ApiRequestStatus.Initial;
  if (!hasContent && status !== ApiRequestStatus.Success) {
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
