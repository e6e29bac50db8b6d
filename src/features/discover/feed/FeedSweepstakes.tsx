import { useEffect } from 'react';
import { navShowModal } from '@/core/navigation';
import { showLoginPopoverModal } from '@/data/loginModal';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Sweepstakes } from '@/records/content';
import { useAppSelector } from '@/store';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { trackSweepstakesStep } from '../analytics';
import { SweepstakesStep, useSweepstakes } from './useSweepstakes';

const { ENTER_SWEEPSTAKES, MAX_ENTRIES_CONFIRMATION, SUCCESS_CONFIRMATION, ERROR_CONFIRMATION } = SweepstakesStep;

/**
 * Lets a member enter a sweepstakes within a story. The key resets the form, so that the next member does not see the
 * previous member's entry.
 */
export function FeedSweepstakes({ sweepstakes }: { sweepstakes: Sweepstakes }) {
  const member = useAppSelector(({ user }) => user.data.uid ?? '');
  return <EntryForm key={member} sweepstakes={sweepstakes} member={member} />;
}

function EntryForm({ sweepstakes, member }: { sweepstakes: Sweepstakes; member: string }) {
  const tr = useTr();
  const { step, isBusy, enter, tryAgain } = useSweepstakes(sweepstakes.sweepstakes_id, member);
  useEffect(() => trackSweepstakesStep(step), [step]);

  const texts = sweepstakes[step];
  if (!texts) return null;
  const isFailed = step === ERROR_CONFIRMATION;
  const isEntered = step === SUCCESS_CONFIRMATION || step === MAX_ENTRIES_CONFIRMATION;

  // Only members can win, so a guest logs in first.
  const enterAsMember = () => (member ? enter() : showLoginPopoverModal(true, undefined, true).catch(() => {}));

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
          <Text style={typography.paragraphBold}>{member}</Text>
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
          onDebouncedPress={isFailed ? tryAgain : enterAsMember}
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
