import type { Ref } from 'react';

/** Also passes an element to the owner's ref, if the component in between needs the element for itself. */
export function assignRef<T>(ref: Ref<T> | undefined, value: T | null) {
  if (typeof ref === 'function') ref(value);
  else if (ref) ref.current = value;
}
