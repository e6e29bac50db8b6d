import { useEffect, useEffectEvent, useState } from 'react';

/**
 * The entries into a kind of game whose outcome nobody has seen yet, by member and game. They go on when their form
 * scrolls away or is closed, and whoever comes back finds them.
 */
export type Entries<Outcome> = Map<string, Promise<Outcome>>;

/** One entry of a member at a time. */
export function useEntry<Outcome>(entries: Entries<Outcome>, key: string, onOutcome: (outcome: Outcome) => void) {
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

  /** What is sent ends with an outcome, also when it fails. */
  function enter(send: () => Promise<Outcome>) {
    if (!entries.has(key)) entries.set(key, send());
    setIsBusy(true);
  }
  return { isBusy, enter };
}
