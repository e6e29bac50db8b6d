import { useEffect, useRef, useState } from 'react';
import { rememberPerson } from '@/core/person';

/**
 * For whoever has waited: tells whether the step is still shown, to the person who began it. Nobody's address may land in
 * the account of the next one, and a step that was left leads nowhere.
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
