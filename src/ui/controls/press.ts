import { useLayoutEffect, useState } from 'react';

/** Within this time after a press, further ones count as the same. */
const pressWindow = 500;

type Handler = (...values: never[]) => unknown;

const debounced = new WeakMap<Handler, Handler>();

/**
 * Runs the handler at once and drops every call that comes less than the window after the one before it. The same
 * handler always gets the same form back, with the window it was first given.
 */
export function debounceEvent<Values extends unknown[]>(handler: (...values: Values) => unknown, window = pressWindow) {
  const known = debounced.get(handler);
  if (known) return known as (...values: Values) => void;
  let last = Number.NEGATIVE_INFINITY;
  const form = (...values: Values): void => {
    const now = performance.now();
    const isFree = now - last >= window;
    last = now;
    if (isFree) handler(...values);
  };
  debounced.set(handler, form);
  return form;
}

export const debouncePress = <Values extends unknown[]>(handler: (...values: Values) => unknown) =>
  debounceEvent(handler);

function createPress<Values extends unknown[]>() {
  let newest: ((...values: Values) => unknown) | undefined;
  return {
    set(handler: typeof newest) {
      newest = handler;
    },
    run: debouncePress((...values: Values) => newest?.(...values)),
  };
}

/**
 * One debounced handler for as long as a control is mounted. Screens hand a new function down with every drawing, and
 * a button redrawn between two taps must still take them as one.
 */
export function usePress<Values extends unknown[]>(handler: ((...values: Values) => unknown) | undefined) {
  const [press] = useState(createPress<Values>);
  useLayoutEffect(() => press.set(handler));
  return press.run;
}
