import { useEffect, useEffectEvent, useState } from 'react';

/**
 * Entries whose result has not been shown yet, by member and contest. They continue when their form is closed or
 * scrolls out of view. When the form returns, it finds them here.
 */
export type PendingEntries<Outcome> = Map<string, Promise<Outcome>>;

/** Sends one contest entry at a time for each `key`, and reports its outcome. */
export function useContestEntry<Outcome>(
  entries: PendingEntries<Outcome>,
  key: string,
  onOutcome: (outcome: Outcome) => void,
) {
  const [isBusy, setIsBusy] = useState(() => entries.has(key));

  const finish = useEffectEvent((outcome: Outcome) => {
    entries.delete(key);
    setIsBusy(false);
    onOutcome(outcome);
  });
  useEffect(() => {
    if (!isBusy) return;
    let isHere = true;
    entries.get(key)?.then((outcome) => {
      if (isHere) finish(outcome);
    });
    return () => {
      isHere = false;
    };
  }, [isBusy, key, entries]);

  /** `send` must not reject, because a failure is also an outcome. */
  function enter(send: () => Promise<Outcome>) {
    if (!entries.has(key)) entries.set(key, send());
    setIsBusy(true);
  }
  return { isBusy, enter };
}
