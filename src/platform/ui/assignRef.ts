import type { Ref } from 'react';

/** Hands the owner what a part between it and the element has taken for itself as well. */
export function assignRef<T>(ref: Ref<T> | undefined, value: T | null) {
  if (typeof ref === 'function') ref(value);
  else if (ref) ref.current = value;
}
