import { useLayoutEffect, useState } from 'react';

/** After a press, further presses are ignored for this time, in milliseconds. */
const debounceTime = 500;

type Handler = (...values: never[]) => unknown;

const debouncedHandlers = new WeakMap<Handler, Handler>();

/**
 * Returns a function that calls the handler at once, but ignores each call less than `window` milliseconds after the
 * previous call, even if the previous call was ignored, too. For the same handler, always returns the same function,
 * which keeps the `window` of the first call.
 */
export function debounceEvent<Values extends unknown[]>(
  handler: (...values: Values) => unknown,
  window = debounceTime,
) {
  const existingHandler = debouncedHandlers.get(handler);
  if (existingHandler) return existingHandler as (...values: Values) => void;
  let last = Number.NEGATIVE_INFINITY;
  const debouncedHandler = (...values: Values): void => {
    const now = performance.now();
    const isAllowed = now - last >= window;
    last = now;
    if (isAllowed) handler(...values);
  };
  debouncedHandlers.set(handler, debouncedHandler);
  return debouncedHandler;
}

export const debouncePress = <Values extends unknown[]>(handler: (...values: Values) => unknown) =>
  debounceEvent(handler);

function createPressHandler<Values extends unknown[]>() {
  let newest: ((...values: Values) => unknown) | undefined;
  return {
    set(handler: typeof newest) {
      newest = handler;
    },
    run: debouncePress((...values: Values) => newest?.(...values)),
  };
}

/**
 * Returns one debounced handler for as long as the control is mounted. Screens pass a new function with each render,
 * but two quick taps with a render in between must still count as one.
 */
export function useDebouncedPress<Values extends unknown[]>(handler: ((...values: Values) => unknown) | undefined) {
  const [press] = useState(createPressHandler<Values>);
  useLayoutEffect(() => press.set(handler));
  return press.run;
}
