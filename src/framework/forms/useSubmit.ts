import { useRef } from 'react';
import type { FormHandle } from './Form';
import type { FormValue } from './fieldKinds';

export type OnSubmit = (value: FormValue) => void;

/** Calls `onSubmit` if all fields are valid. Otherwise the form shows the errors. */
export function useSubmit(onSubmit?: OnSubmit) {
  const form = useRef<FormHandle>(null);
  const submit = () => {
    const value = form.current?.getValue();
    if (value) onSubmit?.(value);
  };
  return { form, submit };
}
