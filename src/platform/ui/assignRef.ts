import type { Ref } from 'react';

/**
 * Passes an element to a `ref` prop. For components that need the element themselves, but must also give it to their
 * parent.
 */
export function assignRef<T>(ref: Ref<T> | undefined, value: T | null) {
  if (typeof ref === 'function') ref(value);
  else if (ref) ref.current = value;
}
