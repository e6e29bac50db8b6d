import { use } from 'react';
import { FormNavContext } from './navigation';

/** The keyboard's return key moves to the next field of the form. In the last field it closes the keyboard. */
export function useReturnKey(fieldName: string) {
  const { isLast, next, inputAccessoryViewID } = use(FormNavContext);
  const isLastField = isLast(fieldName);
  return {
    returnKeyType: isLastField ? 'done' : 'next',
    submitBehavior: isLastField ? 'blurAndSubmit' : 'submit',
    onSubmitEditing: isLastField ? undefined : next,
    inputAccessoryViewID,
  } as const;
}
