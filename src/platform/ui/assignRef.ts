import type { Ref } from 'react';

/** Passes an element to a `ref` prop. Needed by components that use the element themselves, too. */
export function assignRef<T>(ref: Ref<T> | undefined, value: T | null) {
  if (typeof ref === 'function') ref(value);
  else if (ref) ref.current = value;
}
