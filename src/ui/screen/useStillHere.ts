import { useEffect, useRef, useState } from 'react';
import { rememberPerson } from '@/core/person';

/**
 * For whoever has waited: tells whether the step is still shown, to the person who began it. Nobody's address may land
 * in the account of the next one, and a step that was left leads nowhere.
 *
 * A step that lies below another screen counts as shown. What else can be asked after a wait:
 * - `isInView` of `useVisits`: whether no other screen covers this one; popups don't count
 * - `createRaceGuard` in `core/waiting`: whether nobody has asked anew since
 * - `rememberPerson` in `core/person`: the person alone, outside of components; flows see to it themselves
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
