import { useState } from 'react';
import { isRecord } from '@/core/isRecord';
import { vkaDataSource } from '@/data';
import { type PendingEntries, useContestEntry } from '../useContestEntry';

/** Each value is also the name of the CMS field that contains the texts for this step. */
export const SweepstakesStep = {
  ENTER_SWEEPSTAKES: 'enter_sweepstakes',
  MAX_ENTRIES_CONFIRMATION: 'max_entries_confirmation',
  SUCCESS_CONFIRMATION: 'success_confirmation',
  ERROR_CONFIRMATION: 'error_confirmation',
} as const;
type SweepstakesStep = (typeof SweepstakesStep)[keyof typeof SweepstakesStep];
const { ENTER_SWEEPSTAKES, MAX_ENTRIES_CONFIRMATION, SUCCESS_CONFIRMATION, ERROR_CONFIRMATION } = SweepstakesStep;

export function getNextStep(reply: unknown): SweepstakesStep {
  const { status, message } = isRecord(reply) ? reply : {};
  if (status === 'success') return SUCCESS_CONFIRMATION;
  return status === 'failed' && message === 'Max entries received' ? MAX_ENTRIES_CONFIRMATION : ERROR_CONFIRMATION;
}

const pendingEntries: PendingEntries<SweepstakesStep> = new Map();

/** The member's current step in a sweepstakes. */
export function useSweepstakes(sweepstakesId: string, member: string) {
  const [step, setStep] = useState<SweepstakesStep>(ENTER_SWEEPSTAKES);
  const entry = useContestEntry(pendingEntries, `${member} ${sweepstakesId}`, setStep);
  const enter = () =>
    entry.enter(() => vkaDataSource.user.entrySweepstakes(sweepstakesId).then(getNextStep, () => ERROR_CONFIRMATION));
  return { step, isBusy: entry.isBusy, enter, tryAgain: () => setStep(ENTER_SWEEPSTAKES) };
}
