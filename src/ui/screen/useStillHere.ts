import { useEffect, useRef, useState } from 'react';
import { rememberPerson } from '@/core/person';

/**
 * Returns a function to call after an `await`. It returns true if the component is still mounted and the same person
 * still uses the app. If not, drop the answer: it could save an address in the next person's account, or open a screen
 * from a step that the shopper has left.
 *
 * A component below another screen is still mounted. Other checks after an `await`:
 * - `isInView` of `useVisits`: no other screen covers this one; popups don't count
 * - `createRaceGuard` in `core/waiting`: there is no newer request
 * - `rememberPerson` in `core/person`: only the person, for code outside components; flows check this themselves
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
