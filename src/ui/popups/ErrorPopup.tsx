import { useEffect, useEffectEvent } from 'react';
import { analyticsTexts, trackGenericError } from '@/core/analytics';
import type { VellsException } from '@/core/errors';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, isDevDebugMode, showDevErrorAlert } from '@/ui/controls';
import type { Dismiss } from './contents';

export type ShownError = Partial<
  Pick<VellsException, 'uiMessage' | 'englishMessage' | 'requestUrl' | 'responseStatus'>
>;

type Props = { error?: ShownError; confirmText?: string; dismiss: Dismiss<true> };

export function ErrorPopup({ error, confirmText, dismiss }: Props) {
  const tr = useTr();
  const message = error?.uiMessage || tr.string(trKeys.Error.UNEXPECTED);
  const report = useEffectEvent(() => {
    const { requestUrl: api, responseStatus: statusCode } = error ?? {};
    const errorMessage = error?.englishMessage || error?.uiMessage || analyticsTexts.string(trKeys.Error.UNEXPECTED);
    trackGenericError({ errorMessage, api, statusCode }).catch(() => {});
  });
  useEffect(() => report(), []);

  return (
    <>
      <View style={styles.titleBox}>
        <Text role="heading" style={styles.title} testID={automation.id.NetworkErrorPopup.NetworkErrorTitle}>
          {tr.string(trKeys.Error.AN_ERROR_OCCURRED)}
        </Text>
      </View>
      <ScrollView style={styles.body} alwaysBounceVertical={false}>
        <Text style={styles.text} testID={automation.id.NetworkErrorPopup.NetworkErrorBody}>
          {message}
          {isDevDebugMode() && <Text onPress={showDevErrorAlert(error)}>💬</Text>}
        </Text>
      </ScrollView>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={confirmText || tr.string(trKeys.Common.CONTINUE)}
        automationId={automation.id.NetworkErrorPopup.NetworkErrorButton}
        style={styles.button}
        onDebouncedPress={() => dismiss({ completed: true, value: true })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  titleBox: {
    minHeight: 72,
    paddingVertical: 12,
    justifyContent: 'center',
    marginHorizontal: 20,
    marginBottom: 16,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  title: { ...typography.header4, textAlign: 'center' },
  body: { flexGrow: 0, flexShrink: 1 },
  text: { ...typography.meta, paddingHorizontal: 32, paddingVertical: 8, textAlign: 'center' },
  button: { margin: 24 },
});
