type Scrollable = { scrollLeft: number };

/** Returns the progress of the animation between 0 and 1, with a slow start and a slow end. */
function smoothStep(start: number, end: number, time: number) {
  if (time <= start) return 0;
  if (time >= end) return 1;
  const x = (time - start) / (end - start);
  return x * x * (3 - 2 * x);
}

/** Scrolls horizontally, until something else scrolls the element. @public For rows of stores. */
export function animatedScrollTo(element: Scrollable, offset: number, milliseconds: number): Promise<void> {
  const [target, duration] = [Math.round(offset), Math.round(milliseconds)];
  if (duration < 0) return Promise.reject(new Error('bad duration'));
  if (duration === 0) {
    element.scrollLeft = target;
    return Promise.resolve();
  }

  const start = Date.now();
  const end = start + duration;
  const from = element.scrollLeft;
  return new Promise((resolve) => {
    let last = from;
    const move = () => {
      if (element.scrollLeft !== last) return resolve();
      const now = Date.now();
      const next = Math.round(from + (target - from) * smoothStep(start, end, now));
      element.scrollLeft = next;
      const reached = element.scrollLeft;
      // If the position stays the same, the element cannot scroll any further.
      if (now >= end || (reached === last && reached !== next)) return resolve();
      last = reached;
      requestAnimationFrame(move);
    };
    requestAnimationFrame(move);
  });
}
