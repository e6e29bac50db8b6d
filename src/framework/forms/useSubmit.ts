import { useRef } from 'react';
import type { FormHandle } from './Form';
import type { FormValue } from './kinds';

export type OnSubmit = (value: FormValue) => void;

/** The owner gets the values once all of them are right. Until then the form shows what is wrong. */
export function useSubmit(onSubmit?: OnSubmit) {
  const form = useRef<FormHandle>(null);
  const submit = () => {
    const value = form.current?.getValue();
    if (value) onSubmit?.(value);
  };
  return { form, submit };
}
