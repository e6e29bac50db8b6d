import { use } from 'react';
import { FormNavContext } from './navigation';

/** The keyboard's return key moves to the next field of the form. In the last field it closes the keyboard. */
export function useReturnKey(fieldName: string) {
  const { isLast, next, inputAccessoryViewID } = use(FormNavContext);
  const isEnd = isLast(fieldName);
  return {
    returnKeyType: isEnd ? 'done' : 'next',
    submitBehavior: isEnd ? 'blurAndSubmit' : 'submit',
    onSubmitEditing: isEnd ? undefined : next,
    inputAccessoryViewID,
  } as const;
}
