import { useEffect, useEffectEvent, useState } from 'react';

/**
 * Contest entries that have been sent, but whose outcome has not been shown yet, by member and contest. If the form is
 * closed or scrolls out of view, it finds its entry here when it returns.
 */
export type PendingEntries<Outcome> = Map<string, Promise<Outcome>>;

/** Sends one contest entry at a time for each `key`, and passes its outcome to `onOutcome`. */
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
