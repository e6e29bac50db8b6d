import { useEffect, useState } from 'react';
import { navShowModal } from '@/core/navigation';
import { isRecord } from '@/core/storage';
import { vkaDataSource } from '@/data';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Sweepstakes } from '@/records/content';
import { useAppSelector } from '@/store';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { trackSweepstakesStep } from '../analytics';

/** Named like the fields that hold their texts. */
export const SweepstakesStep = {
  ENTER_SWEEPSTAKES: 'enter_sweepstakes',
  MAX_ENTRIES_CONFIRMATION: 'max_entries_confirmation',
  SUCCESS_CONFIRMATION: 'success_confirmation',
  ERROR_CONFIRMATION: 'error_confirmation',
} as const;
type SweepstakesStep = (typeof SweepstakesStep)[keyof typeof SweepstakesStep];
const { ENTER_SWEEPSTAKES, MAX_ENTRIES_CONFIRMATION, SUCCESS_CONFIRMATION, ERROR_CONFIRMATION } = SweepstakesStep;

export function stepAfter(answer: unknown): SweepstakesStep {
  const { status, message } = isRecord(answer) ? answer : {};
  if (status === 'success') return SUCCESS_CONFIRMATION;
  return status === 'failed' && message === 'Max entries received' ? MAX_ENTRIES_CONFIRMATION : ERROR_CONFIRMATION;
}

/** Lets a member enter a sweepstakes in the middle of a story. */
export function FeedSweepstakes({ sweepstakes }: { sweepstakes: Sweepstakes }) {
  const tr = useTr();
  const email = useAppSelector(({ user }) => user.data.uid ?? '');
  const [step, setStep] = useState<SweepstakesStep>(ENTER_SWEEPSTAKES);
  const [isBusy, setIsBusy] = useState(false);
  useEffect(() => trackSweepstakesStep(step), [step]);

  const texts = sweepstakes[step];
  if (!texts) return null;
  const isFailed = step === ERROR_CONFIRMATION;
  const isEntered = step === SUCCESS_CONFIRMATION || step === MAX_ENTRIES_CONFIRMATION;

  async function enter() {
    setIsBusy(true);
    const answer = await vkaDataSource.user.entrySweepstakes(sweepstakes.sweepstakes_id).catch(() => undefined);
    setStep(stepAfter(answer));
    setIsBusy(false);
  }

  const showRules = () =>
    navShowModal({ name: 'ContestRuleScreen', passProps: { contestRule: sweepstakes } }).catch(() => {});

  const { SWEEPSTAKES_CTA, SWEEPSTAKES_CTA_ERROR } = trKeys.Sweepstakes;
  return (
    <View aria-live="polite" style={styles.box}>
      <Text role="heading" style={styles.title}>
        {texts.headline_text}
      </Text>
      <Text style={styles.copy}>{texts.copy}</Text>
      {!isFailed && (
        <View style={styles.member}>
          {isEntered && <SvgRes.CheckmarkIcon aria-hidden width={44} height={43} />}
          <Text style={typography.paragraphBold}>{email}</Text>
        </View>
      )}
      {step === ENTER_SWEEPSTAKES && Boolean(sweepstakes.rules_modal_link_text) && (
        <Touchable role="link" style={styles.rules} onPress={showRules}>
          <Text style={styles.rulesText}>{sweepstakes.rules_modal_link_text}</Text>
        </Touchable>
      )}
      {!isEntered && (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(isFailed ? SWEEPSTAKES_CTA_ERROR : SWEEPSTAKES_CTA).toUpperCase()}
          disabled={isBusy}
          style={styles.button}
          onDebouncedPress={isFailed ? () => setStep(ENTER_SWEEPSTAKES) : enter}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center' },
  title: { ...typography.header2, marginBottom: 16, textAlign: 'center', textTransform: 'uppercase' },
  copy: { ...typography.paragraph, marginBottom: 16, textAlign: 'center' },
  member: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, marginBottom: 16 },
  rules: { minHeight: 44, justifyContent: 'center' },
  rulesText: { ...typography.info, textDecorationLine: 'underline' },
  button: { width: '100%', marginTop: 22, marginBottom: 20 },
});
