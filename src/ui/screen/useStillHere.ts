import { useEffect, useRef, useState } from 'react';
import { rememberPerson } from '@/core/person';

/**
 * Returns a function to call after an `await`. It returns true if the component is still mounted and the signed-in
 * member has not changed. If it returns false, ignore the result of the `await`: it could save an address in the next
 * member's account, or open a screen from a step that the shopper has left.
 *
 * A component below another screen is still mounted. Other functions for checks after an `await`:
 * - `isInView` of `useVisits`: true if no other screen covers this one (popups don't count)
 * - `createRaceGuard` in `core/waiting`: finds out whether there is a newer request
 * - `rememberPerson` in `core/person`: checks only the member, for code outside components. Flows do this themselves
 */
export function useStillHere() {
  const [isSamePerson] = useState(rememberPerson);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return () => isShown.current && isSamePerson();
}
