import { useEffect, useState } from 'react';
import { isRecord } from '@/core/storage';
import { vkaDataSource } from '@/data';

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

/**
 * The entries whose outcome nobody has seen yet, by member and sweepstakes. They go on when their row scrolls away or
 * the story is closed, and whoever comes back finds them.
 */
const entries = new Map<string, Promise<SweepstakesStep>>();

/** Where a member stands in a sweepstakes, which takes one entry at a time. */
export function useSweepstakes(sweepstakesId: string, member: string) {
  const key = `${member} ${sweepstakesId}`;
  const [step, setStep] = useState<SweepstakesStep>(ENTER_SWEEPSTAKES);
  const [isBusy, setIsBusy] = useState(() => entries.has(key));

  useEffect(() => {
    if (!isBusy) return;
    let isHere = true;
    entries.get(key)?.then((next) => {
      if (!isHere) return;
      entries.delete(key);
      setStep(next);
      setIsBusy(false);
    });
    return () => {
      isHere = false;
    };
  }, [isBusy, key]);

  function enter() {
    if (!entries.has(key)) {
      const answer = vkaDataSource.user.entrySweepstakes(sweepstakesId);
      entries.set(
        key,
        answer.then(stepAfter, () => ERROR_CONFIRMATION),
      );
    }
    setIsBusy(true);
  }

  return { step, isBusy, enter, tryAgain: () => setStep(ENTER_SWEEPSTAKES) };
}
